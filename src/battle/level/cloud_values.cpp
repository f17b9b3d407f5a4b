// What the player's record carries of the battles: on which difficulties he passed the levels.
#include "base/cloud_save.h"
#include "battle/level/level_diff.h"
#include "engine/core/json.h"
#include "engine/state/settings.h"
#include "sdk/game_res.h"

static Saved<int> best(int level) { return LevelDiffGroup::passed(GameMode::ADVENTURE, level); }

// Entry 0 belongs to level 1, both in writing and in reading.
static const CloudValue levels{"listDiffLevel", 4,
                               [] {
                                 Json all = Json::array();
                                 for (int level = 1; level <= campaignLevel(); ++level) all.push_back(int(best(level)));
                                 return all;
                               },
                               [](const Json& record) {
                                 // A record without the list leaves the levels as they are.
                                 if (!cloudSave::has(record, "listDiffLevel")) return;
                                 std::vector<int> all = cloudSave::numbers(record, "listDiffLevel");
                                 // Entries beyond MaxLevel are dropped, so an overlong list can't
                                 // write levels past it.
                                 all.resize(std::min<size_t>(all.size(), ConfigStats::MaxLevel));
                                 // Runs to the longer of the two: with 3 entries and
                                 // campaignLevel() at 5, levels 4 and 5 are written too, and don't
                                 // keep their old values. Each number is clamped between 0 and
                                 // HARD.
                                 for (int level = 1; level <= std::max(int(all.size()), campaignLevel()); ++level)
                                   best(level) = std::clamp(cloudSave::at(all, size_t(level) - 1), 0, int(ELevelDiff::HARD));
                               }};
// Counted anew, once all else is in place.
static const CloudValue stars{"starTotal", 3, [] { return Json(0); }, [](const Json&) {}};
// Removes the stored total after a record was taken, since the levels it was counted from may have
// changed.
[[maybe_unused]] static const bool starTotalHook =
    (cloudSave::taken.listenForever([] { settings().remove(LevelDiffGroup::starTotal.key); }), true);
