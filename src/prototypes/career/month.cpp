// Evenings of a month: campaign battles, each other way to fight, and everything that gold can buy. A line tells of each evening.
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "events/tank_pass.h"
#include "guild/benefits.h"
#include "guild/guild_manager.h"
#include "island/mg_pvp.h"
#include "prototypes/career/career.h"
#include "rankings/rankings.h"

static int gold() { return DataManager::GetGold(); }

// Plays the days in turn and sets over at the end. The clock moves on only from the second day, so
// day 1 keeps the date it finds.
Routine Career::month() {
  co_await run(goHome());
  for (int day = 1; day <= days; ++day) {
    if (day > 1) Robot::act("clock +1d");
    co_await realSeconds(2);
    co_await run(goHome());
    co_await run(evening());
    writeDay(day);
    co_await run(writePlaces(day));
  }
  over = true;
}

Routine Career::evening() {
  // Summed before today is emptied two lines below. Spending isn't taken off: 500, 300 and 50 gold
  // make 850.
  yesterday = today.campaign + today.others + today.gifts;
  upgradedToday = false;
  today = {};
  for (int i = 0; i < battlesADay; ++i) {
    co_await run(earn(today.gifts, [this] { return run(collect()); }));
    // Purses before and after buying, and one more after the fight, let the report tell payment
    // from gain: with 1000, 400 and 650 gold it gets 600 paid and 250 earned.
    Purse before;
    co_await run(buy());
    Purse after;
    ++battles, ++today.tried, ++tries;
    co_await run(earn(today.campaign, [this] { return run(fight()); }));
    report({before.gold - after.gold, before.gems - after.gems}, {Purse().gold - after.gold, Purse().gems - after.gems});
    // tries outlives the day's reset and counts the battles since the last win. It goes back to 0
    // only after the report, which runs with this battle still counted.
    if (battle.won) ++today.won, tries = 0;
  }
  co_await run(buy());
  co_await run(earn(today.others, [this] { return run(others()); }));
  co_await run(earn(today.gifts, [this] { return run(collect()); }));  // by now the quests are done
  co_await run(buy());
}
Routine Career::buy() {
  if (!buys()) co_return;
  int before = gold();
  co_await run(spend());
  if (!saves()) {
    co_await run(research());
    co_await run(upgradeDrones());
    // Each type is raised until an answer other than done, before the next one gets its turn, so
    // the order of the list is the order of preference.
    for (EGuildTechType type : {EGuildTechType::PercentHP, EGuildTechType::AddShield, EGuildTechType::AddDAME, EGuildTechType::AddHP})
      while (GuildManager::InGuild() && guildTech::upgrade(type) == guildTech::Answer::done) {
      }
  }
  today.spent += before - gold();
}

// --- the other ways to fight, each as often as the day allows ----------------------------------------------------------------------------
Routine Career::fightElsewhere(std::function<void()> start) {
  battle = {};
  start();
  co_await run(fightToTheEnd());
  // Asked before going home, while the battle still stands. The leading colons reach the global
  // battle, which the member of that name hides. No player counts as a defeat.
  const auto player = ::battle.Player;
  battle.won = player && !player->isDeath;
  co_await run(goHome());
}
Routine Career::others() {
  auto fight = [this](GameMode mode, int number) {
    return run(fightElsewhere([=] {
      screens().HideAll();
      GameManager::Instance()->PlayMode(mode, number, false);
    }));
  };
  if (hasOpened(UnlockFeature::BossMode))
    for (const char* turn : {"Before", "After"}) co_await run(fightBosses(turn));
  if (hasOpened(UnlockFeature::Survival)) co_await fight(GameMode::SURVIVAL, 1);
  if (hasOpened(UnlockFeature::MazeOfDeath)) {
    int stages = 0;  // until the first defeat; it begins anew then
    // One fight happens in any case; a further one needs a win, and the stage is looked up afresh
    // each time. With 3 stages a third win makes stages 3 and ends the loop, so there are never
    // more fights than stages.
    do co_await fight(GameMode::MazeOfDeath, mazeStages().at(size_t(DataManager::GetIdxBossMoD())).bossId + 1);
    while (battle.won && ++stages < int(mazeStages().size()));
  }
  co_await run(fightForGuild());
  MGPvP::Instance()->RequestAttackHistory();
  co_await realSeconds(1);
  std::vector<DataUser> attackers = MGPvP::LoadCacheAttackHistory();
  auto attacker = std::ranges::find_if(attackers, MGPvP::CheckUserHasAttack, &DataUser::userId);
  if (attacker == attackers.end()) co_return;
  // Play gets a pointer into attackers, which stays alive in this routine's frame while the fight
  // is awaited.
  co_await run(fightElsewhere([&attacker] { MGPvP::Instance()->Play(&*attacker); }));
  // The length of the fight, won or lost, and not gold. Without an attacker the routine has
  // already returned and the reset value stays.
  today.revenge = int(battle.ended - battle.began);
}
// One of today's two bosses, until his attempts are used up.
Routine Career::fightBosses(const char* turn) {
  // The map is opened anew for each attempt because a fight ends at home. Once the button can't be
  // pressed, the loop ends with the map still open, which is why goHome follows.
  for (bool open = true; open;) {
    UIBase& map = screens().ShowUI(UIName::BossMap, 0);
    co_await realSeconds(0.3f);
    if (auto arrow = map.object->child("Arena")->child(turn)->get<Button>(); arrow->object->active()) arrow->press();
    Button* attack = map.object->child("Fight")->get<Button>();
    open = attack->interactable;
    if (open) co_await run(fightElsewhere([attack] { attack->press(); }));
  }
  co_await run(goHome());
}
Routine Career::fightForGuild() {
  constexpr int kGuildsFrom = 10;
  if (level() < kGuildsFrom) co_return;
  if (!GuildManager::InGuild()) {
    GuildManager::requestListGuild([](bool) {});
    co_await realSeconds(2);
    GuildManager::RequestJoinGuild("", [](GuildManager::JoinAnswer) {});
    co_await realSeconds(2);
  }
  // All three conditions are asked again before each fight; the last one also keeps index 0 inside
  // the list.
  while (GuildManager::InGuild() && GuildManager::turnsLeft() > 0 && !GuildManager::GetListBossInday().empty()) {
    co_await run(fightElsewhere([] {
      int boss = GuildManager::GetListBossInday()[0] + 1;
      GuildManager::beginFight();
      screens().HideAll();
      GameManager::Instance()->PlayMode(GameMode::BOSSGUILD, boss, false);
    }));
  }
}

