// The members of the player's guild, and what he may do with each of them.
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/scroll_view.h"
#include "menus/guild/guild_panel.h"
#include "menus/guild/member_row.h"
#include "ui/text_mutil.h"

// A tap on a row's actions button copies that member into chosen and opens the menu beside the
// row. The menu's buttons then act on chosen, and whatever changes a member goes through ask,
// which wants a yes before the server hears of it.
class UIGuildMember : public GuildPanel {
 public:
  Ref<Label> txtMem;
  Ref<RecycleList> scrollGuildUserInfor;
  Ref<Rect> tabActionUser;
  Ref<Button> btnCover, btnViewInfor, btnPromote, btnDemote, btnKick;

  void onStart() override;
  void Show() override;
  void RefreshUI() override;

 private:
  using Step = void (*)(const std::string& userId, GuildManager::Done done);
  void showActions(Object& row, const DataUserInfor& user);
  void hideActions();
  void ask(const char* question, Step step);

  std::vector<DataUserInfor> users;
  // A copy and not a reference into users, which RefreshUI replaces while the menu may still be
  // open.
  DataUserInfor chosen;
};
COMPONENT(UIGuildMember, GuildPanel, txtMem, scrollGuildUserInfor, tabActionUser, btnCover, btnViewInfor, btnPromote, btnDemote, btnKick)

void UIGuildMember::onStart() {
  btnCover->click.listen(*this, [this] { hideActions(); });
  // The menu is placed by where its row stood when tapped, so it would be left beside the wrong
  // member once the list moves.
  scrollGuildUserInfor->get<ScrollView>()->scrolled.listen(*this, [this](vec2) { hideActions(); });
  btnViewInfor->click.listen(*this, [this] {
    hideActions();
    showPlayer(chosen, &GuildManager::myGuildData());
  });
  btnPromote->click.listen(*this, [this] {
    // Promoting a co-leader means handing the guild over to him, so the question warns of that;
    // the step asked of the server is the same.
    bool handsOver = EPermissionGuild(chosen.permissionInGuild) == EPermissionGuild::Coleader;
    ask(handsOver ? "are_you_sure_hand_over_guild" : "are_you_sure_promote_user", GuildManager::promote);
  });
  btnDemote->click.listen(*this, [this] { ask("are_you_sure_demote_user", GuildManager::demote); });
  btnKick->click.listen(*this, [this] { ask("are_you_sure_kick_user", GuildManager::kick); });
}
void UIGuildMember::Show() {
  scrollGuildUserInfor->fill = [this](Object& row, int i) {
    const DataUserInfor& user = users.at(size_t(i));
    showMember(row, user, &GuildManager::myGuildData());
    Button& actions = *row.child("Side/Actions")->get<Button>();
    actions.click.clear();
    // The member is captured by copy, the row by reference, as its place is wanted at the moment
    // of the tap.
    actions.click.listen(*this, [this, &row, user] { showActions(row, user); });
  };
  hideActions();
  users.clear();
  scrollGuildUserInfor->show(0);
  RefreshUI();
}
void UIGuildMember::RefreshUI() {
  const GuildData& guild = GuildManager::myGuildData();
  std::string count = std::to_string(guild.members.size()) + "/" + std::to_string(guild.maxMember);
  UIExtention::SetText(txtMem.get(), "members_x", {count}, StateCapText::FirstCapOnly);
  // Must be renewed before the list is shown again, because the rows read from users by index.
  users = ownLast(guild.members);
  showAgain(*scrollGuildUserInfor, int(users.size()));
}

// --- what can be done with one -----------------------------------------------------------------------------------------------------------
void UIGuildMember::showActions(Object& row, const DataUserInfor& user) {
  chosen = user;
  EPermissionGuild own = GuildManager::PermissionInGuild(), other{user.permissionInGuild};
  // What the two roles don't allow is hidden, not greyed out, and so the menu's height varies.
  btnPromote->object->setActive(GuildManager::mayPromote(own, other));
  btnDemote->object->setActive(GuildManager::mayDemote(own, other));
  btnKick->object->setActive(GuildManager::mayRemove(own, other));
  btnCover->object->setActive(true);
  tabActionUser->object->setActive(true);
  // Beside the row, as far as the tab allows.
  constexpr float kEach = 114, kEdges = 48;
  // Counted after the buttons above have been switched on or off, since the result gives the
  // menu's height.
  auto shown =
      std::ranges::count_if(std::array{btnViewInfor, btnPromote, btnDemote, btnKick}, [](auto& each) { return each->object->active(); });
  Rect& page = *get<Rect>();
  // How far the menu's middle may lie from the page's. On a page 1000 high, four buttons take 4 *
  // 114 + 48 = 504, which leaves 248 up or down. If they need more than the page has, the room is
  // 0 and the menu stays in the middle; a negative room would cross the bounds of the clamp.
  float room = std::max(0.0f, (page.fullSize().y - kEach * float(shown) - kEdges) / 2), middle = page.middle().y;
  tabActionUser->at.y = std::clamp(row.get<Rect>()->middle().y - middle, -room, room);
}
void UIGuildMember::hideActions() {
  btnCover->object->setActive(false);
  tabActionUser->object->setActive(false);
}
void UIGuildMember::ask(const char* question, Step step) {
  hideActions();
  // The id is taken now, so a row tapped later can't change whom the yes is about. Nothing is left
  // to do on success, as askGuild refreshes the screen itself.
  confirm(question, chosen.name,
          [step, id = chosen.userId] { askGuild([step, id](GuildManager::Done done) { step(id, std::move(done)); }, [] {}); });
}
