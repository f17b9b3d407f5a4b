/*
 * Runs a lane match in fixed steps, live or from a record. InitLevel sets up both sides, begin
 * starts the clock at a moment that can be repeated, and onStep then refills mana, lets the
 * computer choose and plays at most one asked card. SpawnTank writes each live play down with its
 * step number; a replay feeds those actions back at the same steps, with the same seed. Whether a
 * castle falls, the time runs out or the player leaves, it all comes together in end, which acts
 * once.
 */
#include "lane/match.h"

#include "ads/ads_helper.h"
#include "base/cache_file.h"
#include "battle/level/battle_mode.h"
#include "battle/level/crowd.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/castle.h"
#include "data/data_manager.h"
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "lane/commander.h"
#include "lane/deck.h"
#include "sdk/game_res.h"
#include "sound/audio_manager.h"
#include "ui/ui_manager.h"

COMPONENT(LevelDataModeCommander, LevelData, manaMax, initMana, speedIncreaseMana, maxTimeInGame, initTimeCDTank, castles, spawnBehind)
COMPONENT(SpawnCharacterModeCommander, SpawnEnemyCtl)

static constexpr int kStepsInSecond = 50;

// --- before it begins --------------------------------------------------------------------------------------------------------------------
static int levelOfBoth(const DataUserInfor& one, const DataUserInfor& other) {  // of all tanks that they own
  // One average over the tanks of both: levels 10 and 20 against a single 30 give 60 / 3 = 20.
  // Without any tanks it is 1.
  int64_t sum = 0, count = 0;
  for (const DataUserInfor* user : {&one, &other})
    for (const DataTankInfor& tank : user->tanks.value_or(std::vector<DataTankInfor>())) sum += tank.levelTank, ++count;
  return count ? int(sum / count) : 1;
}
// The record keeps the levels at which they fight.
static void fightAsOne(DataUserInfor& user) {
  if (!user.tanks) return;
  fightAsOne(*user.tanks);
  // Written after the levels were changed, so that the text and the list agree.
  user.userTanks = MasterHelper::JsonSerializeObject(*user.tanks);
}
void LevelDataModeCommander::InitLevel() {
  if (!modeCommander().isPlayGame) replay = modeCommander().curRecord;
  sides[0].user = replay ? replay->Users.at(0) : player ? *player : DataUserInfor::ofPlayer();
  sides[1].user = replay ? replay->Users.at(1) : modeCommander().userAttack.value_or(DataUserInfor());
  // A record already holds the adjusted levels, so a replay takes them as they are.
  if (!replay)
    for (Side& side : sides) fightAsOne(side.user);
  // Both castles get the same health, and since it follows from the users in the record, a replay
  // starts with it too.
  int health = formulas::CalculatorHpCastle(levelOfBoth(sides[0].user, sides[1].user), Rality::SSS);
  for (int i : {0, 1}) {
    Side& side = sides[i];
    side.curMana = initMana;
    // Tanks outside the deck, and types that GetTank doesn't know, get no card. Every card starts
    // unrested, with the opening wait in place of its own.
    for (const DataTankInfor& tank : side.user.tanks.value_or(std::vector<DataTankInfor>()))
      if (const Tank* known = tank.usedModeCommander ? PlayerTank::GetTank(tank.tankType) : nullptr)
        side.cards.push_back({tank, known->statsCM.manaSpawn, known->statsCM.timeSpawnTank, initTimeCDTank});
    side.castle = castles.at(size_t(i));
    side.castle->Init(i, health);
    side.castle->holds = isReplay();
    // The fall of castle 1 is a win for side 0, and the other way round.
    side.castle->onFallen.listen(*this, [this, i] { end(i == 1, false); });
  }
  timeInGame = maxTimeInGame;
  record.Users = {sides[0].user, sides[1].user};
  record.randSeed = int(seed);
}
static uint64_t seedOfMatch() {
  // The record keeps the seed as an int, so a large one may be stored as negative; the cast brings
  // it back: 4294967295 is kept as -1 and returns as 4294967295.
  return modeCommander().isPlayGame ? uint32_t(playRandom().next()) : uint32_t(modeCommander().curRecord.randSeed);
}