// --- what came of it ---------------------------------------------------------------------------------------------------------------------
// What is saved for longest.
template <class Kind>
static bool ownsDearest(const std::vector<Kind>& all, UnlockType soldFor) {
  // Stays null when nothing is sold for that currency, and the answer is then false. Of equal
  // prices the first is kept, for only a higher one replaces it.
  const Kind* dearest = nullptr;
  for (const Kind& one : all)
    if (one.unlockType == soldFor && (!dearest || one.price > dearest->price)) dearest = &one;
  return dearest && dearest->isUnlock();
}
void Career::writeDay(int day) const {
  const Tank& tank = PlayerTank::GetCurrentTank();
  int damage = tank.GetDamage(), drones = 0, nodes = TechData::lastActiveTechIndex + 1;
  for (const Drone* drone : DataManager::GetCurrentDrone()) drones += drone->damageBeside(damage, drone->level());
  // At least 1, since the share divides by it. With 600 from the campaign, 300 from others and 100
  // in gifts the share is 100 * 300 / 1000 = 30.
  int earned = std::max(1, today.campaign + today.others + today.gifts);
  int guild = 0;
  for (const DataGroupGuildTech& line : guildTables().tech) guild += guildTech::level(line.type);
  const EventData* pass = tankPass::event();
  char line[400];
  std::snprintf(
      line, sizeof line,
      "month: day %d level %d won %d of %d tank %s %d *%d damage %d drones %d research %d guild %d campaign %d others %d gifts %d share %d "
      "spent %d left %d upgrade %d gems %d saves %d revenge %d pass %d boss %d cards %d goldtank %d gemtank %d drone %d",
      day, level(), today.won, today.tried, tank.keyData.c_str(), int(tank.level()), int(tank.evolveLevel()), damage, drones, nodes, guild,
      today.campaign, today.others, today.gifts, int(100ll * today.others / earned), today.spent, gold(),
      formulas::GetTankUpgradeGold(tank.level(), tank.rality), DataManager::GetGem(), saves(), today.revenge,
      pass ? pass->GetIndexTask() + pass->EventGifts.back().IsComplete() : 0, int(GuildManager::DameAttackGuildBoss) / 2,
      GameRes::getRes(RewardType::EVOLUTION_CARD_TANK), ownsDearest(PlayerTank::all(), UnlockType::COIN),
      ownsDearest(PlayerTank::all(), UnlockType::GEM), ownsDearest(PlayerDrone::all(), UnlockType::GEM));
  logInfo(line);
}
// Counted from above, among all whom the server names.
template <class Row, class Score>
static std::string placeAmong(const std::vector<Row>& others, Score Row::*score, int own, std::string Row::*id, const std::string& ownId) {
  // One more than the number of others who score at least as much, so a tie counts against the
  // player: 50 among 70, 50 and 40 is third. The row with the own id is skipped, whatever score it
  // holds.
  int place = 1;
  for (const Row& one : others) place += one.*id != ownId && one.*score >= own;
  return others.empty() ? "-" : std::to_string(place);
}
Routine Career::writePlaces(int day) {
  std::string line = "month: places " + std::to_string(day);
  std::pair<EClickRankType, int Infor::*> all[] = {{EClickRankType::RANK_LEVEL, &Infor::level},
                                                   {EClickRankType::RANK_POWER, &Infor::power},
                                                   {EClickRankType::RANK_SURVIVAL, &Infor::highscore_survival},
                                                   {EClickRankType::RANK_BOSSMODE, &Infor::highscoreBoss}};
  // Read below with the value of the rank type as index, so the order here must follow the enum
  // and not merely the table above.
  int own[] = {level(), PlayerTank::SumPower(), DataManager::SurvivalHighScore, DataManager::BossModeHighScore};
  for (auto [type, score] : all) rankings::request(type);
  MGPvP::SaveDataUser();
  MGPvP::Instance()->RequestRanking();
  GuildManager::requestRank([] {});
  co_await realSeconds(2);
  for (auto [type, score] : all)
    line += " " + placeAmong(rankings::known(type).data, score, own[int(type)], &Infor::userId, GameRes::PlayerId());
  line += " " + placeAmong(MGPvP::LoadCacheRanking(), &DataUser::sumStar, MGPvP::StarAmount, &DataUser::userId, GameRes::PlayerId());
  const std::vector<GuildData>& guilds = GuildManager::rankByDameAttackBoss();
  auto guild = std::ranges::find(guilds, GuildManager::GuildId.get(), &GuildData::id);
  // One list serves both scores because placeAmong counts rows and doesn't rely on their order. A
  // guild that isn't in the list gets a dash for each.
  for (int GuildData::*score : {&GuildData::dameAttackBoss, &GuildData::pointActivity})
    line += " " + (guild == guilds.end() ? "-" : placeAmong(guilds, score, (*guild).*score, &GuildData::id, guild->id));
  logInfo(line);
}
