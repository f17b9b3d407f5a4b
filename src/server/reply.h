// What the server sends back, and how it is read. A reply is looked through once, here; whoever gets the record trusts it.
#pragma once
#include <charconv>

#include "base/cache_file.h"
#include "engine/core/routine.h"

// A record with `bool check()` is asked first: it mends what it can, and false refuses it. In a list only that one goes.
template <class Record>
bool isSound(Record& record) {
  if constexpr (requires { record.check(); }) return record.check();
  return true;
}
template <class Record>
bool isSound(std::vector<Record>& list) {
  std::vector<Record> sound;
  for (Record& record : list)
    if (isSound(record)) sound.push_back(std::move(record));
  list = std::move(sound);
  return true;
}

// Records and lists come as JSON, numbers in digits, texts as they are. None when it is anything else.
template <class T>
std::optional<T> readReply(const std::string& text) {
  if constexpr (std::is_same_v<T, std::string>) {
    return text;
  } else if constexpr (std::is_integral_v<T>) {
    T number;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || text.find_first_not_of(" \r\n", end - text.data()) != text.npos) return std::nullopt;
    return number;
  } else {
    std::optional<T> record = MasterHelper::JsonDeserialize<T>(text);
    if (record && !isSound(*record)) record.reset();
    return record;
  }
}

// What others wrote, for the check() of a record: one line of so many letters at most.
void makeLine(std::string& text, int letters);
void makeText(std::string& text, int letters);  // of several lines

// What a request will bring. A routine gives it a name and waits for it:
//   auto asked = GetMailData::Instance().GetData();
//   if (auto& mails = co_await asked) show(mails->allMails);
template <class T>
class Reply {
  struct State {
    bool ended = false;
    std::optional<T> record;
  };
  struct Wait {
    State* state;
    bool await_ready() const { return state->ended; }
    void await_suspend(Routine::Handle routine) {
      waiting::untilTrue(
          routine, [](void* state) { return static_cast<State*>(state)->ended; }, state);
    }
    const std::optional<T>& await_resume() const { return state->record; }
  };
  std::shared_ptr<State> state = std::make_shared<State>();

 public:
  void end(const std::optional<T>& record) const { *state = {true, record}; }
  Wait operator co_await() & { return {state.get()}; }
  Wait operator co_await() && = delete;  // a name is needed: g++ 12 frees a temporary twice
};
