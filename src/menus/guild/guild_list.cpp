// All guilds, a page at a time: to join one, or to found one. A guild's members open it as a popup.
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/guild/guild_card.h"
#include "menus/guild/member_row.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

static constexpr size_t kEachPage = 10;

// One class for two layouts: the page of a player without a guild, and the popup for members. The
// popup may lack the price and some buttons, so those Refs are tested before use.
class UIGuildList : public GuildPanel {
 public:
  Ref<InputField> inputNameOrIdGuild;
  Ref<Button> btnSearchGuild, btnRefresh, btnRanking, btnApplyAll, btnCreateGuild;  // the last three only where one looks for a guild
  Ref<Label> price;
  Ref<RecycleList> scrollGuildInfor;
  Ref<Object> notiNotGuild;

  void onStart() override;
  void Show() override;
  void RefreshUI() override { scrollGuildInfor->refill(); }

 private:
  void ask();
  void turnPage();
  void showPage();
  void search();
  std::vector<GuildData> all;      // or those that were found
  bool isHeard = true;             // else there is no connection
  size_t shown = 0, startIdx = 0;  // the first one of this page, and of the next, which stays for the next visit
};
COMPONENT(UIGuildList, GuildPanel, inputNameOrIdGuild, btnSearchGuild, btnRefresh, btnRanking, btnApplyAll, btnCreateGuild, price,
          scrollGuildInfor, notiNotGuild)

static std::vector<GuildData> others() {
  std::vector<GuildData> guilds = GuildManager::listGuild();
  // Works on a copy, so the player's own guild is dropped from what is shown here and not from the
  // manager's list.
  if (GuildManager::InGuild()) std::erase_if(guilds, [](const GuildData& guild) { return guild.id == GuildManager::GuildId.get(); });
  return guilds;
}

void UIGuildList::onStart() {
  GuildPanel::onStart();
  btnSearchGuild->click.listen(*this, [this] { search(); });
  inputNameOrIdGuild->ended.listen(*this, [this](const std::string& key) {
    // Leaving the field empty starts no search, though the search button does so even then.
    if (!key.empty()) search();
  });
  btnRefresh->click.listen(*this, [this] {
    inputNameOrIdGuild->set("");
    // Drops what a search found and turns to the next page of the known guilds at once; the answer
    // to ask then renews that page in place.
    all = others();
    turnPage();
    ask();
  });
  if (btnRanking) btnRanking->click.listen(*this, [] { UIGuild::open("Ranking"); });
  // With no guilds known there is nothing to apply to, so the list is asked for instead.
  if (btnApplyAll) btnApplyAll->click.listen(*this, [this] { GuildManager::listGuild().empty() ? ask() : joinGuild(""); });
  if (btnCreateGuild) btnCreateGuild->click.listen(*this, [] { UIGuild::open("Create"); });
}
static void wait(bool shown) {
  if (shown)
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  else
    UIManager::Instance()->HideUI(UIName::LOADING);
}
void UIGuildList::Show() {
  inputNameOrIdGuild->set("");
  if (price) price->text = std::to_string(guildTables().priceCreateGuild);
  all = others();
  turnPage();
  // Only the page for players without a guild asks whether one has taken him in. The refresh then
  // changes the screen to that guild's home if so.
  if (btnCreateGuild) GuildManager::requestAccepted([](bool) { UIGuild::refresh(); });
  ask();
}
void UIGuildList::ask() {
  GuildManager::requestNames();
  // The loading panel covers the screen only when there is nothing to show yet. The flag is
  // captured, so the answer hides the panel just when this call showed it.
  bool first = all.empty();
  if (first) {
    wait(true);
    UIExtention::SetText(notiNotGuild->get<Label>(), "loading");
  }
  GuildManager::requestListGuild([self = Ref<UIGuildList>(this), first](bool isHeard) {
    // Stands before the test of self, or closing the list while waiting would leave the loading
    // panel up.
    if (first) wait(false);
    if (!self || !self->object->activeInTree()) return;
    self->isHeard = isHeard;
    self->all = others();
    // A first answer begins a page. A later one redraws the page already on view, so the guilds
    // don't move on by ten while someone reads.
    first ? self->turnPage() : self->showPage();
  });
}
void UIGuildList::turnPage() {
  shown = 0;
  if (all.size() > kEachPage) {  // what was found turns no page
    // With 25 guilds the visits begin at 0, 10 and 20. The next start, 30, lies past the end, so
    // the visit after that begins at 0 again.
    if (startIdx < all.size()) shown = startIdx;
    startIdx = shown + kEachPage;
  }
  scrollGuildInfor->fill = [this](Object& row, int i) {
    const GuildData& guild = all.at(shown + size_t(i));
    showRow(row, guild);
    Object* button = row.findChild("Join");
    if (!button) return;  // members only look
    showJoin(*button->get<Button>(), guild);
  };
  scrollGuildInfor->show(0);
  showPage();
}
void UIGuildList::showPage() {
  // With 25 guilds and a page from 20, this gives 5. The inner min matters when a new answer is
  // shorter than the old: for 12 guilds and shown at 20, the unsigned difference would wrap to a
  // huge number instead of giving 0.
  size_t count = std::min(kEachPage, all.size() - std::min(shown, all.size()));
  notiNotGuild->setActive(count == 0);
  UIExtention::SetText(notiNotGuild->get<Label>(), isHeard ? "guild_none_found" : "no_connect");
  showAgain(*scrollGuildInfor, int(count));
}
void UIGuildList::search() {
  wait(true);
  GuildManager::search(inputNameOrIdGuild->text, [self = Ref<UIGuildList>(this)](const std::optional<std::vector<GuildData>>& found) {
    wait(false);
    if (!self) return;
    // No value means that no answer came, an empty list that nothing matched; showPage words the
    // two differently.
    self->isHeard = found.has_value();
    self->all = found.value_or(std::vector<GuildData>());
    self->turnPage();
  });
}
