// For parts that the code counts on and only a template can give: need<Body>(shot).setVelocity(way). Where it lacks one, the call ends
// with an error that names both.
#pragma once
#include "engine/core/object.h"

template <class T, class From>
T& need(const From& from) {  // an object, a component of it, or a template
  return *from.template get<T>();
}
