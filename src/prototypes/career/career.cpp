// A whole career, to measure the balance: "career 40" fights, collects, spends and builds as a sensible player does, until he has won that
// campaign level or is stuck, and writes a line for each battle. docs/balance.md tells how to read and run it. More words change him:
//   blind    never aims
//   miser    only fights
//   idler    one battle a day
//   trials   before each fourth level fights whatever else is open to him, too, keeps nothing of it, and writes how that went
#include "battle/hud/win_ui.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/modes/boss_fights.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/ui/button.h"
#include "garage/tank_evolution.h"
#include "garage/upgrade_ui.h"
#include "home/main_ui.h"
#include "island/mg_pvp.h"
#include "ui/badges.h"
#include "ui/ui_manager.h"

namespace {
constexpr int kStuck = 12;  // tries of a level

struct Purse {
  int gold = DataManager::GetGold(), gems = DataManager::GetGem();
};

class Career : public Component {
 public:
  int last = 40, battlesADay = 12;
  bool blind = false, miser = false, trials = false;
  inline static bool over = false;

  void onStart() override {
    onRaidOver.listen(*this, [this](bool isWin) {
      const PlayerController* player = GameManager::Instance()->Player.get();
      battle.won = isWin;
      battle.ended = gameTime();
      battle.health = player ? int(100ll * std::max(0, player->currentHealth) / player->maxHealth) : 0;
    });
    run(live());
  }

 private:
  static UIManager& screens() { return *UIManager::Instance(); }
  static GameManager& game() { return *GameManager::Instance(); }
  static int level() { return GameRes::GetLevel(Level_type::Normal); }
  static bool atHome() { return game().gameState == GameState::MENU && screens().InFront(UIName::MAIN); }

  Routine live();
  Routine goHome();
  Routine collect();
  Routine spend();
  bool saves() const;
  Routine fight();
  Routine fightToTheEnd();
  Routine tryAll();
  Routine tryOne(std::string name, std::function<void()> start);
  void report(Purse spent, Purse won);

