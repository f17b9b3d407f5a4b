/*
 * Turns the JSON of an animation file into timelines of keys, and reads those back at a given time
 * as shifts of parts. On the way in, readAnimations makes an AnimationReader for each animation,
 * which asks AnimationParts for part numbers and hands mistakes to the Reader; a bad timeline is
 * left out while the others are still read. On the way out, Animation::apply lets each Timeline
 * write its channel into the Pose entry with its part's number. changeMembers stands apart: it
 * lays one JSON object over another.
 */
#include "engine/skeleton/animation.h"

#include "engine/core/json.h"

ENUM(Channel, at, x, y, angle, scale, color, alpha, picture, active)

// --- showing -----------------------------------------------------------------------------------------------------------------------------
static vec4 valueAt(const std::vector<AnimationKey>& keys, float time) {
  // Ends on the first key later than time, so of keys with equal times the last counts: with [1,
  // 5] and [1, 8] the value at 1 is 8. The key behind is then strictly later than the one before,
  // which keeps the division below from meeting zero.
  size_t next = 0;
  while (next < keys.size() && keys[next].time <= time) ++next;
  // Ahead of the first key its value already holds. There must be one: readTimeline refuses empty
  // lists.
  if (next == 0) return keys[0].value;
  const AnimationKey& before = keys[next - 1];
  if (next == keys.size() || keys[next].jump) return before.value;
  const AnimationKey& after = keys[next];
  return before.value + (after.value - before.value) * eased(after.ease, (time - before.time) / (after.time - before.time));
}

// Overwrites only what its channel stands for, so an x and a y timeline of one part complete each
// other. Where two share a member, as color and alpha do, the later in the list wins.
void Timeline::apply(float time, Shift& to) const {
  vec4 v = valueAt(keys, time);
  switch (channel) {
    case Channel::at:
      to.at = vec2(v);
      break;
    case Channel::x:
      to.at.x = v.x;
      break;
    case Channel::y:
      to.at.y = v.x;
      break;
    case Channel::angle:
      to.angle = v.x;
      break;
    case Channel::scale:
      to.scale = vec2(v);
      break;
    case Channel::color:
      to.color = {v.x, v.y, v.z, v.w};
      break;
    case Channel::alpha:
      to.color.a = v.x;
      break;
    case Channel::picture:
    case Channel::active:
      // Picture numbers and 0 or 1 travel as floats; they are never blended on the way, as readKey
      // makes every key of these channels a jump.
      to.shown = int(v.x);
      break;
  }
}

// The pose must have an entry for each part number in the timelines. Parts without a timeline keep
// what they had.
void Animation::apply(float time, Pose& pose) const {
  for (const Timeline& timeline : timelines) timeline.apply(time, pose[timeline.part]);
}

// Of equal names the first is found. The pointer leads into the list, so it holds only until that
// changes.
const Animation* AnimationSet::find(std::string_view name) const {
  auto found = std::find_if(all.begin(), all.end(), [&](const Animation& a) { return a.name == name; });
  return found == all.end() ? nullptr : &*found;
}
std::vector<std::string> AnimationSet::names() const {
  std::vector<std::string> names;
  for (const Animation& a : all) names.push_back(a.name);
  return names;
}

// --- reading -----------------------------------------------------------------------------------------------------------------------------
namespace {
class At {  // where the reader is, for its messages
 public:
  At(Reader& reader, const std::string& step) : reader(reader) { reader.place.push_back(step); }
  ~At() { reader.place.pop_back(); }

 private:
  Reader& reader;
};

class AnimationReader {
 public:
  AnimationReader(AnimationParts& parts, Reader& reader) : parts(parts), reader(reader) {}

  Animation read(const std::string& name, const Json& from) {
    Animation animation;
    animation.name = name;
    animation.mix = parts.mix;
    if (!from.is_object()) reader.problem("an animation is written as { ... }");
    // Kept aside until all members are read, as it may be written ahead of the keys it is compared
    // with.
    std::optional<float> length;
    for (auto& [key, value] : from.items()) {
      At at(reader, key);
      if (key == "length")
        typeOf<std::optional<float>>().read(&length, value, reader);
      else if (key == "mix")
        typeOf<float>().read(&animation.mix, value, reader);
      else if (key == "loop")
        typeOf<bool>().read(&animation.loop, value, reader);
      else if (key == "events")
        readEvents(value, animation);
      else
        readTimeline(key, value, animation);
    }
    // Without a written length the last key or event sets it: keys up to 0.8 and an event at 1
    // give 1. A longer one may be written; the last values then hold until it is over.
    for (const Timeline& t : animation.timelines) animation.length = std::max(animation.length, t.keys.back().time);
    for (const Animation::Event& e : animation.events) animation.length = std::max(animation.length, e.time);
    if (length && *length < animation.length) reader.problem("its length is shorter than its keys");
    if (length) animation.length = *length;
    return animation;
  }

 private:
  void readEvents(const Json& from, Animation& animation) {
    if (!from.is_array()) return reader.problem("events are written as [[time, \"name\"], ...]");
    for (const Json& event : from) {
      if (!event.is_array() || event.size() != 2 || !event[0].is_number() || !event[1].is_string())
        return reader.problem("an event is written as [time, \"name\"]");
      animation.events.push_back({event[0].get<float>(), event[1].get<std::string>()});
      if (!inOrder(animation.events)) return;
    }
  }

