// What the player's record carries of the saved values, quests and claims. Names and kinds are those that servers know.
#include "base/cloud_save.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "data/quests.h"
#include "data/records.h"
#include "engine/core/json.h"

using D = DataManager;
using Q = QuestManager;
using namespace cloudSave;

// --- those whose default or kind is a matter of its own ----------------------------------------------------------------------------------
static const CloudValue odd[] = {
    {"CountX4WinInDay", 1, [] { return Json(int(D::CountX4WinInDay())); },
     [](const Json& all) { D::CountX4WinInDay() = number(all, "CountX4WinInDay", D::CountX4WinInDay()); }},
    {"TutorialCM", 1, [] { return Json(int(D::TutorialCM)); },
     [](const Json& all) { D::TutorialCM = number(all, "TutorialCM", D::TutorialCM) == 1; }},
    {"IsFirstAttackCM", 1, [] { return Json(bool(D::IsFirstAttackCM)); },
     [](const Json& all) {
       // The record can only switch this on. A missing or false entry leaves the value of this
       // machine as it stands.
       if (has(all, "IsFirstAttackCM") && all["IsFirstAttackCM"] == true) D::IsFirstAttackCM = true;
     }},
    {"EnergyInGame", 1, [] { return Json(float(D::EnergyInGame)); }, [](const Json&) {}}};  // each machine has its own

// --- VIP, tech, bosses -------------------------------------------------------------------------------------------------------------------
static const CloudValue vip{"listStateReceiveFirstVip", 2,
                            [] {
                              // The place in the list is the level itself, starting with level 0.
                              // With Vip 3 and at least three levels in the table, four entries go
                              // out, for levels 0 to 3.
                              Json taken = Json::array();
                              for (int level = 0; level <= std::min<int>(D::Vip, int(vipLevels().size())); ++level)
                                taken.push_back(int(D::VipFirstRewardTaken(level)));
                              return taken;
                            },
                            [](const Json& all) {
                              // Without the list nothing is touched. Going on would overwrite the
                              // flags of every level from a list that isn't there.
                              if (!has(all, "listStateReceiveFirstVip")) return;
                              std::vector<int> taken = numbers(all, "listStateReceiveFirstVip");
                              // Runs over all levels of the table, not over the list's length,
                              // because the list ends at the Vip level of the player who sent it.
                              for (int level = 0; level <= int(vipLevels().size()); ++level) {
                                // Whether a level was reached isn't in the list but follows from
                                // Vip as it stands at this moment, so Vip must be stored before
                                // this runs. With Vip 3, levels 0 to 3 become true and the higher
                                // ones false.
                                D::VipReached(level) = level <= D::Vip;
                                D::VipFirstRewardTaken(level) = at(taken, size_t(level)) == 1;
                              }
                            }};
// The nodes come as saved values of their own. An older record has only the last one's place, in a line that knew damage and health alone.
static const CloudValue tech{"lastTechActive", 6, [] { return Json(int(TechData::lastActiveTechIndex)); },
                             [](const Json& all) {
                               const Json others = all.value("others", Json::object());
                               // Without an entry last stays -1, so the comparison below never
                               // holds and an old record switches no node on.
                               int last = number(all, "lastTechActive", -1), i = 0;
                               // A single node key among the others is enough for the record to
                               // count as new. The nodes are then left as they are.
                               bool isOld = std::ranges::none_of(TechData::allDataInfos(), [&](const TechDataInfo& node) {
                                 return others.contains(node.isActive().key);
                               });
                               // The counter moves only on nodes that pass the type test, since &&
                               // stops before i++ for the rest. With last 2, the first three such
                               // nodes become active; each other node is written as inactive,
                               // whatever it was before.
                               for (const TechDataInfo& node : TechData::allDataInfos())
                                 if (isOld) node.isActive() = node.typeTech <= TypeTech::Damage && i++ <= last;
                               // Comes after the loop, when the nodes have their final states, and
                               // runs for new records too.
                               TechData::SetTechIndex();
                             }};
