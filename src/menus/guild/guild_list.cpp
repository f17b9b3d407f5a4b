// All guilds, a page at a time: to join one, or to found one. A guild's members open it as a popup.
#include "account/account.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/guild/guild_card.h"
#include "ui/loading_panel.h"
#include "ui/ui_manager.h"

class UIGuildList : public GuildPanel {
 public:
  Ref<InputField> inputNameOrIdGuild;
  Ref<Button> btnSearchGuild, btnRefresh, btnApplyAll, btnCreateGuild;  // the last two only where one looks for a guild
  Ref<Label> price;
  Ref<RecycleList> scrollGuildInfor;
  Ref<Object> notiNotGuild;

  void onStart() override;
  void Show() override;

 private:
  void page();
  void search();
  std::vector<GuildData> all;  // or those that were found
  inline static size_t startIdx = 0;
};
COMPONENT(UIGuildList, GuildPanel, inputNameOrIdGuild, btnSearchGuild, btnRefresh, btnApplyAll, btnCreateGuild, price, scrollGuildInfor,
          notiNotGuild)

void UIGuildList::onStart() {
  GuildPanel::onStart();
  btnSearchGuild->click.listen(*this, [this] { search(); });
  inputNameOrIdGuild->ended.listen(*this, [this](const std::string& key) {
    if (!key.empty()) search();
  });
  btnRefresh->click.listen(*this, [this] {
    all = GuildManager::listGuild();
    page();
  });
  if (btnApplyAll)
    btnApplyAll->click.listen(*this, [] {
      if (!GuildManager::listGuild().empty()) joinGuild("");
    });
  if (btnCreateGuild) btnCreateGuild->click.listen(*this, [] { UIGuild::open("Create"); });
}
static void wait(bool shown) {
  if (shown)
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  else
    UIManager::Instance()->HideUI(UIName::LOADING);
}
// Guilds ask how strong one is: the server learns it from his record, whether he signs in or not.
void UIGuildList::Show() {
  inputNameOrIdGuild->set("");
  if (price) price->text = std::to_string(guildTables().priceCreateGuild);
  all = GuildManager::listGuild();
  startIdx = 0;
  page();
  account::postDataUser(
      true, [] {}, [] {});
  if (btnCreateGuild) GuildManager::requestAccepted(UIGuild::refresh);
  bool first = all.empty();
  if (first) wait(true);
  GuildManager::requestListGuild([self = Ref<UIGuildList>(this), first] {
    if (first) wait(false);
    if (!self || !self->object->activeInTree()) return;
    self->all = GuildManager::listGuild();
    if (first) self->page();
  });
}
void UIGuildList::page() {
  constexpr size_t kEach = 10;
  if (startIdx >= all.size()) startIdx = 0;
  size_t from = startIdx, count = std::min(kEach, all.size() - from);
  startIdx += count;
  notiNotGuild->setActive(count == 0);
  scrollGuildInfor->fill = [this, from](Object& row, int i) {
    GuildData guild = all.at(from + size_t(i));
    showRow(row, guild);
    Button& join = *row.child("Join")->get<Button>();
    join.object->setActive(!GuildManager::InGuild());
    join.click.clear();
    join.click.listen(join, [id = guild.id] { joinGuild(id); });
  };
  scrollGuildInfor->show(int(count));
}
void UIGuildList::search() {
  wait(true);
  GuildManager::search(inputNameOrIdGuild->text, [self = Ref<UIGuildList>(this)](const std::vector<GuildData>& found) {
    wait(false);
    if (!self) return;
    self->all = found;
    startIdx = 0;
    self->page();
  });
}
