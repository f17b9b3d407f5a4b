// What an animation file says: keys that change parts over time. Parts are the bones and slots of a skeleton, or plain child objects.
// Everything is told relative to how a part is set up, so one animation serves rigs and screens of other measures.
#pragma once
#include "engine/core/tween.h"

// How far a part is from its set-up: added to its place and angle, multiplied with its scale and colour.
struct Shift {
  vec2 at{0, 0}, scale{1, 1};
  float angle = 0;
  int shown = kAsSetUp;  // for slots a picture's number, for objects 0 or 1
  Color color = {};

  static constexpr int kAsSetUp = -1, kNothing = -2;
};
using Pose = std::vector<Shift>;  // one for each part

enum class Channel { at, x, y, angle, scale, color, alpha, picture, active };

struct AnimationKey {
  float time = 0;
  vec4 value{0, 0, 0, 0};
  Ease ease = Ease::InOutSine;  // how the value gets here from the key before
  bool jump = false;            // instead, the value before stays until now
};

struct Timeline {
  int part = 0;
  Channel channel = Channel::at;
  std::vector<AnimationKey> keys;  // by time, at least one

  void apply(float time, Shift& to) const;
};

struct Animation {
  struct Event {
    float time;
    std::string name;
  };
  std::string name;
  float length = 0;
  float mix = 0;      // seconds that it takes over from the one before, unless told
  bool loop = false;  // even when it isn't asked to
  std::vector<Timeline> timelines;
  std::vector<Event> events;  // by time

  void apply(float time, Pose& pose) const;
};

struct AnimationSet {
  std::vector<Animation> all;

  const Animation* find(std::string_view name) const;
  std::vector<std::string> names() const;
};

// Tells the reader which parts a file may name.
class AnimationParts {
 public:
  virtual ~AnimationParts() = default;
  virtual int find(const std::string& part, Channel channel, Reader& reader) = 0;  // -1, and a problem reported, when there is none
  virtual int picture(const std::string& name, Reader& reader) = 0;

  float unit = 1;         // the file's lengths for one of the parts' own
  float mix = 0;          // for animations that don't tell theirs
  bool skeleton = false;  // slots have pictures; objects are active or not
};
AnimationSet readAnimations(const Json& from, AnimationParts& parts, Reader& reader);

// Changes only what is written: null takes a member away, lists are replaced whole.
void changeMembers(Json& base, const Json& by);
