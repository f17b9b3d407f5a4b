// A match of the lane battle: two castles, a lane, a hundred seconds. Both sides' mana, cards and tanks live here and go on in physics
// steps, with or without a screen; a screen only asks for a card, and shows what is. A record plays the same steps again.
#pragma once
#include "battle/level/level_data.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "engine/core/event.h"
#include "engine/core/random.h"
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
  float manaMax = 25, initMana = 2, speedIncreaseMana = 1;  // mana a second
  float maxTimeInGame = 100, initTimeCDTank = 3;            // seconds; the second: until the first card can be played
  float spawnBehind = 3;                                    // the castle
  std::vector<Ref<Castle>> castles;

  float timeInGame = 100;  // left
  uint32_t countFrame = 0;
  bool isPlayIntro = true;  // nothing moves or counts until the screen sets it to false. Without a screen there is no intro

  void playCard(int side, RewardType tank);  // asks: the match plays it in a step of its own, if it may
  bool canPlay(int side, const Card& card) const { return card.canSpawn && sides[side].curMana >= float(card.manaSpawn); }
  bool isReplay() const { return replay.has_value(); }
  void leave();  // the player gives up

  Event<int, Ref<PlayerController>> onSpawn;  // a side sent a tank
  Event<int> onTimeRemain;                    // 30, 20, 10 seconds
  Event<> onTimeOut;                          // the castles' health decides now
  Event<bool> onEnded;                        // did side 0 win? Its castle, or the other one, has just fallen, or the time was up

  inline static std::optional<DataUserInfor> player;    // in place of the one who plays
  inline static bool computerPlays[2] = {false, true};  // others lead both or none for the robot, to weigh decks

  void InitLevel() override;
  void onStep(float) override;
  void onFrame(float) override {}

 private:
  struct Asked {
    int side;
    RewardType tank;
  };
  void begin();
  void rest(float time);
  void computer(int side);
  void SpawnTank(int side, RewardType tank);
  void judge();
  void end(bool isWin, bool isExit);

  std::optional<RecordDataMatchCM> replay;
  size_t nextAction = 0;
  RecordDataMatchCM record;
  std::vector<Asked> asked;
  int wanted[2] = {-1, -1};  // the computer's next card
  Random choices;            // of the computer, apart from those of the fight
  bool running = false, over = false;
  int stepsAfter = 0;  // since the clock ran out, or a replay was over
};

// Its level brings no waves.
class SpawnCharacterModeCommander : public SpawnEnemyCtl {
 public:
  void Initialized(const Level&, int) override {}
  void onFrame(float) override {}
};