  struct Battle {
    int level = 0, health = 0;
    bool won = false;
    double began = 0, ended = 0;
  } battle;
  int tries = 0, battles = 0;
};
COMPONENT(Career, Component)

Routine Career::live() {
  co_await run(goHome());
  while (level() <= last && tries < kStuck) {
    if (battles && battles % battlesADay == 0) Robot::act("clock +1d");
    if (!miser || level() == unlockLevel(UnlockFeature::Wheel)) co_await run(collect());  // there the wheel's lesson waits
    Purse before;
    if (!miser) co_await run(spend());
    if (trials && tries == 0 && level() % 4 == 0) co_await run(tryAll());
    Purse after;
    ++battles, ++tries;
    co_await run(fight());
    co_await run(goHome());
    report({before.gold - after.gold, before.gems - after.gems}, {Purse().gold - after.gold, Purse().gems - after.gems});
    if (battle.won) tries = 0;
  }
  logInfo("career: over at level " + std::to_string(level()) + " after " + std::to_string(battles) + " battles and " +
          std::to_string(std::lround(gameTime() / 60)) + " minutes");
  over = true;
}

// By whatever leads there, building on the way what the raid brought.
Routine Career::goHome() {
  while (!atHome()) {
    auto* win = screens().GetUIActive<UIWin>(UIName::WIN);
    if (win && win->btnBuild->object->active())
      win->btnBuild->press();
    else
      screens().Back();
    co_await realSeconds(0.7f);
  }
}

// --- what lies open ----------------------------------------------------------------------------------------------------------------------
bool pays(const Button& button) {
  if (!button.interactable || !button.object->activeInTree()) return false;
  auto lit = [&](const char* mark) {
    Object* child = button.object->findChild(mark);
    return child && child->active();
  };
  return button.object->name == "Claim" || button.object->name == "Free" || lit("Glow") || lit("Today");
}
Button* payingButton(const UIBase& screen) {
  for (Button* button : screen.object->all<Button>())
    if (pays(*button)) return button;
  return nullptr;
}

Routine Career::collect() {
  if (auto* home = screens().GetUIActive<MainUI>(UIName::MAIN); home && home->tutorialSpin->active())
    home->tutorialSpin->getInChildren<Button>()->press();
  for (UIName name : {UIName::DAILY_GIFT, UIName::LUCKY_SPIN, UIName::DAILY_QUEST, UIName::ROOKIE_QUEST, UIName::MILITARYRANK}) {
    bool shown = name != UIName::LUCKY_SPIN || screens().GetUIActive<MainUI>(UIName::MAIN)->btnSpin->object->active();
    if (!shown || !hasBadge(name)) continue;
    screens().ShowUI(name, kKeepTopBar, 1);
    for (int i = 0; i < 40; ++i) {
      co_await realSeconds(0.3f);
      UIBase* screen = screens().GetUIActive(name);
      if (!screen) break;
      if (Button* button = payingButton(*screen))
        button->press();
      else if (screens().InFront(name))
        break;
      else
        screens().Back();
    }
    co_await run(goHome());
  }
}

// --- the garage --------------------------------------------------------------------------------------------------------------------------
// How strong a tank gets with all that the player has.
double strengthWith(const Tank& tank, Purse purse) {
  int level = tank.level(), top = formulas::GetMaxLevelUpgrade(tank.rality), evolve = tank.evolveLevel();
  if (!tank.isUnlock()) (tank.unlockType == UnlockType::GEM ? purse.gems : purse.gold) -= tank.price;
  if (purse.gold < 0 || purse.gems < 0) return 0;
  for (; level < top; ++level) {
    bool gems = level % 5 == 4;
    int& left = gems ? purse.gems : purse.gold;
    left -= gems ? formulas::GetTankUpgradeGem(level + 1, tank.rality) : formulas::GetTankUpgradeGold(level, tank.rality);
    if (left < 0) break;
  }
  return double(tank.GetDamageTank(level, evolve)) *
         (tank.stats.CalculatorHp(level + tank.levelStart, tank.rality) + tank.stats.tankHp * (evolve - 1));
}
bool forSale(const Tank& tank) { return !tank.isUnlock() && (tank.unlockType == UnlockType::COIN || tank.unlockType == UnlockType::GEM); }

// Who wins can save for a better tank, if a few more wins will do; who barely wins or has lost, only when it is near, and not for long.
bool Career::saves() const {
  constexpr int kHealthy = 40;
  if (tries > 1) return false;
  int wins = battle.health >= kHealthy ? 7 : 3;
  auto& tanks = PlayerTank::all();
  return std::any_of(tanks.begin(), tanks.end(), [wins](const Tank& tank) {
    int soon = DataManager::GetGold() + wins * formulas::GetGoldPassLevel(level(), ELevelDiff::NORMAL);
    return forSale(tank) && tank.unlockType == UnlockType::COIN && tank.price <= soon &&
           strengthWith(tank, {tank.price, 0}) > strengthWith(PlayerTank::GetCurrentTank(), {0, 0});
  });
}
Routine Career::spend() {
  const auto& tanks = PlayerTank::all();
  int best = 0;
  double most = 0;
  for (int i = 0; i < int(tanks.size()); ++i)
    if (tanks[i].isUnlock() || forSale(tanks[i]))
      if (double strength = strengthWith(tanks[i], {}); strength > most) most = strength, best = i;
  auto* garage = screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
  co_await realSeconds(0.3f);
  garage->OnSetSelectTank(best);
  if (forSale(tanks[best])) garage->unlock->press();
  if (garage->select->object->active()) garage->select->press();
  if (TankEvolution::canEvolve(tanks[best])) {
    garage->elvoveBtn->press();
    garage->evolution->evolveBtn->press();
    co_await until([garage] { return garage->evolution->evolveCompleteBtn->object->activeInTree(); });
    co_await realSeconds(1);
    garage->evolution->evolveCompleteBtn->press();
  }
  while (!saves() && UpgradeUI::CheckCurrentTankCanUpgrade()) {
    garage->upgrade->press();
    co_await realSeconds(0.1f);
  }
  co_await run(goHome());
}

// --- a battle ----------------------------------------------------------------------------------------------------------------------------
Routine Career::fight() {
  battle = {};
  battle.level = level();
  screens().GetUIActive<MainUI>(UIName::MAIN)->btnPlay->press();
  co_await run(fightToTheEnd());
}
Routine Career::fightToTheEnd() {
  co_await until([] { return GameManager::Instance()->gameState == GameState::PLAYING; });
  battle.began = gameTime();
  Robot::act(blind ? "fight blind" : "fight");
  co_await until([] {
    GameManager& game = *GameManager::Instance();
    return game.gameState == GameState::GAMEOVER || game.gameState == GameState::MENU || (game.Player && game.Player->isDeath);
  });
}

// --- the other ways to fight -------------------------------------------------------------------------------------------------------------
Routine Career::tryAll() {
  auto fight = [this](const std::string& name, GameMode mode, int number) {
    return run(tryOne(name, [=] { game().PlayMode(mode, number, false); }));
  };
  if (hasOpened(UnlockFeature::BossMode))
    for (int boss : DataManager::listBossActive()) co_await fight("boss " + std::to_string(boss), GameMode::BOSSFIGHT, boss);
  if (hasOpened(UnlockFeature::Survival)) co_await fight("survival", GameMode::SURVIVAL, 1);
  co_await fight("guild", GameMode::BOSSGUILD, 1);
  int stages = hasOpened(UnlockFeature::MazeOfDeath) ? int(mazeStages().size()) : 0;
  for (int stage = 0, defeats = 0; stage < stages && defeats < 2;) {  // each has two tries, where others begin anew
    DataManager::SetIdxBossMoD(stage, false);
    co_await fight("maze " + std::to_string(stage + 1), GameMode::MazeOfDeath, mazeStages()[size_t(stage)].bossId + 1);
    battle.won ? void((++stage, defeats = 0)) : void(++defeats);
  }
  DataManager::SetIdxBossMoD(0, false);

  MGPvP::Instance()->SaveDataUser();
  MGPvP::Instance()->RequestAttackHistory();
  co_await realSeconds(1);
  std::vector<DataUser> attackers = MGPvP::LoadCacheAttackHistory();
  if (!attackers.empty()) co_await run(tryOne("revenge", [&] { MGPvP::Instance()->Play(&attackers.back()); }));
}
Routine Career::tryOne(std::string name, std::function<void()> start) {
  Purse before;
  int from = level();
  battle = {};
  screens().HideAll();
  start();
  co_await run(fightToTheEnd());
  const PlayerController* player = game().Player.get();
  battle.won = player && !player->isDeath;
  battle.health = player ? int(100ll * std::max(0, player->currentHealth) / player->maxHealth) : 0;
  long lasted = std::lround(gameTime() - battle.began);
  const LevelManager& levels = *LevelManager::Instance();
  int waves = levels.GetWaveCount();
  co_await run(goHome());
  Purse after;
  char line[200];
  std::snprintf(line, sizeof line,
                "trial: level %2d %-8s %s in %3ld s with %3d %% health; %2d waves, %2d chests, %7d damage, got %5d gold %3d gems", from,
                name.c_str(), battle.won ? "lived" : "died ", lasted, battle.health, waves, levels.chestAmount, levels.damageBossMode,
                after.gold - before.gold, after.gems - before.gems);
  logInfo(line);
  DataManager::AddCoin(before.gold - after.gold, 0, "robot", true);
  DataManager::AddGem(before.gems - after.gems, 0, "robot", true);
}

void Career::report(Purse spent, Purse won) {
  const Tank& tank = PlayerTank::GetCurrentTank();
  char line[200];
  std::snprintf(line, sizeof line,
                "career: level %2d try %d %s in %3ld s with %3d %% health; %-7s %2d *%d; spent %5d gold %3d gems, got %5d gold %3d gems",
                battle.level, tries, battle.won ? "won " : "lost", std::lround(battle.ended - battle.began), battle.health,
                tank.keyData.c_str(), int(tank.level()), int(tank.evolveLevel()), spent.gold, spent.gems, won.gold, won.gems);
  logInfo(line);
}
}  // namespace

static const bool careerWords = [] {
  Robot::teach("career", [](const Robot::Words& words) {
    Career& career = instantiate(Object("Career")).add<Career>();
    for (size_t i = 1; i < words.size(); ++i)
      if (words[i] == "blind")
        career.blind = true;
      else if (words[i] == "miser")
        career.miser = true;
      else if (words[i] == "trials")
        career.trials = true;
      else if (words[i] == "idler")
        career.battlesADay = 1;
      else
        career.last = std::stoi(words[i]);
    Career::over = false;
  });
  Robot::teachQuestion("career", [](const Robot::Words&) { return Career::over; });  // "until career over 99999"
  return true;
}();
