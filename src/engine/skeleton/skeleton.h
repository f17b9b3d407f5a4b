// A skeleton in the world. What hangs on it, or moves it, are objects with a BoneFollower.
//   { "Skeleton": { "data": "Units/tank-1" }, "children": [ { "name": "FirePoint", "BoneFollower": { "bone": "muzzle" } } ] }
#pragma once
#include "engine/skeleton/skeleton_figure.h"
#include "engine/stage/drawable.h"

enum class BoneMode {
  Follow,  // the object goes where the bone is
  Lead,    // the bone goes where the object is, from where it was: code or physics has taken it over
  Reach    // the two bones above the bone bend, so that it gets to the object
};

class BoneFollower;

class Skeleton : public Drawable, public SkeletonFigure {
 public:
  bool realTime = false;  // goes on while the game is frozen

  // Hangs an object from anywhere on a bone, or the bone on it. Templates write a BoneFollower instead.
  BoneFollower& link(Object& object, std::string bone, BoneMode mode);

  void onCreate() override { rig(); }
  void onFrame(float passed) override;
  void onLateFrame(float passed) override;
  void draw(Painter& painter, const mat4& place) override;
  Box bounds() const override { return widestBounds(); }

 private:
  friend class BoneFollower;
  void beforeEvents() override { moveFollowers(); }
  void moveFollowers();
  void askLeaders(const mat4& own, bool shown);

  std::vector<Ref<BoneFollower>> followers;
  FrameSeconds seconds;
};

class BoneFollower : public Component {
 public:
  std::string bone;
  BoneMode mode = BoneMode::Follow;
  bool turns = true;       // with the bone; else only its place follows
  Ref<Skeleton> skeleton;  // the nearest one above, unless told

  void onEnable() override;
  void onDisable() override;

 private:
  friend class Skeleton;
  void join();
  void follow();
};
