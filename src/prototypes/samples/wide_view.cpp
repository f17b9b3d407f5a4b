// Beside a Camera: it shows at least so many units from left to right, on tablets too.
#include "engine/stage/camera.h"

namespace {
class WideView : public Component {
 public:
  float width = 33.7f;

  void onFrame(float) override {
    Camera& camera = *get<Camera>();
    vec2 screen = camera.area().size();
    camera.size = std::max(9.5f, width / 2 * screen.y / screen.x);
  }
};
COMPONENT(WideView, Component, width)
}  // namespace
