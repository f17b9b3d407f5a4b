/*
 * Runs the splash bar and the loading of the game scene side by side. onFrame moves the bar,
 * starts load at 20 % and lets the scene open at 85 %. After that load hands over to the manager;
 * if no load was begun, finish does so when the time is up.
 */
#include "sdk/splash.h"

#include "engine/core/ahead.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/languages.h"
#include "sdk/sdk_manager.h"

COMPONENT(SplashLoadingCtr, Component, imgFill, txtFill)

constexpr float kFastShare = 0.75f;  // of the time, for the first 90 %

void SplashLoadingCtr::showLoading(float time) {
  stretch(*object);
  SDKManager::Instance()->isAllowShowFirstOpen = false;
  toTimeWait = std::clamp(time, 2.0f, 10.0f);
  timeRun = 0;
  kTime = 1;
  isLoadNext = isFinishSplash = false;
  imgFill->amount = 0;
  showPercent(0);
  for (const char* next : {"Prefabs/UI/Screen/MainUI", "Scenes/Game", "Level", "Prefabs/UI/Screen"}) readAhead(next);
}
void SplashLoadingCtr::showPercent(int percent) { txtFill->text = std::to_string(percent) + "%"; }

void SplashLoadingCtr::onFrame(float time) {
  if (isFinishSplash) return;
  // Once the scene may open but isn't done, the bar slows to three quarters of its speed.
  bool loading = asyncLoadNext && !asyncLoadNext->done;
  if (!loading)
    kTime = 1;
  else if (asyncLoadNext->allowed)
    kTime = 0.75f;
  timeRun += time * kTime;
  float fast = kFastShare * toTimeWait;
  // With 4 seconds the fast part lasts 3: at 1.5 s the bar stands at 0.45, at 3 s at 0.9, at 3.5 s
  // at 0.95.
  float fill = timeRun <= fast ? timeRun * 0.9f / fast : 0.9f + (timeRun - fast) * 0.1f / (toTimeWait - fast);
  imgFill->amount = std::min(1.0f, fill);
  // While a scene load exists the bar stops at 99, and load itself shows the 100.
  int percent = std::min(asyncLoadNext ? 99 : 100, int(100 * imgFill->amount));
  showPercent(percent);

  if (timeRun >= toTimeWait) {
    isFinishSplash = true;
    SDKManager::Instance()->isAllowShowFirstOpen = true;
    if (asyncLoadNext)
      asyncLoadNext->allowed = true;
    else
      finish();
  } else if (!isLoadNext && percent >= 20) {
    isLoadNext = true;
    if (SDKManager::Instance()->IndexSceneLoading > 0) SDKManager::Instance()->run(load(this));
  } else if (percent >= 85 && asyncLoadNext) {
    asyncLoadNext->allowed = true;
  }
}

void SplashLoadingCtr::finish() {
  // Kept in a local, since the manager's call may destroy this component along with its object.
  Ref<Object> splash = object;
  SDKManager::Instance()->onSplashFinishLoding(true);
  if (splash) destroy(*splash);
}

// Runs on the manager, and without the splash if need be: that may go with the first scene.
Routine SplashLoadingCtr::load(Ref<SplashLoadingCtr> splash) {
  std::shared_ptr<SceneLoad> loading = loadScene("Scenes/Game");
  // Holds the scene back until onFrame allows it.
  loading->allowed = false;
  splash->asyncLoadNext = loading;
  SceneLoad* watched = loading.get();
  co_await until([watched] { return watched->done || watched->failed; });
  if (loading->failed) {
    logWarning("trokit: the game scene could not be opened");
    if (splash) splash->sayItFailed();
    co_return;
  }
  logInfo("trokit: splash loading 3");
  if (splash) splash->showPercent(100);
  co_await seconds(0.01f);
  SDKManager::Instance()->onSplashFinishLoding(bool(splash));
  if (splash) destroy(*splash->object);
}
void SplashLoadingCtr::sayItFailed() {
  // Stops onFrame, which would write a percentage over the message.
  isFinishSplash = true;
  txtFill->text = MutilLanguage::getStringWithKey("load_failed", StateCapText::None, FormatText::None, {}, "The game can't be opened");
}
