/*
 * Plays clips on an object and its children, and puts them back afterwards. Clips::build turns a
 * file into animations and a list of paths, whose positions are the part numbers. From these,
 * prepare finds the objects, play records how each part stood before clips touched it, and show
 * lays the player's pose over that record. The record stays the base of all shifts until stop
 * writes it back.
 */
#include "engine/skeleton/clip_player.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/skeleton/clip_target.h"

COMPONENT(ClipPlayer, Component, clips, clip, realTime)

// --- files -------------------------------------------------------------------------------------------------------------------------------
namespace {
class PathCollector : public AnimationParts {  // which objects there are is seen only where the clips play
 public:
  std::vector<std::string> paths;

  int find(const std::string& path, Channel, Reader&) override {
    auto known = std::find(paths.begin(), paths.end(), path);
    if (known == paths.end()) known = paths.insert(known, path);
    return int(known - paths.begin());
  }
  // Not asked for here: skeleton stays false, so readTimeline refuses the picture channel before
  // it reads a key.
  int picture(const std::string&, Reader&) override { return -1; }
};
}  // namespace

Clips Clips::build(const Json& json, const std::string& file) {
  if (json.is_null()) return {};  // the parser told why
  PathCollector parts;
  Reader reader(file);
  AnimationSet animations = readAnimations(json, parts, reader);
  return {std::move(animations), std::move(parts.paths)};
}

// --- playing -----------------------------------------------------------------------------------------------------------------------------
void ClipPlayer::onEnable() {
  if (!clip.empty()) play(clip);
}

void ClipPlayer::prepare() {
  if (used == clips) return;
  // Has to come first: it puts the old parts back, and they are dropped below.
  stop();
  used = clips;
  const Clips& all = clips.get();
  player.use(all.animations, "the clip file \"" + clips.path() + "\"");
  parts.clear();
  for (const std::string& path : all.parts) {
    // A missing child keeps its empty slot, as timelines find their part by position.
    parts.emplace_back().object = path.empty() ? object : object->findChild(path);
    if (!parts.back().object) logError(clips.path() + Clips::kEnding + ": " + object->path() + " has no child \"" + path + "\"");
  }
}

void ClipPlayer::play(std::string_view name, bool loop) {
  prepare();
  if (!player.play(name, loop)) return;
  for (const Timeline& timeline : player.find(name)->timelines) {
    Part& part = parts[timeline.part];
    if (!part.object) continue;
    // Recorded at the first touch only. Later the object's values are already shifted, and would
    // add up from clip to clip.
    if (!part.channels) {
      auto placed = part.object->get<ClipPlaced>();
      auto colored = part.object->get<ClipColored>();
      part.at = placed ? placed->clipPlace() : vec2(part.object->localPosition());
      if (colored) part.color = colored->clipColor();
      part.scale = vec2(part.object->scale());
      part.angle = part.object->localAngle();
      part.active = part.object->active();
    }
    // One bit for each channel: angle and scale, 3 and 4 in the enum, give 8 + 16 = 24.
    part.channels |= 1u << int(timeline.channel);
  }
  show();
}

void ClipPlayer::stop() {
  player.clearAll();
  for (Part& part : parts) {
    // Before the channels are cleared, as apply passes over parts without any.
    apply(part, Shift());
    part.channels = 0;
  }
}

const std::string& ClipPlayer::current() const {
  static const std::string none;
  return player.current() ? player.current()->name : none;
}
float ClipPlayer::length(std::string_view name) {
  prepare();
  return player.length(name);
}

void ClipPlayer::onFrame(float passed) {
  // Asked even when nothing moves, since real time is measured from one frame to the next.
  float time = seconds.get(passed, realTime);
  if (time <= 0 || !player.moving()) return;
  happenings.clear();
  player.advance(time, happenings);
  show();
  // Told after the pose is shown, and from a list of its own, so listeners may play or stop clips.
  // The names lie in the clip file's content, which is never freed.
  for (auto& [name, end, left] : std::exchange(happenings, {})) (end ? ended : events)(*name);
}

void ClipPlayer::show() {
  // Starts from neutral shifts, so what an earlier clip changed and the present one leaves alone
  // returns to its recorded value.
  pose.assign(parts.size(), Shift());
  player.apply(pose);
  for (size_t i = 0; i < parts.size(); ++i) apply(parts[i], pose[i]);
}

// Touches only what clips change: the rest belongs to the code.
void ClipPlayer::apply(Part& part, const Shift& shift) {
  auto changes = [&](std::initializer_list<Channel> any) {
    return std::any_of(any.begin(), any.end(), [&](Channel c) { return part.channels >> int(c) & 1; });
  };
  if (!part.channels || !part.object) return;
  Object& object = *part.object;
  // Any of the three writes the whole place; an axis without keys gets its recorded value.
  if (changes({Channel::at, Channel::x, Channel::y})) {
    if (auto placed = object.get<ClipPlaced>())
      placed->setClipPlace(part.at + shift.at);
    else
      object.setLocalPosition(part.at + shift.at);
  }
  if (changes({Channel::angle})) object.setLocalAngle(part.angle + shift.angle);
  if (changes({Channel::scale})) object.setScale(part.scale * shift.scale);
  if (changes({Channel::color, Channel::alpha}))
    if (auto colored = object.get<ClipColored>()) colored->setClipColor(part.color * shift.color);
  if (changes({Channel::active})) object.setActive(shift.shown == Shift::kAsSetUp ? part.active : shift.shown == 1);
}
