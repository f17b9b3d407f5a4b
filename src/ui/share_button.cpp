/*
 * Takes a picture of the screen on a click and tells where it was saved. share() makes topUI and
 * the groups in hides invisible, shows those in shows, asks for the picture and puts all back when
 * the frame has ended.
 */
#include "ui/share_button.h"

#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "engine/ui/element.h"
#include "sdk/languages.h"
#include "sdk/sharing.h"
#include "ui/bars.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(ShareButton, Component, hides, shows, caption, about)

static void tellWhere(std::string file) {
  UIManager* screens = UIManager::IfExists();
  if (!screens) return;
  if (file.empty()) return screens->ShowToast("not_shared");
  // For a home of /u, the file /u/pics/a.png is shown as ~/pics/a.png.
  if (std::string home = files::home() + "/"; file.starts_with(home)) file = "~/" + file.substr(home.size());
  UIToast& toasts = *screens->uiToast;
  toasts.ShowPopNoti(
      "shared_as_x", file, nullptr, [&toasts] { toasts.HidePopupNoti(); }, "", "ok");
}

void ShareButton::onCreate() {
  get<Button>()->click.listen(*this, [this] { run(share()); });
}
void ShareButton::pose(bool isPosing) {
  if (UIManager* screens = UIManager::IfExists(); screens && screens->topUI)
    screens->topUI->get<Group>()->alpha = isPosing ? 0 : 1;  // nobody else's business
  for (Ref<Group> each : hides)
    if (each) each->alpha = isPosing ? 0 : 1;
  for (Ref<Group> each : shows)
    if (each) each->alpha = isPosing ? 1 : 0;
}
Routine ShareButton::share() {
  pose(true);
  shareScreenShoot(MutilLanguage::getStringWithKey(caption, StateCapText::None, FormatText::F_String, {about}), tellWhere);
  // The pose must hold until the frame is drawn, or the picture would have the buttons.
  co_await endOfFrame();
  pose(false);
}
