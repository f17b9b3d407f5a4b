// What the events of a unit's animations show and let hear: a stomp throws up dust, a claw snaps, steam hisses.
#include "battle/presentation/camera_controller.h"
#include "engine/audio/sound.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"

struct Cue {
  std::string event;
  std::vector<Ref<Particles>> effects;
  Sound sound;
  float shake = 0;  // of the camera
};
RECORD(Cue, event, effects, sound, shake)

class Cues : public Component {
 public:
  std::vector<Cue> cues;

  // A unit listens to its skeleton anew when it starts, which drops all others: so this stands below it, and starts later.
  void onStart() override {
    Ref(getInParents<Skeleton>())->events.listen(*this, [this](const std::string& event, float) {
      for (const Cue& cue : cues)
        if (cue.event == event) play(cue);
    });
  }

 private:
  static void play(const Cue& cue) {
    for (Ref<Particles> effect : cue.effects) effect->play();
    audio().PlaySFX(cue.sound);
    if (cue.shake > 0) CameraController::shake(0.3f, cue.shake);
  }
};
COMPONENT(Cues, Component, cues)
