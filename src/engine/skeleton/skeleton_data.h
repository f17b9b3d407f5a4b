// A rig in a file: bones, slots that hang pictures on them, skins and animations. "Units/tank-1" is assets/Units/tank-1.skel.json.
// docs/skeletons.md tells how one is written. It is read when it is first needed, then shared by all that use it.
#pragma once
#include "engine/draw/painter.h"
#include "engine/skeleton/animation.h"
#include "engine/skeleton/json_asset.h"

// Lengths are in world units, angles in degrees. Parents stand before their children.
struct Bone {
  std::string name;
  int parent = -1;
  vec2 at{0, 0}, scale{1, 1};
  float angle = 0;
};

struct Slot {
  std::string name;
  int bone = 0;
  bool glow = false;  // adds its light to what is behind
};

// What a skin hangs on a slot.
struct SlotLook {
  int picture = -1;  // number of its name; -1 for nothing
  vec2 at{0, 0}, scale{1, 1}, pivot{0.5f, 0.5f};
  float angle = 0;
  Color color = {};
};

struct Skin {
  std::string name;
  std::vector<SlotLook> looks;             // one a slot
  std::vector<Picture> pictures;           // by number: each skin may have its own drawing for a name
  mutable std::optional<Box> widest = {};  // see SkeletonFigure::widestBounds
};

struct Rig {
  static constexpr const char* kKind = "skeleton";
  static constexpr const char* kEnding = ".skel.json";
  static Rig build(const Json& json, const std::string& fileForMessages);

  float unit = 64;  // of the file's lengths, and of the pictures' own, for one world unit
  std::vector<Bone> bones;
  std::vector<Slot> slots;  // the last one is nearest
  std::vector<Skin> skins;  // "default" first
  AnimationSet animations;  // their parts are the bones, then the slots

  void readAhead(Ahead& to) const {
    for (const Skin& skin : skins) typeOf<std::vector<Picture>>().readAhead(&skin.pictures, to);
  }

  size_t parts() const { return bones.size() + slots.size(); }
  int bone(std::string_view name) const;  // -1 when there is none
  int slot(std::string_view name) const;
  int skin(std::string_view name) const;
};

using SkeletonData = JsonAsset<Rig>;
