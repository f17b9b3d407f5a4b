// For parts that the code counts on and only a template can give: need<Body>(shot).setVelocity(way). Where it lacks one, the call ends
// with an error that names both.
#pragma once
#include "engine/core/object.h"

[[noreturn]] void throwMissing(std::string_view place, std::string_view function);

template <class T, class From>
T& need(const From& from) {  // an object, a component of it, or a template
  if (T* found = from.template get<T>()) return *found;
  if constexpr (std::is_base_of_v<Component, From>)
    throwMissing(from.object->path(), __PRETTY_FUNCTION__);
  else
    throwMissing(from.path(), __PRETTY_FUNCTION__);
}