  // "gun.angle", or only "angle" for the object itself
  void readTimeline(const std::string& key, const Json& from, Animation& animation) {
    size_t dot = key.rfind('.');
    // Splits at the last dot, so a part's name may hold dots itself: "arm.hand.angle" is the angle
    // of "arm.hand".
    std::string part = dot == key.npos ? "" : key.substr(0, dot), what = dot == key.npos ? key : key.substr(dot + 1);
    Timeline timeline;
    if (!enumFromName(what, timeline.channel) || timeline.channel == (parts.skeleton ? Channel::active : Channel::picture)) {
      std::vector<std::string> known{"length", "mix", "loop", "events"};
      for (auto& [name, value] : enumNames(typeid(Channel))) known.push_back(name);
      return reader.problem("nothing is named \"" + what + "\" here" + closestName(what, known));
    }
    timeline.part = parts.find(part, timeline.channel, reader);
    if (timeline.part < 0) return;
    if (!from.is_array() || from.empty()) return reader.problem("keys are written as [[time, value], ...]");
    for (size_t i = 0; i < from.size(); ++i) {
      At at(reader, "[" + std::to_string(i) + "]");
      // One bad key gives up the whole timeline. Those that are added therefore have at least one
      // key, which read and valueAt count on.
      if (!readKey(from[i], timeline) || !inOrder(timeline.keys)) return;
    }
    animation.timelines.push_back(std::move(timeline));
  }

  // To be called after each addition, as it compares just the newest entry with the one before.
  // Equal times pass: 0, 0.5, 0.5 is fine, 0.5, 0.2 is not.
  template <class Timed>
  bool inOrder(const std::vector<Timed>& list) {
    bool wrong = list.back().time < 0 || (list.size() > 1 && list.back().time < list[list.size() - 2].time);
    if (wrong) reader.problem("times start at 0 and grow");
    return !wrong;
  }

  bool readKey(const Json& from, Timeline& timeline) {
    AnimationKey& key = timeline.keys.emplace_back();
    key.jump = timeline.channel == Channel::picture || timeline.channel == Channel::active;
    // Compared again at the end, so that a problem reported further down, by a colour or an ease,
    // also rejects the key.
    int problems = reader.problems;
    size_t taken = 0;  // by the value
    if (from.is_array() && from.size() > 1 && from[0].is_number()) {
      key.time = from[0].get<float>();
      taken = readValue(from, timeline.channel, key.value);
    }
    // One member is the time, the next ones are the value, and one more may be the ease: [0.5, 10,
    // 20, "Jump"] for at has 4 members and took 2, so from[3] is the ease.
    if (taken == 0 || from.size() > taken + 2)
      reader.problem("a key is written as [time, " + form(timeline.channel) + "], or with an ease behind");
    else if (from.size() == taken + 2)
      readEase(from[taken + 1], key);
    return problems == reader.problems;
  }

  static std::string form(Channel channel) {
    switch (channel) {
      case Channel::at:
        return "x, y";
      case Channel::color:
        return "\"#rrggbb\"";
      case Channel::picture:
        return "\"picture\"";
      case Channel::active:
        return "true";
      default:
        return "number";
    }
  }

  // Returns how many members of the key it took; 0 when they don't fit.
  size_t readValue(const Json& from, Channel channel, vec4& value) {
    const Json& first = from[1];
    // An ease is a string, so a number in third place belongs to the value.
    bool pair = from.size() > 2 && from[2].is_number();
    auto number = [&](size_t i) { return from[i].get<float>(); };
    if (channel == Channel::color) {
      Color color;
      typeOf<Color>().read(&color, first, reader);
      value = {color.r, color.g, color.b, color.a};
      return 1;
    }
    if (channel == Channel::picture) {
      if (!first.is_string()) return 0;
      value.x = float(first == "" ? Shift::kNothing : parts.picture(first.get<std::string>(), reader));
      return 1;
    }
    if (channel == Channel::active) {
      value.x = first == true;
      // As a count this is 1 for true and false alike, so a written false isn't taken for a
      // misfit.
      return first.is_boolean();
    }
    if (!first.is_number()) return 0;
    if (channel == Channel::at) {
      // With a unit of 100, 250 in the file becomes 2.5.
      if (pair) value = vec4(number(1), number(2), 0, 0) / parts.unit;
      return pair ? 2 : 0;
    }
    if (channel == Channel::scale) {
      // A single number scales both axes: [0, 1.5] gives 1.5 and 1.5.
      value = {number(1), number(pair ? 2 : 1), 0, 0};
      return pair ? 2 : 1;
    }
    value.x = number(1) / (channel == Channel::x || channel == Channel::y ? parts.unit : 1);
    return 1;
  }

  void readEase(const Json& from, AnimationKey& key) {
    // Not a curve but a flag of the key, so it is caught before the name is read as an Ease.
    if (from == "Jump")
      key.jump = true;
    else if (from.is_string())
      typeOf<Ease>().read(&key.ease, from, reader);
    else
      reader.problem("an ease is written as its name");
  }

  AnimationParts& parts;
  Reader& reader;
};
}  // namespace

// All animations share the same parts, so a part has one number throughout the set and one Pose
// fits them all.
AnimationSet readAnimations(const Json& from, AnimationParts& parts, Reader& reader) {
  AnimationSet set;
  jsonEachMember(from, reader, [&](const std::string& name, const Json& value) {
    At at(reader, name);
    set.all.push_back(AnimationReader(parts, reader).read(name, value));
  });
  return set;
}

// Objects on both sides are merged member by member: {"a": {"x": 1, "y": 2}} changed by {"a":
// {"x": null, "z": 3}} becomes {"a": {"y": 2, "z": 3}}.
void changeMembers(Json& base, const Json& by) {
  for (auto& [key, value] : by.items()) {
    if (value.is_null())
      base.erase(key);
    else if (value.is_object() && base.contains(key) && base[key].is_object())
      changeMembers(base[key], value);
    else
      base[key] = value;
  }
}
