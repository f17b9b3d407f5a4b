/*
 * Runs the guild screen as a whole and gives its panels their shared means of asking the server.
 * The screen shows the guild's home or the list of guilds by whether the player is in one, and
 * RefreshUI changes between them when that no longer fits. Requests go through askGuild or
 * joinGuild, which cover the screen with the loading panel, take it away at the answer, tell the
 * result and refresh. Hooks set up at program start keep membership current even while the screen
 * is closed.
 */
#include "menus/guild/guild_panel.h"

#include "account/account.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "home/new_day.h"
#include "ui/loading_panel.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(GuildPanel, Component, closeBtn)
COMPONENT(UIGuild, UIBase, uiGuildSceneInfor, uiGuildList, popups, coin, gem, guildTech)

void GuildPanel::onStart() {
  // Not every panel has a close button.
  if (closeBtn) closeBtn->click.listen(*this, [this] { object->setActive(false); });
}

void UIGuild::Show() {
  for (Object* popup : popups->children()) popup->setActive(false);
  for (Ref<Object> page : {uiGuildSceneInfor, uiGuildList}) page->setActive(false);
  UIBase::Show();  // after them, or what was open last time would ask the server too
  (GuildManager::InGuild() ? uiGuildSceneInfor : uiGuildList)->setActive(true);
  // Guilds ask how strong one is, and members see it: the server learns it from his record, whether he signs in or not.
  account::postDataUser(true);
}
void UIGuild::onFrame(float) {
  // Looked up every frame, so whatever changes an amount needn't tell this screen. A counter is
  // set only when its number differs.
  for (auto [counter, type] : {std::pair(coin, RewardType::GOLD), {gem, RewardType::GEM}, {guildTech, RewardType::GUILD_TECH}})
    if (int now = DataManager::GetResourceAmount(type); counter->amount != now) counter->set(now);
}
void UIGuild::RefreshUI() {
  if (!object->activeInTree()) return;
  // The page on view no longer fits: he was taken in or thrown out meanwhile. Show then starts the
  // screen over, which also closes the popups. Otherwise only the panels in view are redrawn.
  if (uiGuildSceneInfor->active() != GuildManager::InGuild()) return Show();
  for (GuildPanel* panel : object->all<GuildPanel>())
    if (panel->object->activeInTree()) panel->RefreshUI();
}
void UIGuild::Back() {
  std::vector<Object*> all = popups->children();
  // Put first in a list that is walked from its end, so the menu is closed only when no popup is
  // open. Each press closes one thing, and the screen itself goes once nothing is left.
  all.insert(all.begin(), uiGuildSceneInfor->child("Manage"));
  for (auto popup = all.rbegin(); popup != all.rend(); ++popup)
    if ((*popup)->activeInTree()) return (*popup)->setActive(false);
  UIBase::Back();
}
// Null when there is no UI manager or the guild screen isn't active, so callers that may run at
// any time test it.
static UIGuild* shown() { return UIManager::IfExists() ? UIManager::Instance()->GetUIActive<UIGuild>(UIName::GUILD) : nullptr; }
// To be called only while the guild screen is active, and with the name of a child of popups that
// holds a GuildPanel.
GuildPanel& UIGuild::open(std::string_view panel) {
  Object* popup = shown()->popups->child(panel);
  // Switched off first, so that a popup already open starts anew as well.
  popup->setActive(false);
  popup->setActive(true);
  return *popup->get<GuildPanel>();
}
void UIGuild::reshow() {
  if (UIGuild* screen = shown()) screen->Show();
}
void UIGuild::showBoss() {
  constexpr int kBoss = 1;
  UIGuild* screen = shown();
  if (screen && GuildManager::InGuild()) screen->uiGuildSceneInfor->child("Right/Tabs")->get<Tabs>()->select(kBoss);
}
void UIGuild::refresh() {
  if (UIGuild* screen = shown()) screen->RefreshUI();
}
// The value serves only to run this once during static initialisation, before any screen exists.
// The listeners stay for the whole run, so each looks for the screen or the UI manager when it is
// called.
[[maybe_unused]] static const bool guildPanelHooks = [] {
  newDay::onGuild.listenForever([] {
    // A new day matters here only to someone looking at the screen.
    if (shown()) GuildManager::refresh(UIGuild::refresh);
  });
  // Others may have thrown him out, taken him in, or asked to join, and he needn't look at guilds to learn of it.
  account::onStored.listenForever([] {
    GuildManager::InGuild() ? GuildManager::refresh(UIGuild::refresh) : GuildManager::requestAccepted([](bool) { UIGuild::refresh(); });
  });
  GuildManager::onTakenIn.listenForever([] {
    if (UIManager* screens = UIManager::IfExists()) screens->uiToast->GetNoti("guild_takes_you_in", GuildManager::myGuildData().name);
  });
  GuildManager::onThrownOut.listenForever([] {
    if (UIManager* screens = UIManager::IfExists()) screens->uiToast->GetNoti("you_have_been_kick");
  });
  return true;
}();

