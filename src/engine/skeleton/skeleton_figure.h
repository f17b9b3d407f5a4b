// Everything that a skeleton can do, wherever it is shown: Skeleton puts one into the world, the user interface one into a canvas.
// Bones are computed only when somebody looks or asks for one. Lengths are in world units; a canvas draws a figure 64 times larger.
#pragma once
#include "engine/core/event.h"
#include "engine/skeleton/animation_player.h"
#include "engine/skeleton/skeleton_data.h"

// What code sets of a bone, as seen from its parent bone; the rest stays animated.
struct BonePlace {
  std::optional<vec2> at = {};
  std::optional<float> angle = {};
  std::optional<vec2> scale = {};
};

class SkeletonFigure {
 public:
  // Files may set these. Code that changes the first three calls initialise() afterwards.
  SkeletonData data;
  std::string skin = "default";
  std::string animation = "Idle";  // the first one, looped; "" for none
  float timeScale = 1;
  Color tint = {};
  float flash = 0;  // 1: white, as when hit

  SkeletonFigure() = default;
  SkeletonFigure(const SkeletonFigure&) = delete;
  virtual ~SkeletonFigure() = default;

  // Starts anew with what stands above. Drops all listeners, and what code did to bones and slots.
  void initialise();
  // The same, unless it shows just that already: then it goes on moving. Screens may say so as often as they like.
  void become(const SkeletonData& other, const std::string& first = "Idle", const std::string& look = "default");

  Event<const std::string&, float> events;  // by the names that the animations give them, and how many seconds are left of theirs
  Event<const std::string&> ended;          // the name of an animation that doesn't loop

  // Animations: see AnimationPlayer.
  TrackEntry* play(std::string_view name, bool loop = false, float timeScale = 1, int track = 0, bool playAfter = false);
  void playEmpty(int track = 0, float mix = 0.2f);
  void clearTrack(int track);
  void clearTracks();
  TrackEntry* current(int track = 0);
  float length(std::string_view animation);
  bool hasAnimation(std::string_view name);

  // Looks.
  bool setSkin(std::string_view name);  // false, with a warning, when there is none: the skin stays
  bool setSkin(int position);           // in the file's order; 0 is "default"
  const std::string& currentSkin();
  void emptySlot(std::string_view name);  // until setUpPose
  void setUpPose();                       // bones and slots that code changed are as in the file again; the tracks go on

  // Bones.
  void takeBone(std::string_view name, BonePlace place);  // out of the animations' hands, until releaseBone or setUpPose
  void releaseBone(std::string_view name);
  Affine bonePlace(std::string_view name);  // in the figure

  // For whoever shows it. place: of the figure's origin, in the painter's view.
  void advance(float seconds);
  void draw(Painter& painter, const Affine& place, Color tint = {});
  Box setUpBounds();         // of its pictures as they are set up: to fit it into a rectangle
  Box widestBounds() const;  // of all that its animations show; empty when that can't be told

 protected:
  const Rig& rig();  // begins when it is first asked for
  int findBone(std::string_view name);
  const std::vector<Affine>& bones();
  virtual void beforeEvents() {}  // listeners will look at what hangs on the bones

  // Bones that objects hold, and ends of two-bone chains that must get somewhere, in the figure. Whoever changes them sets stale.
  std::vector<std::pair<int, Affine>> held;
  std::vector<std::pair<int, vec2>> reaching;
  bool stale = true;

 private:
  void begin();
  void showAs(const Rig& rig, int skin);
  void placeBones(size_t from);
  void reach(int end, vec2 target);
  Box pictureBounds();
  template <class Call>
  void eachPicture(Call call);

  const Rig* rig_ = nullptr;
  int skin_ = 0;
  int beginnings = 0;  // how often it was initialised
  AnimationPlayer player;
  AnimationPlayer::Happenings happenings;
  std::vector<std::pair<int, BonePlace>> taken;
  std::vector<bool> emptied;  // by slot
  Pose pose;
  std::vector<Affine> places;
};
