/*
 * Animates the waiting overlay on real time and hides it once its deadline, if it has one, has
 * passed.
 */
#include "ui/loading_panel.h"

#include "engine/core/time.h"
#include "engine/ui/label.h"
#include "sdk/languages.h"

COMPONENT(LoadingPanel, UIBase, loadingText, wheel)

void LoadingPanel::start(float seconds) {
  began = realTime();
  ends = seconds > 0 ? began + seconds : 0;
  onBack = nullptr;
}
void LoadingPanel::Back() {
  if (auto action = onBack) action();
}
void LoadingPanel::onEnable() { began = realTime(); }
void LoadingPanel::onDisable() {
  // Else a panel shown again without a new start would hide at the old deadline.
  ends = 0;
  UIBase::onDisable();
}
void LoadingPanel::onFrame(float) {
  constexpr double kStep = 0.15;
  // After 0.5 s there are three dots, after 0.7 s none again.
  int dots = int((realTime() - began) / kStep) % 4;
  loadingText->text = MutilLanguage::getStringWithKey("loading") + std::string(dots, '.');
  wheel->setLocalAngle(float(std::fmod((realTime() - began) * -240, 360)));
  if (ends > 0 && realTime() >= ends) OnHide();
}
