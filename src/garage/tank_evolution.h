// A tank's next evolution: what it is like, how many cards it takes, and the moment itself.
#pragma once
#include "garage/side_panel.h"

class Image;
class Label;
class SkeletonView;
struct Tank;

class TankEvolution : public SidePanel {
 public:
  Ref<SkeletonView> curTank, nextTank, evoTankPreview;
  Ref<Label> damage, damageNext, hp, hpNext, stars, starsNext, priceEvolve, priceEvolveCard, priceTankEvolveCard, needs;
  Ref<Image> iconTankEvoCard;
  Ref<Button> evolveBtn, evolveCompleteBtn;
  Ref<Object> evolveTutorial;
  Ref<Object> evoPanel, evoFx;  // the moment itself, and what shows when it has happened
  Ref<Label> evoDamage, evoHp, evoStars;
  Ref<Image> flash;

  static bool canEvolve(const Tank& tank);  // with what the player has now

  void Initialized(Tank& tank);
  void refresh() override;
  void onCreate() override;
  void onDisable() override;

 private:
  void OnClickEvolve();
  void OnClickEvoComplete();
  Routine Evolution(int evolveLevel);
  void showEvolved();

  Tank* tank = nullptr;
  int damageBefore = 0, hpBefore = 0;
  Running evolving;
  double since = 0;
};
