/*
 * A panel for tuning each tank, for the player (side 0) and the enemy (side 1). Sliders and ticks
 * write at once to saved values, whose keys are made of setting, tank and side, and the shown
 * power is worked out from these. The tanks themselves get the player's rates only when
 * UpdateUserInfor runs, on the apply button. Show fits both decks first and then fills blocks and
 * rows, which are used again for other tanks and sides, so old listeners are cleared before new
 * values are set.
 */
#include "prototypes/workshop/lane_tuning.h"

#include "account/user_record.h"
#include "base/cache_file.h"
#include "base/data_changed.h"
#include "base/numbers.h"
#include "data/formulas.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/slider.h"
#include "ui/ui_manager.h"

COMPONENT(Test_UIModeCommander, Component, openBtn, applyBtn, panel, sides, blocks, cfTimeCDSlider, power)

// --- what is set -------------------------------------------------------------------------------------------------------------------------
struct TuningValue {
  const char *caption, *key;
  float initial, low, high;
  // Stored as an int instead of a float; read and write both go by this.
  bool whole = false;
};
static constexpr TuningValue kValues[] = {{"Level", "test_cf_LvTankCM", 1, 1, 1, true},  // as far as the tank can get
                                          {"Evo Level", "test_cf_Ev_LvTankCM", 1, 1, 1, true},
                                          {"Rate HP", "test_cf_rate_hp_TankCM", 1, 0.1f, 1},
                                          {"Rate Damage", "test_cf_rate_damage_TankCM", 1, 0.1f, 1},
                                          {"Rate Speed", "test_cf_rate_speed_TankCM", 1, 0.1f, 1},
                                          {"Rate CD Attack", "test_cf_rate_delay_attack_TankCM", 1, 0.1f, 10},
                                          {"Time Spawn Tank", "test_cf_time_spawnTank_TankCM", 1, 0, 20}};
// Indices into kValues, so both must keep the same order.
enum { kLevel, kEvolve, kHp, kDamage, kSpeed, kDelay, kSpawn };
// That leaves him Level and Evo Level; the rates that follow are shown for side 0 only.
static constexpr int kOfEnemy = 2;  // he has only the first ones

static const Saved<float> timeCDTotal{"test_cf_time_cd_total", 20};

// The side keeps both decks apart: the same tank ends in "_0" for the player and in "_1" for the
// enemy.
static std::string keyOf(const char* key, RewardType tank, int side) { return key + nameOf(tank) + "_" + std::to_string(side); }
static float read(const TuningValue& value, RewardType tank, int side) {
  std::string key = keyOf(value.key, tank, side);
  return value.whole ? float(saved::read(key, int(value.initial))) : saved::read(key, value.initial);
}
static void write(const TuningValue& value, RewardType tank, int side, float now) {
  std::string key = keyOf(value.key, tank, side);
  value.whole ? saved::write(key, int(now)) : saved::write(key, now);
}

// Returns a handle on the saved value, not a bool: callers read it or assign to it to save. A tank
// never ticked counts as used.
static Saved<bool> used(RewardType tank, int side) { return {keyOf("test_cf_use_TankCM", tank, side), true}; }
bool Test_UIModeCommander::isUsed(RewardType tank, int side) { return used(tank, side); }
static int countUsed(int side) {
  return int(std::ranges::count_if(PlayerTank::all(), [side](const Tank& tank) { return bool(used(tank.rewardType, side)); }));
}
bool Test_UIModeCommander::CheckTickToggle(bool use, RewardType tank, int side) {
  // Setting what is already set succeeds without a look at the limits.
  if (use == isUsed(tank, side)) return true;
  // The number after the change is what has to be within the limits; if it isn't, nothing is saved
  // and the caller takes the tick back.
  int count = countUsed(side) + (use ? 1 : -1);
  if (count > ConfigStats::cfMaxChooseCardTank || count < ConfigStats::cfMinChooseCardTank) return false;
  used(tank, side) = use;
  return true;
}
// At first all are used: those that are too many leave the deck.
static void fitDeck(int side) {
  int count = 0;
  for (const Tank& tank : PlayerTank::all())
    if (used(tank.rewardType, side) && ++count > ConfigStats::cfMaxChooseCardTank) used(tank.rewardType, side) = false;
  if (count < ConfigStats::cfMinChooseCardTank) used(PlayerTank::all().at(0).rewardType, side) = true;
}

