/*
 * Opens the screen named by uiName on a click, then logs an event if one is set.
 */
#include "ui/screen_button.h"

#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "sdk/fir_helper.h"
#include "ui/badges.h"

COMPONENT(ScreenButton, Component, uiName, topIdx, rootIdx, logFirebase, padlock, Badge)
NEEDS(ScreenButton, Button)

void ScreenButton::onCreate() {
  get<Button>()->click.listen(*this, [this] {
    UIManager::Instance()->Open(uiName, topIdx, rootIdx);
    if (!logFirebase.empty()) FIRhelper::logEvent(logFirebase);
  });
}
void ScreenButton::RefreshUI() {
  // With no screen named the object is left as it is, so that its padlock can show.
  if (padlock && uiName != UIName::None) object->setActive(UIManager::IsBuilt(uiName));
  if (padlock) padlock->setActive(uiName == UIName::None);
  if (Badge) Badge->setActive(hasBadge(uiName));
}
