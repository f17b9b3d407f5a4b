// A tank as a card of the lane battle, drawn by Prefabs/UI/TankCard wherever one is seen: in the battle, the deck, the history, a profile.
//   instantiate(Template::named("Prefabs/UI/TankCard"), row).get<TankCardUI>()->Init(tank);
#pragma once
#include "data/tanks.h"
#include "engine/core/object.h"

class CopyList;
class Image;
class Label;
class Rect;

class TankCardUI : public Component {
 public:
  Ref<Rect> face;                                                 // all that is seen of it; the card itself takes the taps
  Ref<Label> tankNameTxt, txtLevel, txtMana, tankCdTxt, txtWait;  // the last but one: seconds that it rests after each play
  Ref<Image> frameCard, tankImage, fillImage;                     // the last one veils what can't be played yet
  Ref<Object> lockOb, cooldown;
  Ref<Image> kind;     // whom it stops
  Ref<Object> answer;  // behind it, when it stops the enemy
  Ref<CopyList> holdStar;

  DataTankInfor data;

  void Init(const DataTankInfor& tank, bool isUnlock = true);
  // In the battle: the shares of its rest and of its mana that are still missing. It rises when it can be played, and jumps when it was.
  void showWait(float rest, float seconds, float mana);
  void showAgainst(LaneKind enemy);

 private:
  void shine(bool bright);

  bool ready = false;
};
