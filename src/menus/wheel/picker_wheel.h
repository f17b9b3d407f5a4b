// A wheel of prizes. The pieces lie clockwise, the first at the top; the likelier ones have the higher chance.
#pragma once
#include "data/gift_data.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"

struct WheelPiece {
  RewardType rewardType = RewardType::GOLD;
  int amount = 0;    // of gold, on the first level
  float chance = 1;  // beside the others'

  GiftData prize() const;
};

class PickerWheel : public Component {
 public:
  std::vector<WheelPiece> pieces;
  std::vector<Ref<Object>> places;  // one for each piece, with an Icon and an Amount
  Ref<Object> disc, pointer;        // the disc turns, and holds the places
  float duration = 5;

  Event<> OnSpinStart;
  Event<int> OnSpinEnd;  // with the piece at the top

  bool isSpinning() const { return spinning; }
  int landingPiece() const { return landing; }  // where it will stop, or did
  void Spin(int piece = -1);                    // -1: chance decides
  void hurry();
  void Redraw(int piece);

  void onCreate() override;
  void onDisable() override;

 private:
  int choose(int wanted) const;
  void turnOn(float seconds);
  void click(float angle);

  bool spinning = false;
  int landing = 0, clicks = 0;
  float angle = 0, goal = 0;
  Tween turning;
};