// A frame and a step meet every tenth of a second: matches that begin there go on alike.
void LevelDataModeCommander::begin() {
  constexpr int kMeet = 30;  // ticks
  // Until this lets the match start, onStep returns without counting, so step 1 is the same moment
  // in a replay.
  if (isPlayIntro || clocks().ticks % kMeet != 0) return;
  running = true;
  record.timeStartGame = clocks().utc;
  // Seeded anew here, so that whatever was drawn during loading or the intro has no effect on the
  // fight.
  playRandom() = Random(seed);
  // The computer doesn't choose while recorded actions are played. Drawing from the fight's own
  // numbers would shift them in the live match and not in the replay.
  choices = Random(seed + 1);
}

// --- each step ---------------------------------------------------------------------------------------------------------------------------
void LevelDataModeCommander::onStep(float time) {
  if (battle.gameState() != GameState::PLAYING || over) return;
  if (!running) begin();
  if (!running) return;
  for (const Side& side : sides) keepApart(side.tanks);
  if (timeInGame <= 0) return judge();
  ++countFrame;
  // Worked out from the step count instead of summed up, so rounding errors don't pile up: step 50
  // leaves 99 of 100 seconds.
  timeInGame = maxTimeInGame - float(countFrame) / kStepsInSecond;
  // The comparison serves as an index: if side 0 won, it picks castle 1, the loser's. That one is
  // released at the recorded last step, while the winner's keeps what InitLevel set.
  if (replay) sides[replay->idxUserWin == 0].castle->holds = countFrame < replay->endFrame;  // tanks may have changed since
  for (int left : {30, 20, 10})
    if (countFrame == uint32_t((maxTimeInGame - float(left)) * kStepsInSecond)) onTimeRemain(left);
  if (timeInGame <= 0) {
    onTimeOut();
    return;
  }
  bool leftAlone = replay && replay->isExitMap && countFrame > replay->endFrame;  // then the defender goes on until the castle falls
  if (replay && !leftAlone) {
    const std::vector<ActionUserInGame>& actions = replay->actions;
    // One action a step is enough, because the live match plays no more than one either.
    if (nextAction < actions.size() && actions[nextAction].idxFrame <= countFrame) {
      const ActionUserInGame& action = actions[nextAction++];
      SpawnTank(action.idxUser, action.tanktype);
    }
    // The castle has 25 steps to fall by itself; after that the recorded result is applied.
    if (countFrame > int64_t(replay->endFrame) + kStepsInSecond / 2) end(replay->idxUserWin == 0, false);
    return;
  }
  rest(time);
  for (int side : {1, 0})
    if (computerPlays[side]) computer(side);
  if (asked.empty()) return;
  Asked next = asked.front();
  asked.erase(asked.begin());
  auto card = std::ranges::find_if(sides[next.side].cards, [&](const Card& each) { return each.tank.tankType == next.tank; });
  // Checked again, since an earlier request may have used up the mana. One that can't be met now
  // is dropped, not kept for later.
  if (card == sides[next.side].cards.end() || !canPlay(next.side, *card)) return;
  card->canSpawn = false;
  card->curTime = card->timeCD;
  sides[next.side].curMana -= float(card->manaSpawn);
  SpawnTank(next.side, next.tank);
}
void LevelDataModeCommander::rest(float time) {
  for (Side& side : sides) {
    // At 1 mana a second, a step of 0.02 seconds adds 0.02; what goes beyond manaMax is lost.
    side.curMana = std::min(manaMax, side.curMana + speedIncreaseMana * time);
    for (Card& card : side.cards)
      if (!card.canSpawn && (card.curTime -= time) <= 0) card.canSpawn = true, card.curTime = 0;
  }
}
// It draws a card, and waits until it can be played.
void LevelDataModeCommander::computer(int side) {
  std::vector<Card>& cards = sides[side].cards;
  if (cards.empty()) return;
  // The draw is kept over the steps, at -1 when there is none, so the computer saves up for a dear
  // card instead of playing whatever is cheap.
  if (wanted[side] < 0) wanted[side] = choices.range(0, int(cards.size()));
  const Card& card = cards[size_t(wanted[side])];
  if (!canPlay(side, card)) return;
  playCard(side, card.tank.tankType);
  wanted[side] = -1;
}
void LevelDataModeCommander::playCard(int side, RewardType tank) {
  if (!running || over || timeInGame <= 0) return;
  // Tapping a card repeatedly before its turn comes costs and sends just one tank.
  bool twice = std::ranges::any_of(asked, [&](const Asked& each) { return each.side == side && each.tank == tank; });
  if (!twice) asked.push_back({side, tank});
}
void LevelDataModeCommander::SpawnTank(int index, RewardType type) {
  constexpr float kProtected = 1;  // seconds
  Side& side = sides[index];
  const std::vector<DataTankInfor>& owned = *side.user.tanks;
  auto info = std::ranges::find(owned, type, &DataTankInfor::tankType);
  const Tank* tank = PlayerTank::GetTank(type);
  if (info == owned.end() || !tank) return;
  int way = index == 0 ? 1 : -1;
  // After the checks above, so the record holds no action that sent nothing.
  if (!replay) record.actions.push_back({uint8_t(index), countFrame, type, way});
  // Behind means away from the enemy: with a distance of 3, side 0 starts 3 to the left of its
  // castle, side 1 3 to the right.
  vec2 at = side.castle->object->position() + vec2(-float(way) * spawnBehind, 1);
  auto& made = need<PlayerController>(instantiate(PlayerController::prefab(*tank, info->evolveLevel), at, 0, object));
  const char *mine = index == 0 ? "Player" : "Enemy", *others = index == 0 ? "Enemy" : "Player";
  LayerMask strikes = layerMask({others, index == 0 ? "EnemiesProjectile" : "AlliesProjectile", "Ground"});
  made.Initialized(index, *info, mine, strikes, layerMask({others}), way, true, kProtected);
  side.tanks.push_back(&made);
  onSpawn(index, &made);
}

