/*
 * Plays a rig's animations and turns them into places of bones and pictures. The rig is shared and
 * stays as read; each figure has its own player, pose and places. Changes to the bones set stale,
 * and bones() computes anew when next asked: animation first, then what code took, then parents to
 * children with held bones put in, and reaching chains last. Drawing and bounds both go through
 * eachPicture(), which asks bones() first.
 */
#include "engine/skeleton/skeleton_figure.h"

#include "engine/core/log.h"

const Rig& SkeletonFigure::rig() {
  if (!rig_) begin();
  return *rig_;
}

// Listeners are dropped here and not in begin(), so those added before the rig is first asked for
// stay.
void SkeletonFigure::initialise() {
  events.clear();
  ended.clear();
  begin();
}
void SkeletonFigure::become(const SkeletonData& other, const std::string& first, const std::string& look) {
  // current() is asked only when the rig has begun with this very data, or it would begin the old
  // one first.
  const TrackEntry* now = rig_ && data == other ? current() : nullptr;
  if (now && now->loop && now->name == first && skin == look && currentSkin() == look) return;
  data = other;
  animation = first;
  skin = look;
  initialise();
}
void SkeletonFigure::begin() {
  // Set before anything else, because setSkin() and play() call rig(), which would otherwise begin
  // again without end.
  rig_ = &data.get();
  ++beginnings;
  held.clear();  // they count the bones of the rig before
  reaching.clear();
  player.use(rig_->animations, "the skeleton \"" + data.path() + "\"");
  skin_ = 0;
  setUpPose();
  if (!data) return;
  if (skin != "default") setSkin(skin);
  if (!animation.empty()) play(animation, true);
}

// --- animations --------------------------------------------------------------------------------------------------------------------------
TrackEntry* SkeletonFigure::play(std::string_view name, bool loop, float speed, int track, bool playAfter) {
  rig();
  stale = true;
  return player.play(name, loop, speed, track, playAfter);
}
void SkeletonFigure::playEmpty(int track, float mix) {
  player.playEmpty(track, mix);
  stale = true;
}
void SkeletonFigure::clearTrack(int track) {
  player.clear(track);
  stale = true;
}
void SkeletonFigure::clearTracks() {
  player.clearAll();
  stale = true;
}
TrackEntry* SkeletonFigure::current(int track) {
  rig();
  return player.current(track);
}
float SkeletonFigure::length(std::string_view name) {
  rig();
  return player.length(name);
}
bool SkeletonFigure::hasAnimation(std::string_view name) { return rig().animations.find(name); }

void SkeletonFigure::advance(float seconds) {
  rig();
  seconds *= timeScale;
  if (seconds <= 0 || !player.moving()) return;
  stale = true;
  happenings.clear();
  player.advance(seconds, happenings);
  if (happenings.empty()) return;
  beforeEvents();
  // Taken out of the member, as a listener may call advance(), which clears it.
  auto now = std::move(happenings);  // a listener may start the figure anew: then the rest is of the past
  for (int beginning = beginnings; auto& [name, end, left] : now)
    if (beginning == beginnings) end ? ended(*name) : events(*name, left);
}

// --- looks -------------------------------------------------------------------------------------------------------------------------------
bool SkeletonFigure::setSkin(std::string_view name) {
  int found = rig().skin(name);
  if (found >= 0) return setSkin(found);
  std::vector<std::string> names;
  for (const Skin& skin : rig().skins) names.push_back(skin.name);
  logWarning("the skeleton \"" + data.path() + "\" has no skin \"" + std::string(name) + "\"" + closestName(std::string(name), names));
  return false;
}
bool SkeletonFigure::setSkin(int position) {
  if (position < 0 || size_t(position) >= rig().skins.size()) {
    logWarning("the skeleton \"" + data.path() + "\" has no skin number " + std::to_string(position));
    return false;
  }
  // stale stays as it is: bones don't depend on the skin, and eachPicture() reads skin_ each time.
  skin_ = position;
  return true;
}
const std::string& SkeletonFigure::currentSkin() {
  static const std::string none;
  return rig().skins.empty() ? none : rig().skins[skin_].name;
}
void SkeletonFigure::emptySlot(std::string_view name) {
  int slot = rig().slot(name);
  if (slot >= 0)
    emptied[slot] = true;
  else
    logWarning("the skeleton \"" + data.path() + "\" has no slot \"" + std::string(name) + "\"");
}
void SkeletonFigure::setUpPose() {
  emptied.assign(rig().slots.size(), false);
  taken.clear();
  stale = true;
}

