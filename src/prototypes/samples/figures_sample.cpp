// ./play --scene Figures: skeletons in the world and on a screen, and a clip.
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/skeleton/clip_player.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"

namespace {
class FiguresSample : public Component {
 public:
  Ref<Skeleton> tank;
  Ref<ClipPlayer> chest;
  Ref<Button> drive, shoot, skin;

  void onCreate() override {
    drive->click.listen(*this, [this] {
      bool drives = tank->current()->name == "Move";
      tank->play(drives ? "Idle" : "Move", true);
    });
    shoot->click.listen(*this, [this] {  // on a track of its own, while the tank goes on with what it does
      tank->play("Shoot", false, 1, 1);
      tank->playEmpty(1, 0.1f);
    });
    skin->click.listen(*this, [this] { tank->setSkin(tank->currentSkin() == "default" ? "Level_2" : "default"); });
    chest->get<Button>()->click.listen(*this, [this] { chest->current() == "Open" ? chest->play("Idle", true) : chest->play("Open"); });

    tank->events.listen(*this, [this](const std::string& name, float) {
      if (name == "shoot") playEffect("Effects/muzzle", *tank->object->child("FirePoint"));
    });
    chest->events.listen(*this, [this](const std::string& name) {
      if (name == "open") playEffect("Effects/coin", canvasToWorld(chest->object->position()));
    });
  }
};
COMPONENT(FiguresSample, Component, tank, chest, drive, shoot, skin)

// Walks to and fro. Each foot stays where it stands, on ground that moves, until the body is too far away; then it takes a step.
class SampleWalker : public Component {
 public:
  Ref<Object> foot1, foot2;

  void onStart() override {
    for (int i = 0; i < 2; ++i) feet[i].x = (i ? foot2 : foot1)->position().x;
  }
  void onStep(float time) override {
    float x = 2.6f * float(std::sin(gameTime() * 0.5)), speed = (x - object->position().x) / time;
    float heights = 0;
    for (int i = 0; i < 2; ++i) {
      Foot& foot = feet[i];
      float hip = x + (i ? 0.7f : -0.7f);
      if (foot.step >= 1 && feet[1 - i].step >= 1 && std::abs(hip - foot.x) > 0.6f) foot = {foot.x, hip + (speed > 0 ? 0.6f : -0.6f), 0};
      if (foot.step < 1) {
        foot.step = std::min(1.0f, foot.step + time / 0.35f);
        if (foot.step == 1) foot.x = foot.to;
      }
      float at = foot.step < 1 ? mix(foot.x, foot.to, foot.step) : foot.x;
      constexpr float kAnkle = 0.5f;
      float ground = castRay({at, 9}, {0, -1}, 20, layerMask({"Ground"})).point.y;
      (i ? foot2 : foot1)->setPosition(vec2(at, ground + kAnkle + 0.7f * std::sin(foot.step * kPi)));
      heights += ground / 2;
    }
    float y = object->position().y;
    object->setPosition(vec2(x, y + (heights + 3.3f - y) * std::min(1.0f, 3 * time)));
  }

 private:
  struct Foot {
    float x = 0, to = 0;  // where it stands, and where it steps to
    float step = 1;       // how far the step is; 1: it stands
  } feet[2];
};
COMPONENT(SampleWalker, Component, foot1, foot2)
}  // namespace
