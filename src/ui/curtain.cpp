/*
 * Slides two panels in from the sides until they cover the screen, runs a callback behind them and
 * slides them out again. cover() stores the callback before Show() starts the routine, which also
 * hides the screen at the end.
 */
#include "ui/curtain.h"

#include "engine/core/event.h"
#include "engine/ui/motion.h"
#include "sound/audio_manager.h"
#include "ui/ui_manager.h"

COMPONENT(UIChangeScene, UIBase, durationAction, durationWait, imgLeft, imgRight, easeClose, easeOpent)

constexpr float kOutside = 1500;

void UIChangeScene::cover(std::function<void()> change) {
  auto* curtain = UIManager::Instance()->GetUI<UIChangeScene>(UIName::ChangeScene, 2);
  curtain->onWait = std::move(change);
  curtain->Show();
}
void UIChangeScene::Show() {
  UIBase::Show();
  // A cycle still under way ends here, so two never move the same panels; the new one starts from
  // outside again.
  moving.stop();
  moving = run(cycle());
}
// On real time: whoever pauses in the meantime must not be left behind it.
Routine UIChangeScene::cycle() {
  imgLeft->at.x = -kOutside;
  imgRight->at.x = kOutside;
  co_await realSeconds(0.1f);
  slideXTo(*imgLeft, 0, durationAction).ease(easeOpent).realTime();
  Tween closing = slideXTo(*imgRight, 0, durationAction).ease(easeOpent).realTime();
  co_await closing;
  audio().PlayCloseFx();
  try {
    // Runs a copy, since the callback may call cover() itself and so replace onWait.
    if (auto action = onWait) action();
  } catch (...) {  // a failure behind the curtain must not leave it closed
    logException("what happens behind the curtain");
  }
  co_await realSeconds(durationWait);
  audio().PlayOpenFx();
  slideXTo(*imgLeft, -kOutside, durationAction).ease(easeClose).realTime();
  Tween opening = slideXTo(*imgRight, kOutside, durationAction).ease(easeClose).realTime();
  co_await opening;
  Hide(false);
}