// --- bones -------------------------------------------------------------------------------------------------------------------------------
int SkeletonFigure::findBone(std::string_view name) {
  int bone = rig().bone(name);
  if (bone < 0) logWarning("the skeleton \"" + data.path() + "\" has no bone \"" + std::string(name) + "\"");
  return bone;
}
void SkeletonFigure::takeBone(std::string_view name, BonePlace place) {
  releaseBone(name);
  if (int bone = findBone(name); bone >= 0) taken.emplace_back(bone, place);
}
void SkeletonFigure::releaseBone(std::string_view name) {
  int bone = rig().bone(name);
  std::erase_if(taken, [&](auto& each) { return each.first == bone; });
  stale = true;
}
Affine SkeletonFigure::bonePlace(std::string_view name) {
  int bone = findBone(name);
  return bone < 0 ? Affine() : bones()[bone];
}

static Affine placed(vec2 at, float angle, vec2 scale) {
  float c = 1, s = 0;
  if (angle != 0) c = std::cos(radians(angle)), s = std::sin(radians(angle));
  return {vec2(c, s) * scale.x, vec2(-s, c) * scale.y, at};
}

const std::vector<Affine>& SkeletonFigure::bones() {
  const Rig& rig = this->rig();
  if (!stale) return places;
  stale = false;
  pose.assign(rig.parts(), Shift());
  player.apply(pose);
  // The pose holds differences from the set-up, so wanted values are turned into such: at 30
  // degrees set up and 90 wanted, 60 is stored. Scales multiply: 2 set up and 3 wanted give 1.5.
  for (auto& [bone, place] : taken) {
    const Bone& setUp = rig.bones[bone];
    if (place.at) pose[bone].at = *place.at - setUp.at;
    if (place.angle) pose[bone].angle = *place.angle - setUp.angle;
    if (place.scale) pose[bone].scale = *place.scale / setUp.scale;
  }
  places.resize(rig.bones.size());
  placeBones(0);
  // Last, since reach() measures the finished places; each chain sees what those before it did.
  for (auto& [end, target] : reaching) reach(end, target);
  return places;
}

// One pass is enough, as parents have lower numbers. Starting at a changed bone is enough too,
// since nothing before it can hang on it.
void SkeletonFigure::placeBones(size_t from) {
  for (size_t i = from; i < places.size(); ++i) {
    const Bone& bone = rig_->bones[i];
    const Shift& shift = pose[i];
    Affine own = placed(bone.at + shift.at, bone.angle + shift.angle, bone.scale * shift.scale);
    places[i] = bone.parent < 0 ? own : places[bone.parent] * own;
    // A held place is already in the figure's space, so the parent isn't applied; children come
    // later in the loop and follow it.
    for (auto& [number, place] : held)
      if (size_t(number) == i) places[i] = place;
  }
}

// Turns the two bones above the end so that it gets to the target, or as near as they reach. The knee keeps to its side.
void SkeletonFigure::reach(int end, vec2 target) {
  int lower = rig_->bones[end].parent, upper = lower < 0 ? -1 : rig_->bones[lower].parent;
  if (upper < 0) return;
  auto cross = [](vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; };
  auto angle = [](vec2 v) { return std::atan2(v.y, v.x); };
  // The angle is in radians, as seen in the figure. Under a mirrored parent the same turn needs
  // the opposite sign, and the places are computed again from this bone on.
  auto turn = [&](int bone, float by) {
    int parent = rig_->bones[bone].parent;
    bool mirrored = parent >= 0 && cross(places[parent].x, places[parent].y) < 0;
    pose[bone].angle += degrees(mirrored ? -by : by);
    placeBones(bone);
  };
  vec2 hip = places[upper].at, knee = places[lower].at, foot = places[end].at;
  float thigh = glm::length(knee - hip), shin = glm::length(foot - knee), way = glm::length(target - hip);
  if (thigh == 0 || shin == 0 || way == 0) return;
  // A triangle exists only between these: with 2 and 1, from 1 to 3. A target 5 away stretches the
  // leg to 3.
  way = std::clamp(way, std::abs(thigh - shin), thigh + shin);
  // The cosine rule gives the angle at the hip: sides 3 and 4 with way 5 give 18 / 30 = 0.6, about
  // 53 degrees. The inner clamp keeps rounding from taking acos out of its range.
  float bend = way > 0 ? std::acos(std::clamp((thigh * thigh + way * way - shin * shin) / (2 * thigh * way), -1.0f, 1.0f)) : 0;
  // Which side the knee is on now: a shin turned clockwise from the thigh keeps the thigh
  // counterclockwise of the line to the target. A straight leg counts as the other case.
  float side = cross(knee - hip, foot - knee) < 0 ? 1.0f : -1.0f;
  turn(upper, angle(target - hip) + side * bend - angle(knee - hip));
  // Reads the places anew, as turning the upper bone has moved knee and foot.
  turn(lower, angle(target - places[lower].at) - angle(places[end].at - places[lower].at));
}

