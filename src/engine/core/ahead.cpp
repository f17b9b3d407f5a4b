/*
 * Works off a queue of named reads on the main thread, about 2 ms at a time. Each read may queue
 * further ones, so the work follows names from file to file. Requests made while a queue is alive
 * join it and skip the names it already knows.
 */
#include "engine/core/ahead.h"

#include <chrono>

#include "engine/core/template.h"
#include "engine/core/time.h"

void addAhead(Ahead& to, const char* kind, std::string_view path, Ahead::Read read) {
  to.add(std::string(kind).append(" ").append(path), std::move(read));
}
void readFieldsAhead(const std::vector<Field>& fields, const void* owner, Ahead& to) {
  for (const Field& field : fields) field.type().readAhead(field.place(const_cast<void*>(owner)), to);
}
void Template::readAhead(Ahead& to) const {
  auto read = [&](auto& self, const Object& object) -> void {
    for (Component* c : object.components()) {
      // Fills the type's list of fields, which is empty until then; nothing would be found without
      // it.
      c->type->prepare(*c);
      readFieldsAhead(c->type->fields, c, to);
    }
    for (Object* child : object.children()) self(self, *child);
  };
  read(read, original());
}

bool Ahead::readMore() {
  using Time = std::chrono::steady_clock;
  auto end = Time::now() + std::chrono::milliseconds(2);
  while (!next.empty() && Time::now() < end) {
    // Taken off the queue first, because the read may append to that same queue.
    Read read = std::move(next.front());
    next.pop_front();
    try {
      read(*this);
    } catch (const std::exception&) {  // whoever needs it will tell
    }
  }
  return !next.empty();
}

static void goOn(std::shared_ptr<Ahead> ahead) {
  if (ahead->readMore()) runOnMain([ahead] { goOn(ahead); }, 1e-9);
}
void readAhead(std::string_view path) {
  // Weak, so that the scheduled calls alone keep the queue alive between requests.
  static std::weak_ptr<Ahead> current;
  std::shared_ptr<Ahead> ahead = current.lock();
  if (!ahead) {
    current = ahead = std::make_shared<Ahead>();
    runOnMain([ahead] { goOn(ahead); });
  }
  std::vector<Template> all = Template::exists(path) ? std::vector{Template::named(path)} : templatesIn(path);
  for (Template each : all) typeOf<Template>().readAhead(&each, *ahead);
}
