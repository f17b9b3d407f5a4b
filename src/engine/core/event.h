// Event<Args...>: a list of listeners. A listener is bound to an object or component and leaves with it.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/ref.h"

void logException(const char* where);  // logs the exception being handled; call it inside a catch block

template <class... Args>
class Event {
 public:
  using Call = std::function<void(Args...)>;

  void listen(Trackable& owner, Call call) { change().push_back({Ref<Trackable>(&owner), true, std::move(call)}); }
  void listenForever(Call call) { change().push_back({nullptr, false, std::move(call)}); }
  void forget(const Trackable& owner) {
    std::erase_if(change(), [&](const Listener& l) { return l.owner.get() == &owner; });
  }
  void clear() { listeners.reset(); }
  bool empty() const { return !listeners || listeners->empty(); }

  // Walks the list as it was when the event was raised, so that listeners may come and go meanwhile.
  void operator()(Args... args) const {
    if (!listeners) return;
    auto now = listeners;
    for (const Listener& l : *now) {
      if (l.bound && !l.owner) continue;
      try {
        l.call(args...);
      } catch (...) {
        logException("a listener");
      }
    }
  }

 private:
  struct Listener {
    Ref<Trackable> owner;
    bool bound;
    Call call;
  };
  std::vector<Listener>& change() {
    if (!listeners) {
      listeners = std::make_shared<std::vector<Listener>>();
    } else if (listeners.use_count() > 1) {
      listeners = std::make_shared<std::vector<Listener>>(*listeners);
    }
    std::erase_if(*listeners, [](const Listener& l) { return l.bound && !l.owner; });
    return *listeners;
  }

  std::shared_ptr<std::vector<Listener>> listeners;
};
