// Plays small named animations of plain child objects: a chest that opens, a button that pulses. A clip file is written in the
// animations' language of docs/skeletons.md: "UI/chest" is assets/UI/chest.clips.json.
#pragma once
#include "engine/core/event.h"
#include "engine/skeleton/animation_player.h"
#include "engine/skeleton/json_asset.h"

struct Clips {
  static constexpr const char* kKind = "clip file";
  static constexpr const char* kEnding = ".clips.json";
  static Clips build(const Json& json, const std::string& fileForMessages);

  AnimationSet animations;
  std::vector<std::string> parts;  // paths below the player's object; "" for itself
};
using ClipData = JsonAsset<Clips>;

class ClipPlayer : public Component {
 public:
  ClipData clips;
  std::string clip;  // played whenever the object becomes active; "" for none
  bool realTime = false;

  Event<const std::string&> events;  // by the names that the clips give them
  Event<const std::string&> ended;   // the name of a clip that doesn't loop

  void play(std::string_view name, bool loop = false);  // from its start, whatever plays now
  void stop();                                          // everything as it was before the first clip
  bool playing() const { return player.moving(); }
  const std::string& current() const;  // its name, also when it has ended
  float length(std::string_view name);

  void onEnable() override;
  void onDisable() override { stop(); }
  void onFrame(float passed) override;

 private:
  struct Part {
    Ref<Object> object;
    unsigned channels = 0;  // those that clips have changed
    vec2 at{0, 0}, scale{1, 1};
    float angle = 0;
    Color color = {};
    bool active = true;
  };
  void prepare();
  void show();
  static void apply(Part& part, const Shift& shift);

  ClipData used;
  AnimationPlayer player;
  AnimationPlayer::Happenings happenings;
  std::vector<Part> parts;
  Pose pose;
  FrameSeconds seconds;
};