// Builds a user out of the saved settings just to have the power worked out; tanks out of use go
// in as well, marked as such.
static DataUserInfor userOf(int side) {
  DataUserInfor user;
  user.userId = std::to_string(side);
  user.name = side == 0 ? "Player" : "Enemy";
  user.country = "us";
  user.level = 100;
  std::vector<DataTankInfor> tanks;
  for (const Tank& tank : PlayerTank::all()) {
    RewardType type = tank.rewardType;
    tanks.push_back({type, int(read(kValues[kLevel], type, side)), int(read(kValues[kEvolve], type, side)), used(type, side)});
  }
  user.userTanks = MasterHelper::JsonSerializeObject(tanks);
  user.Init();
  return user;
}
void Test_UIModeCommander::UpdateUserInfor() {
  for (Tank& tank : PlayerTank::all()) {
    // Side 0: the enemy's settings don't enter statsCM.
    auto now = [&](int value) { return read(kValues[value], tank.rewardType, 0); };
    tank.statsCM = {.timeSpawnTank = now(kSpawn),
                    .rateHp = now(kHp),
                    .rateDamage = now(kDamage),
                    .rateSpeed = now(kSpeed),
                    .ratedelayAttack = now(kDelay)};
  }
  dataChanged();
}

// --- the panel ---------------------------------------------------------------------------------------------------------------------------
void Test_UIModeCommander::onStart() {
  openBtn->click.listen(*this, [this] { Show(); });
  applyBtn->click.listen(*this, [this] { UpdateUserInfor(); });
  sides->changed.listen(*this, [this](int) { Show(); });
  blocks->fill = [this](Object& block, int i) { showBlock(block, PlayerTank::all()[size_t(i)]); };
  // Set before anyone listens, so that filling the slider doesn't write the value back.
  cfTimeCDSlider->set(timeCDTotal);
  cfTimeCDSlider->changed.listen(*this, [](float now) { timeCDTotal = now; });
}
void Test_UIModeCommander::Show() {
  // Both sides, whichever is shown, so that each deck keeps to the upper limit even if its side is
  // never opened.
  for (int side : {0, 1}) fitDeck(side);
  panel->object->setParent(UIManager::Instance()->rootOb.at(1).get(), false);  // over the bars
  panel->Show();
  blocks->show(int(PlayerTank::all().size()));
  showPower();
}
void Test_UIModeCommander::showPower() { power->text = shortNumber(DataUserInfor::GetPower(userOf(sides->selected))); }

void Test_UIModeCommander::showBlock(Object& block, const Tank& tank) {
  int side = sides->selected;
  block.child("Face")->get<Image>()->picture = tank.avatar(int(read(kValues[kEvolve], tank.rewardType, side)));
  Toggle& tick = *block.child("Used")->get<Toggle>();
  // The block may still have the listener of another tank or side, which would take the set below
  // for a click and change that deck.
  tick.changed.clear();
  tick.set(isUsed(tank.rewardType, side));
  // The tank is held by reference into PlayerTank::all(), so that list must not move its elements
  // while the panel listens. The side is copied; a change of side fills the blocks anew through
  // Show.
  tick.changed.listen(*this, [&tick, &tank, side](bool on) {
    // Should taking the tick back report a change again, CheckTickToggle finds the saved value
    // already equal and returns true, so it ends there.
    if (!CheckTickToggle(on, tank.rewardType, side)) tick.set(!on);
  });
  block.child("Rows")->get<CopyList>()->show(side == 0 ? int(std::size(kValues)) : kOfEnemy,
                                             [&](Object& row, int i) { showRow(row, kValues[i], tank); });
}
// Rows are used again for other tanks: while a row is filled nobody may listen, or the last tank would get this one's value.
void Test_UIModeCommander::showRow(Object& row, const TuningValue& value, const Tank& tank) {
  int side = sides->selected;
  Slider& slider = *row.child("Slider")->get<Slider>();
  Label& number = *row.child("Number")->get<Label>();
  auto show = [&number](float now) {
    char text[16];
    // Three significant digits: 0.12345 is shown as 0.123.
    std::snprintf(text, sizeof text, "%.3g", double(now));
    number.text = text;
  };
  slider.changed.clear();
  slider.whole = value.whole;
  slider.low = value.low;
  // Rows are told apart by address, so value must be the element of kValues itself and not a copy.
  // For the first two the table's upper end is replaced by what this tank can reach.
  slider.high = &value == &kValues[kLevel]    ? float(formulas::GetMaxLevelUpgrade(tank.rality))
                : &value == &kValues[kEvolve] ? float(tank.evolveResource.size())
                                              : value.high;
  slider.value = slider.low - 1;  // so that it is drawn anew in any case
  slider.set(read(value, tank.rewardType, side));
  row.child("Caption")->get<Label>()->text = value.caption;
  show(slider.value);
  // Listening starts only after the value is set. show is copied because it is a local of this
  // call, while value and tank refer to things that outlive it.
  slider.changed.listen(*this, [this, &value, &tank, side, show](float now) {
    write(value, tank.rewardType, side, now);
    show(now);
    showPower();
  });
}

// Opens the lobby, to which home leads otherwise.
class OpensLobby : public Component {
 public:
  void onStart() override {
    later("Open", 0.5f, [] { UIManager::Instance()->ShowUI(UIName::MODE_COMMANDER, 3); });
  }
};
COMPONENT(OpensLobby, Component)