// --- drawing -----------------------------------------------------------------------------------------------------------------------------
// Calls with the slot, the picture, where its corners are in the figure, and its colour.
template <class Call>
void SkeletonFigure::eachPicture(Call call) {
  bones();
  if (rig_->skins.empty()) return;
  const Skin& skin = rig_->skins[skin_];
  for (size_t i = 0; i < rig_->slots.size(); ++i) {
    const Slot& slot = rig_->slots[i];
    const SlotLook& look = skin.looks[i];
    const Shift& shift = pose[rig_->bones.size() + i];
    int number = shift.shown >= 0 ? shift.shown : look.picture;
    Color color = look.color * shift.color;
    if (shift.shown == Shift::kNothing || number < 0 || emptied[i] || color.a <= 0) continue;
    Picture picture = skin.pictures[number];
    // 128 long at unit 64 is 2 world units; a pivot of 0.5 puts it from -1 to 1.
    vec2 size = picture.size() / rig_->unit;
    call(slot, picture, places[slot.bone] * placed(look.at, look.angle, look.scale), Box{-look.pivot * size, (1.0f - look.pivot) * size},
         color);
  }
}

void SkeletonFigure::draw(Painter& painter, const Affine& place, Color outer) {
  outer = outer * tint;
  if (outer.a <= 0) return;
  eachPicture([&](const Slot& slot, Picture picture, const Affine& own, const Box& area, Color color) {
    Affine at = place * own;
    painter.picture(picture, at, area, color * outer, slot.glow ? Blend::add : Blend::normal);
    if (flash > 0 && !slot.glow) painter.picture(picture, at, area, Color{1, 1, 1, flash * color.a * outer.a}, Blend::add);
  });
}

Box SkeletonFigure::pictureBounds() {
  Box all{vec2(INFINITY), vec2(-INFINITY)};
  eachPicture([&](const Slot&, Picture, const Affine& place, const Box& area, Color) {
    for (vec2 corner : cornersOf(place, area)) all = {glm::min(all.min, corner), glm::max(all.max, corner)};
  });
  return all.min.x > all.max.x ? Box() : all;
}

Box SkeletonFigure::setUpBounds() {
  SkeletonFigure plain;
  plain.showAs(rig(), skin_);
  return plain.pictureBounds();
}
Box SkeletonFigure::widestBounds() const {
  if (!rig_ || rig_->skins.empty() || !taken.empty() || !held.empty() || !reaching.empty()) return {};
  // Kept in the shared skin, so one figure's work serves all with the same rig and skin.
  std::optional<Box>& known = rig_->skins[skin_].widest;
  if (known) return *known;
  SkeletonFigure sample;
  sample.showAs(*rig_, skin_);
  Box all = sample.pictureBounds();
  for (const Animation& animation : rig_->animations.all) {
    constexpr int kLooks = 8;
    sample.play(animation.name);
    // Nine looks, from the start to the end: an animation of 1.6 seconds is looked at every 0.2.
    for (int i = 0; i <= kLooks; ++i) {
      Box now = sample.pictureBounds();
      all = {glm::min(all.min, now.min), glm::max(all.max, now.max)};
      sample.advance(animation.length / kLooks);
    }
  }
  vec2 margin = all.size() * 0.1f;  // for what lies between two looks
  known = {all.min - margin, all.max + margin};
  return *known;
}
void SkeletonFigure::showAs(const Rig& rig, int skin) {
  // With rig_ set, rig() doesn't call begin(), so the fields skin and animation start nothing
  // here.
  rig_ = &rig;
  skin_ = skin;
  player.use(rig.animations, "a skeleton");
  setUpPose();
}
