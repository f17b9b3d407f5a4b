/*
 * Fills a player's row for the guild's lists and helps those lists stay steady while their content
 * changes. showMember draws the row and ties its tap to the player's card, looking up his guild if
 * the caller gave none. ownLast prepares a list of members so that the player's own entry is
 * current and stands at the end. showAgain redraws a list without losing the place to which it was
 * scrolled.
 */
#include "menus/guild/member_row.h"

#include "base/numbers.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/scroll_view.h"
#include "menus/guild/guild_panel.h"
#include "sdk/country_codes.h"
#include "ui/text_mutil.h"

// Looks in his own guild first, then among the listed ones; null means that the player has no
// guild or that it isn't known here. The pointer leads into GuildManager's data, so it is for use
// at once, not for keeping.
static const GuildData* guildOf(const DataUserInfor& user) {
  if (user.guildId.empty()) return nullptr;
  if (user.guildId == GuildManager::GuildId.get()) return &GuildManager::myGuildData();
  const std::vector<GuildData>& all = GuildManager::listGuild();
  auto found = std::ranges::find(all, user.guildId, &GuildData::id);
  return found == all.end() ? nullptr : &*found;
}
static Color colorOf(EPermissionGuild role) {
  static constexpr uint32_t kColors[] = {0xb9c4dc, 0x8fe06a, 0x6fd3ff, 0xffd65a};
  // A role outside the four takes the nearest colour: 7 gets the last one, -1 the first.
  return Color::hex(kColors[std::clamp(int(role), 0, 3)]);
}

void showMember(Object& row, const DataUserInfor& user, const GuildData* guild) {
  auto role = EPermissionGuild(user.permissionInGuild);
  // Someone without a role, such as a player who only asks to join, gets his campaign level in
  // place of a role, and no activity points.
  bool member = role > EPermissionGuild::None;
  row.child("Mine")->setActive(user.userId == GameRes::PlayerId());
  row.child("Avatar")->get<Image>()->picture = AvatarData::GetAvata(user.avaId);
  row.child("Frame")->get<Image>()->picture = AvatarData::GetFrame(user.frameId);
  row.child("Flag")->get<Image>()->picture = FlagManager::Instance().getFlagSprite(user.country, "us");
  row.child("Name")->get<Label>()->text = user.name;
  Label& below = *row.child("Role")->get<Label>();
  below.color = colorOf(role);
  if (member)
    UIExtention::SetText(&below, keyOf(role));
  else
    UIExtention::SetText(&below, "campaign_level_x", {std::to_string(user.level)});
  row.child("Side/Numbers/Power/Number")->get<Label>()->text = shortNumber(user.shownPower());
  row.child("Side/Numbers/Points")->setActive(member);
  row.child("Side/Numbers/Points/Number")->get<Label>()->text = shortNumber(user.pointActivityInGuild);
  Button& button = *row.get<Button>();
  // Rows are used again, so the listener of the player shown before must go.
  button.click.clear();
  // The user is copied, but a given guild is kept as a pointer and must live as long as the row
  // can be tapped. Without one, the guild is looked up at the tap.
  button.click.listen(button, [user, guild] { showPlayer(user, guild ? guild : guildOf(user)); });
}

std::vector<DataUserInfor> ownLast(std::vector<DataUserInfor> members) {
  // If the player isn't among them the list comes back unchanged. Otherwise A, me, B becomes A, B,
  // me.
  auto own = std::ranges::find(members, GameRes::PlayerId(), &DataUserInfor::userId);
  if (own == members.end()) return members;
  DataUserInfor me = DataUserInfor::ofPlayer();
  // Must be read before the erase, after which `own` no longer points to his entry.
  me.pointActivityInGuild = own->pointActivityInGuild;  // only the server counts them
  members.erase(own);
  members.push_back(me);
  return members;
}
void showAgain(RecycleList& list, int count) {
  if (list.count() == count) return list.refill();
  ScrollView& view = *list.get<ScrollView>();
  // Read before the list is shown with its new count, then given back to the view. With an equal
  // count the rows are only refilled and the scroll isn't touched.
  vec2 offset = view.offset();
  list.show(count);
  view.scrollTo(offset);
}