// --- the end -----------------------------------------------------------------------------------------------------------------------------
// The fight goes on while the player reads that the time is up. Who isn't ahead has lost against the defender.
void LevelDataModeCommander::judge() {
  // 100 steps, two seconds. A castle that falls in the meantime ends the match first, and its
  // result stands.
  if (++stepsAfter < 2 * kStepsInSecond) return;
  end(replay ? replay->idxUserWin == 0 : sides[0].castle->curHp > sides[1].castle->curHp, false);
}
void LevelDataModeCommander::leave() { end(false, true); }

void LevelDataModeCommander::end(bool isWin, bool isExit) {
  // The first call decides; a second castle falling or a late leave changes nothing.
  if (std::exchange(over, true)) return;
  if (battle.gameState() == GameState::GAMEOVER) return;
  battle.end();
  audio().StopMove(true);
  record.endFrame = countFrame;
  record.idxUserWin = isWin ? 0 : 1;
  record.isExitMap = isExit;
  // Watching a replay writes neither a result nor a record.
  if (!replay) {
    constexpr float kWritten = 0.05f;  // so soon the result is: who kills the game now never finds a victory that counts as a defeat
    modeCommander().result.isWin = isWin;
    later("Keep", kWritten, [this] {
      modeCommander().AddUserCacheHasAttack(sides[1].user);
      modeCommander().EndRecord(record);
      // The request has stood at SUCCESS since the opponent was found; it is cleared once the
      // record has been handed over.
      modeCommander().ResetRequestState();
    });
  }
  onEnded(isWin);
  float shown = isExit ? 0 : 2;  // the castle breaks first
  later("End", shown, [this] {
    UIManager& screens = *UIManager::Instance();
    // A replay goes back to the lobby, without the end screen or an ad.
    if (replay) {
      GameManager::Instance()->BackMenu(false);
      screens.ShowUI(UIName::MODE_COMMANDER, 0);
      audio().PlayGameplayBg(0);
      return;
    }
    screens.ShowUI(UIName::END_COMMANDER, 0);
    if (AdsHelper* ads = AdsHelper::Instance())
      ads->showFull("endame", GameRes::GetLevel(Level_type::Normal) - 1, {}, {.isAllowShow2 = true});
  });
}

// The same seed function serves live matches and replays. The level is blank whatever number is
// asked for, as this mode brings no waves.
static const EnterMode laneMode({.mode = GameMode::COMMANDER,
                                 .logName = "commander_mode",
                                 .ownLevel = "Level/CommanderMode/Level/Level ",
                                 .emptyLevel = "Level/CommanderMode/Level_Empty",
                                 .level = [](int, ELevelDiff) { return Level(); },
                                 .seed = seedOfMatch,
                                 .maps = 2,
                                 .hud = UIName::GAMEPLAY_COMMANDER,
                                 .seesAll = true});