// The list counts from 0 and the saved slots from 1, so the first entry belongs to slot 1 in both
// directions.
static const CloudValue killsOfTheDay{"listCountKillBossInday", 7,
                                      [] {
                                        Json kills = Json::array();
                                        for (size_t slot = 1; slot <= D::listBossActive().size(); ++slot)
                                          kills.push_back(int(D::KillsOfBossInDay(int(slot))));
                                        return kills;
                                      },
                                      [](const Json& all) {
                                        std::vector<int> kills = numbers(all, "listCountKillBossInday");
                                        // Takes two entries at most, however long the list is. A
                                        // shorter list leaves the remaining slots as they were:
                                        // {4} sets slot 1 to 4 and doesn't touch slot 2.
                                        for (size_t i = 0; i < std::min<size_t>(kills.size(), 2); ++i)
                                          D::KillsOfBossInDay(int(i) + 1) = kills[i];
                                      }};

// --- quests ------------------------------------------------------------------------------------------------------------------------------
// For each kind of a quest its number, its progress and whether it was claimed: three lists side by side.
namespace {
// The order of enumNames decides the order of each list built from it. The lists of one quest kind
// go through here alike, which is what keeps their entries side by side.
template <class Kind>
std::vector<Kind> kinds() {
  std::vector<Kind> all;
  for (auto& [name, value] : enumNames(typeid(Kind))) all.push_back(Kind(value));
  return all;
}
// Calls value once for each kind and stores the answer as a whole number. Given a function that
// returns the kind itself, it yields the list of type numbers that take later matches against.
template <class Kind>
Json each(auto value) {
  Json all = Json::array();
  for (Kind kind : kinds<Kind>()) all.push_back(int(value(kind)));
  return all;
}
// Finds entries by type number, not by place, so a record whose kinds stand in another order still
// reaches the right quests. With types {3, 1} and progress {5, 7}, kind 1 gets 7 and kind 3 gets
// 5. Numbers that the enum doesn't know are passed over, kinds absent from the record see no call,
// and a number listed twice calls change twice, so the later entry comes last.
template <class Kind>
void take(const Json& all, const char* type, const char* progress, const char* claimed, auto change) {
  std::vector<int> types = numbers(all, type), made = numbers(all, progress), done = numbers(all, claimed);
  for (Kind kind : kinds<Kind>())
    for (size_t i = 0; i < types.size(); ++i)
      if (types[i] == int(kind)) change(kind, at(made, i), at(done, i));
}
const auto nothing = [](const Json&) {};  // its neighbour applies it
}  // namespace

static const CloudValue daily[] = {{"dailyMilestone", 8, [] { return Json(int(Q::dailyMilestone)); },
                                    [](const Json& all) { Q::dailyMilestone = number(all, "dailyMilestone", Q::dailyMilestone); }},
                                   {"listDailyQuest", 8, [] { return each<DailyQuestType>([](auto kind) { return kind; }); },
                                    [](const Json& all) {
                                      // Reads the type, progress and claim lists in one go, since
                                      // the last two mean nothing without the first. That is why
                                      // their own entries below only write.
                                      take<DailyQuestType>(all, "listDailyQuest", "listProgressDailyQuest", "listStateClaimDailyQuest",
                                                           [](auto kind, int made, int claimed) {
                                                             Q::AddDailyQuestProgress(kind, made, false);
                                                             Q::dailyClaim(kind) = claimed;
                                                           });
                                    }},
                                   {"listProgressDailyQuest", 8, [] { return each<DailyQuestType>(Q::GetDailyQuestProgress); }, nothing},
                                   {"listStateClaimDailyQuest", 8, [] { return each<DailyQuestType>(Q::dailyClaim); }, nothing}};
