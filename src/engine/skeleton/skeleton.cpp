/*
 * Ties a figure's bones to other objects in the world, in both directions. Followers enter
 * themselves in their skeleton's list. Lead and Reach ones are turned into held and reaching
 * places before the bones are computed, and Follow ones are moved to the bones afterwards. That
 * happens in each late frame and before events go out, while drawing asks the leaders again with
 * the shown places.
 */
#include "engine/skeleton/skeleton.h"

#include "engine/stage/stage.h"

ENUM(BoneMode, Follow, Lead, Reach)
COMPONENT(Skeleton, Drawable, data, skin, animation, timeScale, tint, realTime)
COMPONENT(BoneFollower, Component, bone, mode, turns, skeleton)

void Skeleton::onFrame(float passed) { advance(seconds.get(passed, realTime)); }
void Skeleton::onLateFrame(float) { moveFollowers(); }

void Skeleton::draw(Painter& painter, const mat4& place) {
  if (!followers.empty()) askLeaders(place, true);
  float steady = SkeletonFigure::flash;
  if (flashing()) SkeletonFigure::flash = 1;
  SkeletonFigure::draw(painter, Affine(place));
  SkeletonFigure::flash = steady;
}

void Skeleton::moveFollowers() {
  if (followers.empty()) return;
  askLeaders(object->world(), false);
  for (size_t i = 0; i < followers.size(); ++i)
    if (BoneFollower* follower = followers[i].get(); follower && follower->mode == BoneMode::Follow) follower->follow();
}

// own: this object's place. To draw, all places are those that are shown, between two physics steps, or a foot on the ground would shake.
void Skeleton::askLeaders(const mat4& own, bool shown) {
  // Places from the last call count too: when the last leader has gone, the bones must be computed
  // once more without it.
  bool any = !held.empty() || !reaching.empty();
  held.clear();
  reaching.clear();
  std::erase_if(followers, [](auto& follower) { return !follower; });
  for (auto& follower : followers) {
    if (follower->mode == BoneMode::Follow) continue;
    int bone = rig().bone(follower->bone);
    if (bone < 0) continue;
    // Into the figure's space: with the skeleton at (10, 0), unturned and unscaled, an object at
    // (12, 1) gives (2, 1).
    mat4 place = glm::inverse(own) * (shown ? shownPlace(*follower->object) : follower->object->world());
    if (follower->mode == BoneMode::Lead)
      held.emplace_back(bone, Affine(place));
    else
      reaching.emplace_back(bone, vec2(place[3]));
    any = true;
  }
  if (any) stale = true;
}

BoneFollower& Skeleton::link(Object& target, std::string bone, BoneMode mode) {
  BoneFollower* follower = target.get<BoneFollower>();
  if (!follower) follower = &target.add<BoneFollower>();
  // Leaves the former skeleton's list while skeleton still names it, or linking twice would list
  // the follower twice.
  follower->onDisable();
  follower->bone = std::move(bone);
  follower->mode = mode;
  follower->skeleton = this;
  if (follower->running()) follower->join();
  return *follower;
}

void BoneFollower::onEnable() {
  if (bone.empty()) return;  // code will link it
  if (!skeleton) skeleton = getInParents<Skeleton>();
  if (!skeleton) throw std::logic_error("no skeleton above it");
  join();
}
void BoneFollower::join() {
  skeleton->findBone(bone);  // warns when there is none
  skeleton->followers.push_back(this);
  if (mode == BoneMode::Follow) follow();
}
void BoneFollower::onDisable() {
  if (skeleton) std::erase(skeleton->followers, Ref<BoneFollower>(this));
}

void BoneFollower::follow() {
  int number = skeleton->rig().bone(bone);
  if (number < 0) return;
  const Affine& place = skeleton->bones()[number];
  // Taken from the y axis, which a negative x scale leaves alone: the axis (-1, 0) gives atan2(1,
  // 0), 90 degrees.
  float angle = degrees(std::atan2(-place.y.x, place.y.y));
  if (object->parent() == skeleton->object) {
    object->setLocalPosition(place.at);
    if (turns) object->setLocalAngle(angle);
  } else {
    object->setPosition(skeleton->object->toWorld(place.at));
    // In a skeleton mirrored in x, turns run the other way: 30 becomes -30.
    if (turns) object->setAngle(skeleton->object->angle() + (skeleton->object->worldScale().x < 0 ? -angle : angle));
  }
}
