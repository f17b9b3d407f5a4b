/*
 * Keeps the player's identity, level counters and resource totals as saved values under keys built
 * from names. A resource change comes in through AddRes, which either applies it at once or queues
 * it until the game clock reaches its due tick. watchPending works through the queue frame by
 * frame and finishPending empties it early. All three ways end in change(), which reports the
 * amount, clamps the new total and stores it.
 */
#include "sdk/game_res.h"

#include "base/cloud_save.h"
#include "base/lower_case.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/type.h"
#include "sdk/reports.h"
#include "sdk/sdk_util.h"

ENUM(Level_type, Common, Normal, Survival, BossFight, BossGuild, BossMoD)
ENUM(RES_type, GOLD, CRYSTAL, HEART, SPINTICKET, SPINTICKET_SLOTMACHINE, EVOLUTION_CARD_TANK, EVOLUTION_CARD_TANK_1, EVOLUTION_CARD_TANK_2,
     EVOLUTION_CARD_TANK_3, EVOLUTION_CARD_TANK_4, EVOLUTION_CARD_TANK_5, EVOLUTION_CARD_TANK_6, EVOLUTION_CARD_TANK_7,
     EVOLUTION_CARD_TANK_8, EVOLUTION_CARD_TANK_9, EVOLUTION_CARD_TANK_10)

// --- who plays ---------------------------------------------------------------------------------------------------------------------------
static const Saved<std::string> playerId{"PlayerId", ""}, playerName{"PlayerName", ""};

std::string GameRes::PlayerId() {
  if (playerId.get().empty()) playerId = newGuid();
  return playerId;
}
void GameRes::SetPlayerId(const std::string& id) { playerId = id; }
std::string GameRes::PlayerName() {
  if (playerName.get().empty()) {
    char name[32];
    // Pads to six digits, so a draw of 4321 gives "Player#004321". The name is stored at once, and
    // later calls return the same one.
    std::snprintf(name, sizeof name, "Player#%06d", playRandom().range(1000, 1'000'000));
    playerName = name;
  }
  return playerName;
}
void GameRes::SetPlayerName(const std::string& name) { playerName = name; }

// --- levels ------------------------------------------------------------------------------------------------------------------------------
// The campaign's level goes with the player in a way of its own, as most of his resources do.
static const CloudKeys levelRecord{"game_res_lv_cm",
                                   "game_res_lv_survival",
                                   "game_res_lv_bossfight",
                                   "game_res_lv_bossguild",
                                   "game_res_lv_bossmod",
                                   "game_res_spinticket_slotmachine",
                                   "game_res_event_collection_*"};
// Common has a short key of its own; the other types use their lower-case names, so Survival
// counts under "game_res_lv_survival". A counter that was never written reads as 1.
static Saved<int> counter(Level_type type) {
  return {type == Level_type::Common ? "game_res_lv_cm" : "game_res_lv_" + lowerCase(nameOf(type)), 1};
}
int GameRes::GetLevel(Level_type type) { return std::min<int>(counter(type), 1'000'000); }  // formulas count on with it
void GameRes::SetLevel(Level_type type, int level) { counter(type) = level; }
void GameRes::IncreaseLevel(Level_type type) {
  counter(Level_type::Common) += 1;
  if (type != Level_type::Common) counter(type) += 1;
}
// Can only raise the Normal level, so calling it again after that counter has moved ahead changes
// nothing.
void GameRes::transLevelOld2New() {
  int old = saved::read("game_res_level", 1);
  if (old > GetLevel(Level_type::Normal)) SetLevel(Level_type::Normal, old);
}
void GameRes::startLevel() {
  timeStartGame = SdkUtil::CurrentTimeMilis();
  timeEndGame = 0;
}
// An end without a start leaves 0, so no length can be worked out from a missing start time.
void GameRes::endLevel() { timeEndGame = timeStartGame < 1 ? 0 : SdkUtil::CurrentTimeMilis(); }

// --- resources ---------------------------------------------------------------------------------------------------------------------------
std::string GameRes::nameOfRes(RewardType type) { return lowerCase(nameOf(type)); }
std::string GameRes::nameOfRes(RES_type type) { return lowerCase(nameOf(type)); }

// Marks a total that was never stored. getRes must tell it from a stored 0, because only a missing
// total takes the initial amount.
static constexpr int kAbsent = -100000234;
static Saved<int> total(const std::string& name) { return {"game_res_" + name, kAbsent}; }

int GameRes::getRes(const std::string& name, int initial) {
  int value = total(name);
  if (value != kAbsent) return std::max(0, value);  // a damaged save
  if (initial != 0) total(name) = initial;
  return initial;
}
// Spending is a negative value: with a total of 30, -30 passes and -31 doesn't. The sum is made in
// 64 bits so that it can't overflow.
bool GameRes::isAddRes(const std::string& name, int value) { return int64_t(getRes(name)) + value >= 0; }

static void report(const std::string& name, int value, int64_t before, const std::string& where) {
  bool spent = value <= 0;
  attribution().LogEvent(spent ? AdjustEvent::ResSpend : AdjustEvent::ResGet, {{name, std::to_string(value)}, {"des", where}});
  eventLog().logResource({GameRes::LevelCommon(), spent ? "sink" : "source", name, 1, name, value, before, before + value, where});
}

// Spending 80 of 50 gives after = -30: the callback hears 50 and -30, the stored total becomes 0
// and the answer is false. At the other end the total stops at INT32_MAX.
static bool change(const std::string& name, int value, const std::string& where, bool isLog, const GameRes::Changed& changed) {
  int64_t before = GameRes::getRes(name), after = before + value;
  int kept = int(std::clamp<int64_t>(after, 0, INT32_MAX));
  if (changed) changed(int(before), int(std::clamp<int64_t>(after, INT32_MIN, INT32_MAX)));
  if (isLog) report(name, value, before, where);
  total(name) = kept;
  return after >= 0;
}

namespace {
struct Pending {
  int64_t due;
  std::function<void()> change;
};
std::vector<Pending> pending;

// Looks again each frame: a frozen game holds the changes back.
void watchPending() {
  // The due changes are taken out of the queue before the first one runs, because a callback may
  // call AddRes and so grow the vector that is being walked.
  std::vector<Pending> due;
  for (size_t i = 0; i < pending.size();)
    if (pending[i].due <= clocks().ticks) {
      due.push_back(std::move(pending[i]));
      pending.erase(pending.begin() + i);
    } else {
      ++i;
    }
  for (Pending& each : due) each.change();
  if (!pending.empty()) runOnMain(watchPending, 0.001);
}
}  // namespace

bool GameRes::AddRes(const std::string& name, int value, const std::string& where, bool isLog, float delay, Changed changed) {
  if (delay <= 0) return change(name, value, where, isLog, {});
  if (pending.empty()) runOnMain(watchPending, 0.001);
  pending.push_back({clocks().ticks + toTicks(delay), [=] { change(name, value, where, isLog, changed); }});
  return true;
}
void GameRes::finishPending() {
  // The queue is swapped for an empty one first, so a change queued by a callback lands in the new
  // list and waits its turn there.
  for (Pending& each : std::exchange(pending, {})) each.change();
}