// Milestones count from 1 while the list counts from 0: entry 0 is the claim of milestone 1.
static const CloudList dailyChests{"listStateClaimMilestonesDailyQuest", 8, [] { return Q::tables().dailyMilestoneGift.size(); },
                                   [](size_t i) { return Q::dailyMilestoneClaim(int(i) + 1); }};
static const CloudValue weekly[] = {
    {"weeklyMilestone", 9, [] { return Json(int(Q::weeklyMilestone)); },
     [](const Json& all) { Q::weeklyMilestone = number(all, "weeklyMilestone", Q::weeklyMilestone); }},
    {"listWeeklyQuest", 9, [] { return each<WeeklyQuestType>([](auto kind) { return kind; }); },
     [](const Json& all) {
       // The doubled "list" in these names belongs to the record's spelling. They must stay equal
       // to the names of the two entries below, or what is written won't be found again.
       take<WeeklyQuestType>(all, "listWeeklyQuest", "listProgresslistWeeklyQuest", "listStateClaimlistWeeklyQuest",
                             [](auto kind, int made, int claimed) {
                               Q::AddWeeklyQuestProgress(kind, made, false);
                               Q::weeklyClaim(kind) = claimed;
                             });
     }},
    {"listProgresslistWeeklyQuest", 9, [] { return each<WeeklyQuestType>(Q::GetWeeklyQuestProgress); }, nothing},
    {"listStateClaimlistWeeklyQuest", 9, [] { return each<WeeklyQuestType>(Q::weeklyClaim); }, nothing}};
// Shifted by one like the daily chests: entry 0 is milestone 1.
static const CloudList weeklyChests{"listStateClaimMilestoneslistWeeklyQuest", 9, [] { return Q::tables().weeklyMilestoneGift.size(); },
                                    [](size_t i) { return Q::weeklyMilestoneClaim(int(i) + 1); }};

// These two lists carry no type numbers, so an entry's place is the place of its group in the
// achievement table. A group put in between would hand older progress and claims to the wrong
// neighbours; one added at the end leaves them in place.
static const CloudValue achievements[] = {{"listProgressAchievement", 10,
                                           [] {
                                             Json all = Json::array();
                                             for (const auto& group : Q::tables().achievementDataGroup)
                                               all.push_back(Q::GetAchievementProgress(group.questType));
                                             return all;
                                           },
                                           [](const Json& all) {
                                             std::vector<int> made = numbers(all, "listProgressAchievement");
                                             const auto& groups = Q::tables().achievementDataGroup;
                                             // Stops at the shorter of the two, so groups that the
                                             // record doesn't cover keep their progress.
                                             for (size_t i = 0; i < std::min(made.size(), groups.size()); ++i)
                                               Q::AddAchievementProgress(groups[i].questType, made[i], false);
                                           }},
                                          {"listStateClaimAchievement", 10,
                                           [] {
                                             Json all = Json::array();
                                             for (const auto& group : Q::tables().achievementDataGroup) {
                                               // One text per group, with its tiers in table order.
                                               // Three tiers of which the first is claimed give the
                                               // values 1, 0, 0.
                                               std::vector<int> claimed;
                                               for (const AchievementData& tier : group.achievementData)
                                                 claimed.push_back(Q::achievementClaim(group.questType, tier.ID));
                                               all.push_back(commaText(claimed));
                                             }
                                             return all;
                                           },
                                           [](const Json& all) {
                                             std::vector<std::string> claimed = texts(all, "listStateClaimAchievement");
                                             const auto& groups = Q::tables().achievementDataGroup;
                                             for (size_t i = 0; i < std::min(claimed.size(), groups.size()); ++i) {
                                               std::vector<int> tiers = S_ParseString::ParseStringToInt(claimed[i], ',');
                                               // Walks the tiers of the table, not the parsed
                                               // numbers, so a shorter text still leads to a write
                                               // for each tier. The place in the text picks the
                                               // number, and the tier's ID picks the saved claim.
                                               for (size_t tier = 0; tier < groups[i].achievementData.size(); ++tier)
                                                 Q::achievementClaim(groups[i].questType, groups[i].achievementData[tier].ID) =
                                                     at(tiers, tier);
                                             }
                                           }}};

