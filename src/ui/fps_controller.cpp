// Tells on its label how long frames take, for developers.
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"

class FPSController : public Component {
 public:
  void onFrame(float) override {
    deltaTime += (realFrameTime() - deltaTime) * 0.1f;
    char text[64];
    std::snprintf(text, sizeof text, "%.1f ms (%.0f fps)", deltaTime * 1000, 1 / deltaTime);
    need<Label>(*this).text = text;
  }

 private:
  float deltaTime = kFrameTime;
};
COMPONENT(FPSController, Component)