// --- asking ------------------------------------------------------------------------------------------------------------------------------
void tell(GuildAnswer answer) {
  UIToast& toast = *UIManager::Instance()->uiToast;
  // A request that didn't succeed while the player is in no guild is put down to his having been
  // thrown out, and that is told instead of the refusal or failure.
  bool out = answer != GuildAnswer::done && !GuildManager::InGuild();
  if (out)
    toast.GetNoti("you_have_been_kick");
  else if (answer == GuildAnswer::refused)
    toast.GetNoti("you_not_permission");
  else if (answer != GuildAnswer::done)
    toast.GetNoti("request_failded");
  // Done after success too, which has no toast of its own here. If he is out of the guild, this is
  // what brings up the list.
  UIGuild::refresh();
}
// The step must call its Done whatever happens, for only that takes the loading panel away again.
void askGuild(const std::function<void(GuildManager::Done)>& step, std::function<void()> done) {
  UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  step([done](GuildAnswer answer) {
    UIManager::Instance()->HideUI(UIName::LOADING);
    // Runs before tell, so the caller's own work is finished when the screen is refreshed.
    if (answer == GuildAnswer::done) done();
    tell(answer);
  });
}
void confirm(const std::string& key, const std::string& value, std::function<void()> yes) {
  UIToast& toast = *UIManager::Instance()->uiToast;
  // The first function answers no, the second yes. Yes hides the question before it goes on, so
  // that it can't close a popup the next step opens.
  toast.ShowPopNoti(
      key, value, [] { UIManager::Instance()->uiToast->HidePopupNoti(); },
      [yes] {
        UIManager::Instance()->uiToast->HidePopupNoti();
        yes();
      });
}

static Picture entry(const std::vector<Picture>& pictures, int id) {
  // An id outside the table takes the nearest picture: of 5 pictures, id 7 gives the last and -1
  // the first. An empty table is caught beforehand, as its upper bound would be -1.
  return pictures.empty() ? Picture() : pictures[size_t(std::clamp(id, 0, int(pictures.size()) - 1))];
}
void showEmblem(Object& emblem, const GuildData& guild) {
  const GuildTables& tables = guildTables();
  emblem.child("Field")->get<Image>()->picture = entry(tables.backgrounds, guild.backgroundId);
  emblem.child("Sign")->get<Image>()->picture = entry(tables.avatars, guild.avaId);
  emblem.child("Frame")->get<Image>()->picture = entry(tables.frames, guild.frameId);
}
void joinGuild(const std::string& id) {
  UIManager& screens = *UIManager::Instance();
  // Tested before the loading panel is shown, so there is nothing to take down on this way out.
  if (GuildManager::InGuild()) return screens.uiToast->GetNoti("you_already_in_guild");
  screens.ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  GuildManager::RequestJoinGuild(id, [](GuildManager::JoinAnswer answer) {
    using enum GuildManager::JoinAnswer;
    UIManager& screens = *UIManager::Instance();
    screens.HideUI(UIName::LOADING);
    if (answer == joined) {
      // The guild's popup may be open over the screen and has served its purpose. Showing the
      // screen anew then leads to the home of the guild just joined.
      screens.HideUI(UIName::GUILDINFOR);
      return UIGuild::reshow();
    }
    // The list's join buttons are redrawn for the other answers too, since one may now have to say
    // that the guild has been asked.
    UIGuild::refresh();
    screens.uiToast->GetNoti(answer == waits     ? "request_success"
                             : answer == refused ? "request_denied"
                             : answer == asked   ? "has_request_join_guild"
                                                 : "request_failded");
  });
}
