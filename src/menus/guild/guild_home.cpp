// The home of the player's guild: its card and what one may do with it on the left, the tabs on the right.
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "guild/benefits.h"
#include "menus/guild/guild_card.h"
#include "ui/badges.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

// Requests count only for those who may answer them, from Coleader up. The comparison relies on
// the roles being declared in rising order.
static bool someoneAsks() {
  return GuildManager::PermissionInGuild() >= EPermissionGuild::Coleader && !GuildManager::myGuildData().memberRequestJoin.empty();
}
// Uses the same two conditions as the marks inside the screen, so the badge at the entrance and
// what is found behind it agree.
static const EnterBadge guildBadge(UIName::GUILD, [] { return achievementWaits() || someoneAsks(); });

class UIGuildSceneInfor : public GuildPanel {
 public:
  Ref<Object> card, tabManager, asking;
  Ref<Label> txtNotiContent;
  Ref<Button> btnManager, btnManager2, btnSearch, btnSetting, btnRecruitment, btnLeave, btnGuildAchievement, btnHistory, btnNoti;
  Ref<Tabs> tabs;

  void onStart() override;
  void Show() override;
  void RefreshUI() override;
};
COMPONENT(UIGuildSceneInfor, GuildPanel, card, tabManager, asking, txtNotiContent, btnManager, btnManager2, btnSearch, btnSetting,
          btnRecruitment, btnLeave, btnGuildAchievement, btnHistory, btnNoti, tabs)

static void leave() {
  // The reshow runs only once the server has let the player go. By then he is in no guild, so the
  // screen comes back with the list of guilds.
  confirm("are_you_sure_leave_guild", "", [] { askGuild(GuildManager::LeaveGuild, UIGuild::reshow); });
}
void UIGuildSceneInfor::onStart() {
  // Ties a button to the popup of that name. The menu is closed first, so it isn't still open when
  // the popup is closed again. The name is kept as a bare pointer, so pass string literals only.
  auto opens = [this](Ref<Button> button, const char* panel) {
    button->click.listen(*this, [this, panel] {
      tabManager->setActive(false);
      UIGuild::open(panel);
    });
  };
  opens(btnSearch, "Search");
  opens(btnSetting, "Settings");
  opens(btnRecruitment, "Recruitment");
  opens(btnGuildAchievement, "Achievements");
  opens(btnHistory, "History");
  opens(btnNoti, "Noti");
  btnLeave->click.listen(*this, leave);
  for (Ref<Button> button : {btnManager, btnManager2})
    button->click.listen(*this, [this] { tabManager->setActive(!tabManager->active()); });
}
void UIGuildSceneInfor::Show() {
  tabManager->setActive(false);
  tabs->select(0);
  // Draws what is already known, then asks the server; its answer comes back through
  // UIGuild::refresh, which calls RefreshUI again.
  RefreshUI();
  GuildManager::refresh(UIGuild::refresh);
}
void UIGuildSceneInfor::RefreshUI() {
  const GuildData& guild = GuildManager::myGuildData();
  EPermissionGuild role = GuildManager::PermissionInGuild();
  showCard(*card, guild);
  if (guild.noti.empty())
    UIExtention::SetText(txtNotiContent.get(), "guild_no_notice");
  else
    UIExtention::SetValue(txtNotiContent.get(), guild.noti);
  // Set at each refresh and not just in Show, because a promotion or demotion can arrive while the
  // screen is open. Settings are for the leader alone, recruiting and the notice for co-leaders as
  // well.
  btnSetting->object->setActive(role == EPermissionGuild::Leader);
  btnRecruitment->object->setActive(role >= EPermissionGuild::Coleader);
  btnNoti->object->setActive(role >= EPermissionGuild::Coleader);
  asking->setActive(someoneAsks());
  btnGuildAchievement->object->child("Badge")->setActive(achievementWaits());
}
