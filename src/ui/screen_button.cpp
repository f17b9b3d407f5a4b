#include "ui/screen_button.h"

#include "engine/ui/button.h"
#include "sdk/fir_helper.h"

COMPONENT(ScreenButton, Component, uiName, topIdx, rootIdx, logFirebase, padlock)

void ScreenButton::onCreate() {
  get<Button>()->click.listen(*this, [this] {
    UIManager::Instance()->Open(uiName, topIdx, rootIdx);
    if (!logFirebase.empty()) FIRhelper::logEvent(logFirebase);
  });
}
void ScreenButton::onEnable() {
  if (padlock) padlock->setActive(!UIManager::IsBuilt(uiName));
}
