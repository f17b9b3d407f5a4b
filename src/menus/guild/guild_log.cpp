// What has happened in the guild, day by day.
#include <ctime>

#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/guild/guild_panel.h"
#include "menus/guild/member_row.h"
#include "sdk/languages.h"

class UIGuildHistory : public GuildPanel {
 public:
  Ref<RecycleList> scrollGuildLog;

  void Show() override;
  void RefreshUI() override;

 private:
  std::vector<DataGuildLog> lines;
};
COMPONENT(UIGuildHistory, GuildPanel, scrollGuildLog)

// What the server noted: a text's key and a name, "guild_log_joined Ada", or the text itself.
static std::string textOf(const std::string& content) {
  // Only the first space divides, so a name may have spaces itself: "guild_log_joined Ada Lee"
  // gives the name "Ada Lee".
  size_t key = content.find(' ');
  if (key == content.npos || !content.starts_with("guild_log_")) return content;
  return MutilLanguage::getStringWithKey(content.substr(0, key), StateCapText::None, FormatText::F_String, {content.substr(key + 1)});
}
static void show(Object& row, const DataGuildLog& line) {
  // The log counts milliseconds. The time is split up in UTC, so all players read the same hour
  // whatever their own clock says.
  time_t seconds = time_t(line.time / 1000);
  std::tm date{};
  gmtime_r(&seconds, &date);
  auto number = [](int value) { return std::to_string(value); };
  Label& label = *row.get<Label>();
  // A line without content is the heading of a day and shows only its date; the others show the
  // time and what happened.
  bool day = line.content.empty();
  const std::string dashes(20, '-');
  label.align = day ? Align::centre : Align::left;
  label.color = Color::hex(day ? 0xffd65a : 0xffffff);
  // tm counts years from 1900 and months from 0. Only minutes are padded: five past nine reads
  // 9:05, and the fifth of January ends in -1-5.
  label.text = day ? dashes + number(date.tm_year + 1900) + "-" + number(date.tm_mon + 1) + "-" + number(date.tm_mday) + dashes
                   : number(date.tm_hour) + (date.tm_min < 10 ? ":0" : ":") + number(date.tm_min) + ": " + textOf(line.content);
}
void UIGuildHistory::Show() {
  lines = GuildManager::myGuildData().guildLog;
  scrollGuildLog->fill = [this](Object& row, int i) { show(row, lines.at(size_t(i))); };
  scrollGuildLog->show(int(lines.size()));
  if (!lines.empty()) scrollGuildLog->jumpTo(int(lines.size()) - 1);  // the latest
}
void UIGuildHistory::RefreshUI() {
  // Unlike Show, this doesn't jump to the latest line, as someone may be reading further up.
  lines = GuildManager::myGuildData().guildLog;
  showAgain(*scrollGuildLog, int(lines.size()));
}
