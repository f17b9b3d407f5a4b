/*
 * Plays the game through its own screens and buttons and logs how each battle went. The work is a
 * chain of routines, each awaited before the next: live() collects, spends, researches and fights,
 * and earn() wraps the steps that bring gold and leads back to the main screen, where the next
 * step looks for its buttons. The result of a battle comes from the onRaidOver listener, which
 * fills the `battle` member that report() prints. The robot's words at the end create a Career and
 * set its fields, which must happen before onStart chooses between live() and month().
 */
#include "prototypes/career/career.h"

#include "battle/hud/win_ui.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/ui/button.h"
#include "home/main_ui.h"

COMPONENT(Career, Component)

static constexpr int kStuck = 12;  // tries of a level

// `::battle` is the game's own battle, `battle` alone the member with the notes on it. A window on
// top of the main screen counts as not being home.
bool Career::atHome() { return ::battle.gameState() == GameState::MENU && screens().InFront(UIName::MAIN); }

void Career::onStart() {
  onRaidOver.listen(*this, [this](bool isWin) {
    const PlayerController* player = ::battle.Player.get();
    battle.won = isWin;
    battle.ended = gameTime();
    // Whole percent, rounded down: 250 of 400 gives 62. Health below zero counts as 0, and so does
    // a missing player.
    battle.health = player ? int(100ll * std::max(0, player->currentHealth) / player->maxHealth) : 0;
  });
  run(days ? month() : live());
}

Routine Career::live() {
  co_await run(goHome());
  // `tries` starts again with each win, so twelve defeats in a row on one level end the career.
  while (level() <= last && tries < kStuck) {
    // With 12 battles a day the clock moves on before the 13th, the 25th and so on, but not before
    // the first.
    if (battles && battles % battlesADay == 0) Robot::act("clock +1d");
    if (!miser || level() == unlockLevel(UnlockFeature::Wheel))  // there the wheel's lesson waits
      co_await run(earn(today.gifts, [this] { return run(collect()); }));
    // A Purse reads gold and gems when it is made, so its place matters: the gifts come before
    // this one and don't count as spent.
    Purse before;
    if (buys()) co_await run(spend());
    // While he saves for a tank, research waits, though spend() above still runs.
    if (buys() && !saves()) co_await run(research());
    if (trials && tries == 0 && level() % 4 == 0) co_await run(tryAll());
    Purse after;
    // Counted before the fight, so the first battle on a level is reported as try 1, and
    // takeAnother() comes in from the second.
    ++battles, ++tries;
    co_await run(earn(today.campaign, [this] { return run(fight()); }));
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
    // The pause lets a screen open or close before the next look. There is no limit to the rounds,
    // so each screen must be one that Build or Back can leave.
    co_await realSeconds(0.7f);
  }
}

// `how` is a function so that the step starts after the gold has been read. `sum` must outlive the
// routine; the callers here pass members of `today`.
Routine Career::earn(int& sum, std::function<Running()> how) {
  int before = DataManager::GetGold();
  Running doing = how();
  co_await doing;
  co_await run(goHome());
  int won = DataManager::GetGold() - before;
  sum += won;
  // The sum keeps the full gain: of 301 gold won, 150 are taken away and 301 are noted.
  if (saver && won > 0) DataManager::AddCoin(-won / 2, 0, "robot", false);  // what he never spends needn't lie there
}

// --- a battle ----------------------------------------------------------------------------------------------------------------------------
Routine Career::fight() {
  battle = {};
  // Noted before the battle, because a win moves level() on.
  battle.level = level();
  screens().GetUIActive<MainUI>(UIName::MAIN)->btnPlay->press();
  if (tries > 1 && !stubborn) co_await run(takeAnother());
  co_await run(fightToTheEnd());
}
// Who beat him once may do so again.
Routine Career::takeAnother() {
  auto offered = []() -> Button* {
    UIBase* search = screens().GetUIActive(UIName::SearchUser);
    Object* button = search ? search->object->child("Enemy/Card/Another") : nullptr;
    return button && button->active() ? button->get<Button>() : nullptr;
  };
  // Waits for whichever comes first, since a battle may start without offering another opponent.
  co_await until([offered] { return ::battle.gameState() == GameState::PLAYING || offered(); });
  if (Button* button = offered()) button->press();
}
Routine Career::fightToTheEnd() {
  co_await until([] { return ::battle.gameState() == GameState::PLAYING; });
  battle.began = gameTime();
  battle.difficulty = LevelManager::Instance()->currentLeveDiff.dataType;
  Robot::act(blind ? "fight blind" : "fight");
  // The player's death ends the wait too, even if the game state hasn't changed yet.
  co_await until([] {
    return ::battle.gameState() == GameState::GAMEOVER || ::battle.gameState() == GameState::MENU ||
           (::battle.Player && ::battle.Player->isDeath);
  });
}

void Career::report(Purse spent, Purse won) {
  const Tank& tank = PlayerTank::GetCurrentTank();
  char line[200];
  std::snprintf(line, sizeof line,
                "career: level %2d try %d %s in %3ld s with %3d %% health; %-7s %2d *%d; spent %5d gold %3d gems, got %5d gold %3d gems; "
                "damage %d, has %d gems, %s",
                battle.level, tries, battle.won ? "won " : "lost", std::lround(battle.ended - battle.began), battle.health,
                tank.keyData.c_str(), int(tank.level()), int(tank.evolveLevel()), spent.gold, spent.gems, won.gold, won.gems,
                tank.GetDamage(), DataManager::GetGem(), nameOf(battle.difficulty).c_str());
  logInfo(line);
}

// A word that is neither "idler" nor in the table is read as the last level, so "career 25 miser"
// sets both. std::stoi throws on a word without a number.
void Career::change(const std::string& word) {
  std::pair<const char*, bool*> words[] = {{"blind", &blind},     {"stubborn", &stubborn}, {"miser", &miser}, {"saver", &saver},
                                           {"content", &content}, {"trials", &trials},     {"packs", &packs}};
  if (word == "idler") return void(battlesADay = 1);
  for (auto [name, value] : words)
    if (word == name) return void(*value = true);
  last = std::stoi(word);
}

// The constant is there for its initialiser, which teaches the robot these words as the program
// starts.
static const bool careerWords = [] {
  Robot::teach("career", [](const Robot::Words& words) {
    Career& career = instantiate(Object("Career")).add<Career>();
    for (size_t i = 1; i < words.size(); ++i) career.change(words[i]);
    // `over` is shared by all careers, so it is reset here, or "until career over" would see the
    // end of the one before.
    Career::over = false;
  });
  Robot::teach("month", [](const Robot::Words& words) {  // "month 30 8 packs"
    Career& career = instantiate(Object("Career")).add<Career>();
    // Both numbers are required: at() throws if one is missing.
    career.days = std::stoi(words.at(1));
    career.battlesADay = std::stoi(words.at(2));
    for (size_t i = 3; i < words.size(); ++i) career.change(words[i]);
    Career::over = false;
  });
  Robot::teachQuestion("career", [](const Robot::Words&) { return Career::over; });  // "until career over 99999"
  return true;
}();
