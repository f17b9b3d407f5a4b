// A match of the lane battle: two castles, a lane, a hundred seconds. Both sides' mana, cards and tanks live here and go on in physics
// steps, with or without a screen; a screen only asks for a card, and shows what is. A record plays the same steps again.
#pragma once
#include "battle/level/level_data.h"
#include "lane/match_record.h"

class Castle;

class LevelDataModeCommander : public LevelData {
 public:
  struct Card {
    DataTankInfor tank;
    int manaSpawn = 0;
    float timeCD = 0, curTime = 0;  // seconds that it rests after each play, and that are left
    bool canSpawn = false;          // rested
  };
  struct Side {  // 0 on the left: the attacker; in a replay the record's first player
    DataUserInfor user;
    float curMana = 0;
    std::vector<Card> cards;
    std::vector<Ref<PlayerController>> tanks;  // that it has sent, wrecks too
    Ref<Castle> castle;
  };
  Side sides[2];

  // From the level's template.
  float manaMax = 50, initMana = 2, speedIncreaseMana = 1;  // mana a second
  float maxTimeInGame = 100, initTimeCDTank = 3;            // seconds; the second: until the first card can be played
  std::vector<Ref<Castle>> castles;

  float timeInGame = 100;  // left
  uint32_t countFrame = 0;
  bool isPlayIntro = true;  // nothing moves or counts until the screen sets it to false. Without a screen there is no intro

  void playCard(int side, RewardType tank);  // asks: the match plays it in a step of its own, if there is the mana for it
  bool isReplay() const;

  Event<int> onTimeRemain;  // 30, 20, 10 seconds
  Event<> onTimeOut;        // the castles' health decides now
  Event<bool> onEnded;      // did side 0 win? After that the mode's end follows
};
