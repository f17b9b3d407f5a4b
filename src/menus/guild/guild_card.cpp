/*
 * Fills the widgets of a guild's card, its list row and its join button from a GuildData, and
 * holds the popup that shows one guild to others. A row binds its tap to showGuild, which opens
 * the popup and hands it the guild through fill. The popup keeps its own copy, so later refreshes
 * of the join button and of the member rows don't depend on the caller's data. Widgets are found
 * by path, so a layout must have children of the names used here.
 */
#include "menus/guild/guild_card.h"

#include "base/numbers.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/guild/member_row.h"
#include "sdk/game_res.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

static void write(Object& from, std::string_view path, const std::string& text) { from.child(path)->get<Label>()->text = text; }
static std::string membersOf(const GuildData& guild) {
  return std::to_string(guild.members.size()) + "/" + std::to_string(guild.maxMember);
}

void showCard(Object& card, const GuildData& guild) {
  const std::vector<DataGuildLevel>& levels = guildTables().levels;
  // Levels count from 1 and the table from 0. With 5 entries, level 9 reads levels[4] and level 0
  // reads levels[0]. The empty table is tested first, because clamping between 1 and 0 would be
  // undefined.
  int require = levels.empty() ? 1 : levels[size_t(std::clamp(guild.level, 1, int(levels.size()))) - 1].require;
  showEmblem(*card.child("Emblem"), guild);
  write(card, "Name", guild.name);
  write(card, "Id", "ID: " + guild.id);
  UIExtention::SetText(card.child("Level")->get<Label>(), "Level_x", {std::to_string(guild.level)});
  write(card, "Bar/Text", std::to_string(guild.levelPoint) + "/" + std::to_string(require));
  // 50 points of 200 fill a quarter of the bar, and points beyond the requirement leave it full.
  // The max keeps a requirement of 0 from dividing by zero.
  card.child("Bar/Fill")->get<Image>()->amount = std::min(1.0f, float(guild.levelPoint) / float(std::max(1, require)));
  write(card, "Rows/Power/Number", shortNumber(guild.power()));
  write(card, "Rows/Activity/Number", std::to_string(guild.pointActivity));
  write(card, "Rows/Members/Number", membersOf(guild));
  write(card, "Rows/Minimum/Number", std::to_string(guild.rqMinLevel));
  UIExtention::SetText(card.child("Rows/Mode/Text")->get<Label>(), keyOf(EGuildVerification(guild.verificationType)));
}
void showRow(Object& row, const GuildData& guild) {
  showEmblem(*row.child("Emblem"), guild);
  write(row, "Name", guild.name);
  write(row, "About", guild.description);
  UIExtention::SetText(row.child("Level")->get<Label>(), "Level_x", {std::to_string(guild.level)});
  write(row, "Members/Number", membersOf(guild));
  write(row, "Power/Number", shortNumber(guild.power()));
  write(row, "Activity/Number", std::to_string(guild.pointActivity));
  Button& button = *row.get<Button>();
  // The same row can be filled again for another guild, so its former listener must go, or one tap
  // would open both. The new one holds a copy of the guild, since the list behind the row may be
  // replaced before the tap.
  button.click.clear();
  button.click.listen(*row.get<Button>(), [guild] { showGuild(guild); });
}

void showJoin(Button& button, const GuildData& guild) {
  EGuildVerification mode{guild.verificationType};
  bool closed = mode == EGuildVerification::UnableToJoin, full = int(guild.members.size()) >= guild.maxMember;
  bool early = GameRes::GetLevel(Level_type::Normal) < guild.rqMinLevel;
  // Whoever is in a guild already sees no join button at all. For others it stays visible, and its
  // text tells why it can't be pressed.
  button.object->setActive(!GuildManager::InGuild());
  button.click.clear();
  button.click.listen(button, [id = guild.id] { joinGuild(id); });
  bool asked = GuildManager::hasAsked(guild.id);
  button.interactable = !closed && !full && !early && !asked;
  // The first reason that holds is the one told: a guild that is both full and above the player's
  // level says it is full. The required level is handed over with whichever key is chosen.
  const char* key = asked                                            ? "guild_asked"
                    : closed                                         ? "guild_closed"
                    : full                                           ? "guild_full"
                    : early                                          ? "campaign_level_x"
                    : mode == EGuildVerification::VerificationNeeded ? "guild_ask"
                                                                     : "guild_join";
  UIExtention::SetText(button.object->child("Text")->get<Label>(), key, {std::to_string(guild.rqMinLevel)});
}

// --- a guild as others see it ------------------------------------------------------------------------------------------------------------
class UIGuildInfor : public UIBase {
 public:
  Ref<Object> card;
  Ref<Label> txtGuildDesContent;
  Ref<RecycleList> scrollUserInfor;
  Ref<Button> btnJoinGuild;

  void fill(const GuildData& guild);
  void RefreshUI() override { showJoin(*btnJoinGuild, m_data); }

 private:
  GuildData m_data;
};
COMPONENT(UIGuildInfor, UIBase, card, txtGuildDesContent, scrollUserInfor, btnJoinGuild)

void UIGuildInfor::fill(const GuildData& guild) {
  m_data = guild;
  // Rows are numbered by this reordered copy, so it must be set before the list is shown.
  m_data.members = ownLast(m_data.members);
  showCard(*card, m_data);
  UIExtention::SetValue(txtGuildDesContent.get(), m_data.description);
  showJoin(*btnJoinGuild, m_data);
  scrollUserInfor->fill = [this](Object& row, int i) { showMember(row, m_data.members.at(size_t(i)), &m_data); };
  scrollUserInfor->show(int(m_data.members.size()));
}
void showGuild(const GuildData& guild) { UIManager::Instance()->ShowUI<UIGuildInfor>(UIName::GUILDINFOR, kKeepTopBar, 2)->fill(guild); }
