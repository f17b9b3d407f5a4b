#include "ui/watch_film.h"

#include "ads/ads_helper.h"
#include "data/data_manager.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "sdk/game_res.h"
#include "sdk/sdk_manager.h"
#include "ui/ui_manager.h"

bool hasFilmsToday() {
  AdsHelper* ads = AdsHelper::Instance();
  return !ads || ads->hasFilmsToday();
}
void tellNoFilm() { UIManager::Instance()->ShowToast(hasFilmsToday() ? "no_ads" : "no_more_films"); }

void tellInFight(const Gifts& gifts) {
  if (UIManager::Instance()->inFight()) DataManager::showGifts({}, false, gifts);
}

// On each button that shows one: out when the day has no more, unless it does without and hides the sign of a film.
class FilmButton : public Component {
 public:
  void onFrame(float) override { get<Button>()->spent = !hasFilmsToday() && object->child("Icon")->active(); }
};
COMPONENT(FilmButton, Component)

// Films may be asked for one after another, and the next takes a moment to load: the game waits for it once, then says that there is none.
static Routine askAgain(std::string placement, AdCallBack report) {
  constexpr float kPatience = 1;
  SDKManager* sdk = SDKManager::Instance();
  if (sdk) sdk->showWait4ShowFull();
  double end = realTime() + kPatience;
  const std::string* name = &placement;
  co_await nextFrame();
  co_await until([end, name] { return realTime() >= end || AdsHelper::Instance()->isGift4Show(*name, true); });
  if (sdk) sdk->closeWaitShowFull();
  if (AdsHelper::Instance()->showGift(placement, GameRes::LevelCommon(), report) < 0) tellNoFilm();
}
void watchFilm(const char* placement, std::function<void()> rewarded) {
  AdsHelper* ads = AdsHelper::Instance();
  auto report = [rewarded, seen = std::make_shared<bool>(false)](AD_State state) {
    using S = AD_State;
    if (state == S::AD_SHOW) *seen = true;
    if (state == S::AD_REWARD_OK) rewarded();
    if (state == S::AD_SHOW_FAIL || (state == S::AD_SHOW_MISS_CB && !*seen)) tellNoFilm();  // it was promised, and didn't come
  };
  enum { kNotNow = -1, kNone = -2 };
  int answer = ads ? ads->showGift(placement, GameRes::LevelCommon(), report) : kNone;
  if (ads && hasFilmsToday() && (answer == kNotNow || answer == kNone))
    ads->run(askAgain(placement, report));
  else if (answer < 0)
    tellNoFilm();
  else if (SDKManager* sdk = SDKManager::Instance(); sdk && ads->isShowing())
    sdk->showWait4ShowFull();  // it was promised, and may take a moment
}