// All of them, also where the month counts by the calendar.
static const CloudList month{"listStateClaimGiftMonth", 11, [] { return Q::tables().monthlyMilestoneGift.size(); },
                             [](size_t i) { return Q::monthlyClaim(int(i)); }};

// --- the first seven days ----------------------------------------------------------------------------------------------------------------
static const CloudValue firstWeek[] = {
    {"beginnerQuestMilestones", 15, [] { return Json(int(Q::beginnerQuestMilestones)); },
     [](const Json& all) { Q::beginnerQuestMilestones = number(all, "beginnerQuestMilestones", Q::beginnerQuestMilestones); }},
    {"dayIndexbeginnerQuest", 15, [] { return Json(Q::dayIndexbeginnerQuest()); },
     [](const Json& all) { Q::setDayIndexbeginnerQuest(number(all, "dayIndexbeginnerQuest", Q::dayIndexbeginnerQuest())); }},
    {"listStateBeginnerQuest", 15,
     [] {
       Json all = Json::array();
       // One text per day, its quests in table order. Reading relies on that same order, as the
       // text holds no quest ids.
       for (const DataGroupBeginnerQuest& day : Q::tables().dataBeginnerQuest) {
         std::vector<int> claimed;
         for (const DataBeginnerQuest& quest : day.dataQuest) claimed.push_back(Q::beginnerClaim(quest.type, quest.m_dayIdx, quest.m_id));
         all.push_back(commaText(claimed));
       }
       return all;
     },
     [](const Json& all) {
       // Needed because of the resize below: a missing list would turn into a blank text for each
       // day and overwrite the claims.
       if (!has(all, "listStateBeginnerQuest")) return;
       std::vector<std::string> days = texts(all, "listStateBeginnerQuest");
       // Fits the list to the days of the table, so the index is valid for both. Surplus days are
       // dropped, and missing ones become empty texts.
       days.resize(Q::tables().dataBeginnerQuest.size());
       for (size_t day = 0; day < days.size(); ++day) {
         std::vector<int> claimed = S_ParseString::ParseStringToInt(days[day], ',');
         size_t i = 0;
         for (const DataBeginnerQuest& quest : Q::tables().dataBeginnerQuest[day].dataQuest)
           Q::beginnerClaim(quest.type, quest.m_dayIdx, quest.m_id) = at(claimed, i++);
       }
     }},
    {"listBeginnerQuest", 16, [] { return each<EBeginnerQuestType>([](auto kind) { return kind; }); },
     [](const Json& all) {
       // Brings progress only, which counts by type. Claims belong to single quests and come with
       // listStateBeginnerQuest.
       take<EBeginnerQuestType>(all, "listBeginnerQuest", "listProgressBeginnerQuest", "",
                                [](auto kind, int made, int) {  // also when its days are over
                                  // CheckUseFeature looks in a map that ConfigStats::onCreate
                                  // fills, so before that the answer is no and the progress is
                                  // dropped. The default "Beginner_0" passes, as 0 is below 9.
                                  if (ConfigStats::CheckUseFeature(EFeatureUse::Beginner)) Q::beginnerProgress(kind) = made;
                                });
     }},
    {"listProgressBeginnerQuest", 16, [] { return each<EBeginnerQuestType>(Q::GetBeginnerQuestProgress); }, nothing}};
// Unlike the daily and weekly chests, these milestones count from 0, so the index goes through
// unchanged.
static const CloudList firstWeekChests{"listStateMilestoneBeginnerQuest", 17, [] { return Q::tables().beginnerQuestMilestoneGift.size(); },
                                       [](size_t i) { return Q::beginnerMilestoneClaim(int(i)); }};
