// For warnings, markers and effects that an attack leaves in the world: they go by themselves.
#include "engine/core/object.h"
#include "engine/core/template.h"

class DestroyAfter : public Component {
 public:
  float seconds = 1;
  void onStart() override { destroy(*object, seconds); }
};
COMPONENT(DestroyAfter, Component, seconds)
