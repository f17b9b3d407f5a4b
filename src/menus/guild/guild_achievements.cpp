// What the guild has reached, and what each member gets for it once.
#include "engine/ui/lists.h"
#include "guild/benefits.h"
#include "menus/guild/guild_panel.h"
#include "menus/quests/quest_row.h"

// Lists one row for each step of each group of achievements. RefreshUI rebuilds and sorts the rows
// as a whole, so a row's index holds only until the next refresh.
class UIGuildArchievement : public GuildPanel {
 public:
  Ref<RecycleList> scrollArchievementGuild;

  void Show() override;
  void RefreshUI() override;

 private:
  // The list's fill callback reads this by index, so it must be rebuilt before the list is told to
  // draw.
  std::vector<ShownQuest> all;
};
COMPONENT(UIGuildArchievement, GuildPanel, scrollArchievementGuild)

static ShownQuest shown(const DataGroupArchievementGuild& group, int step) {
  const DataArchievementGuild& wanted = group.data[size_t(step)];
  // A claim state of 0 counts as open. The claim callback below keeps a reference to the group, so
  // shown must be given one from the guild tables, not a local copy.
  bool open = GuildManager::achievementClaim(group.typeArchievement, step) == 0;
  int points = GuildManager::achievementPoints(group.typeArchievement);
  return {group.keyDes, points, wanted.require, 0, wanted.gifts, open, [&group, step] {
            claimAchievement(group, step);
            UIGuild::refresh();
          }};
}
void UIGuildArchievement::Show() {
  scrollArchievementGuild->fill = [this](Object& row, int i) { row.get<QuestRow>()->show(all.at(size_t(i)), *this); };
  // Empties the list, so that RefreshUI sees another count and calls show, not just refill.
  scrollArchievementGuild->show(0);
  RefreshUI();
  GuildManager::requestRank(UIGuild::refresh);  // one of them is about the guild's place
}
void UIGuildArchievement::RefreshUI() {
  all.clear();
  for (const DataGroupArchievementGuild& group : guildTables().achievements)
    for (int step = 0; step < int(group.data.size()); ++step) all.push_back(shown(group, step));
  sortQuests(all);
  int count = int(all.size());
  scrollArchievementGuild->count() == count ? scrollArchievementGuild->refill() : scrollArchievementGuild->show(count);
}
