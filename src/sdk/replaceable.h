// A service with a stand-in, which answers until another one takes its place.
#pragma once

template <class Service, class StandIn = Service>
class Replaceable {
 public:
  Service* other = nullptr;

  Service& get() {
    static StandIn standIn;
    return other ? *other : standIn;
  }
};
