/*
 * A ready ad seen by onFrame, three real seconds (the game is frozen) or giveUp leads to end,
 * which empties _cb and hides the sign before calling back, so the callback runs once and may show
 * it again.
 */
#include "ads/loading_ads.h"

#include "ads/ads_helper.h"

COMPONENT(LoadingAdsCtr, Component)

void LoadingAdsCtr::showPgr(const std::string& name, onSHowPgr callback) {
  placement = name;
  _cb = std::move(callback);
  object->setActive(true);
  object->parent()->setActive(true);
}
void LoadingAdsCtr::onEnable() {
  freeze.hold();
  run(closeMy());
}
void LoadingAdsCtr::onFrame(float) {
  AdsHelper* ads = AdsHelper::Instance();
  if (_cb && ads && ads->isFull4Show(placement, true)) end(1);
}
Routine LoadingAdsCtr::closeMy() {
  co_await realSeconds(3);
  end(0);
}
void LoadingAdsCtr::end(int result) {
  onSHowPgr callback = std::exchange(_cb, nullptr);
  object->setActive(false);
  object->parent()->setActive(false);
  if (callback) callback(result);  // who may show it again
}
