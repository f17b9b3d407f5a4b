// Building, as the player sees it: while he holds the button, points fly into the house in progress; a finished one sends stars. All of it
// was saved before.
#pragma once
#include "engine/core/tween.h"
#include "engine/ui/button.h"
#include "island/islands.h"

class ComponentFill;
class Diorama;
class IslandObject;
class Label;
class Rect;
class ShareButton;

class HoldButton final : public Button {
 public:
  bool isHold() const { return fingers > 0; }
  void pressed(const Touch& touch) override;
  void released(const Touch& touch) override;
  void onDisable() override;

 private:
  int fingers = 0;
};

std::string textOf(const DataStatsIsland& bonus);
void showHouseSign(Rect& sign, const Diorama& stage, const ComponentFill& house);  // what it still needs, over it

class BuildSequence : public Component {
 public:
  Ref<HoldButton> btnHoldToBuild;
  Ref<Object> tfPointHouse, tfPointStar, ready;  // tokens to copy; ready: shown while one can build
  Ref<Object> complete;                          // shown when the last house of an island stands
  Ref<ShareButton> share;                        // there
  Ref<Object> bonus;                             // what a finished house adds
  Ref<Object> lesson;                            // points at the button until the player has held it for the first time
  Ref<Rect> iconPointHouse, targetStar, recProgress;
  Ref<Label> txtPointToBuild, txtStarValue, txtBonus;

  std::function<void(int idIsland)> nextIsland;  // bring it into view, then call go()
  std::function<void()> onCompleteBuild;         // nothing is left, and nothing flies any more

  void begin(Diorama& stage, IslandObject& island, const BuildState& from, int points, int toRepair);
  void go(IslandObject& island);
  bool building() const { return stage && !done; }
  int pointsLeft() const { return left; }

  void onCreate() override;
  void onFrame(float) override;
  void onDisable() override;

 private:
  void tick();
  void arrived(ComponentFill& house, int built, int stars, int nextIsland);
  void showBonus();
  void sendStars(vec2 from, int stars, int nextIsland);
  void fly(const Object& token, vec2 from, vec2 to, float bend, float seconds, std::function<void()> onEnd);
  vec2 placeOf(const ComponentFill& house, float share) const;
  Routine celebrate(int nextIsland);

  Ref<Diorama> stage;
  Ref<IslandObject> island;
  BuildState now;
  std::vector<Ref<Object>> tokens;  // that fly
  int left = 0, perTick = 1, shownStars = 0, flying = 0;
  int toRepair = 0;  // of the damage that raids did: as far as points have arrived
  double lastTime = 0;
  bool moving = false, done = true;
};
