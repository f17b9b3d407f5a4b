/*
 * Chooses which provider of audio ads plays next and when one may play at all. The providers are
 * gathered by type on creation, and on start a text of settings becomes the order in which they
 * are asked. A request passes the switch, the number of interstitials seen and the pause since the
 * last ad, and then goes to the first provider that is willing.
 */
#include "ads/absent_networks/ad_audio_helper.h"

#include "ads/ad_counts.h"
#include "ads/inworld/turns.h"
#include "base/saved.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "sdk/sdk_util.h"

static const Saved<int> audioIsOn{"cf_adaudio_enable", 1, remoteStrict}, secondsBetweenAudio{"cf_adaudio_deltatime", 90, remoteStrict},
    mostOfAudiomob{"cf_count_show_aodiomob", 3, remoteStrict},
    fullsBeforeAudio{"cf_adaudio_cofull", 3, remoteStrict};  // so many interstitials come first; on the canvas none unless told

class OdeeoAd : public BaseAdAudio {
 public:
  AdAudioType typeAdAudio() const override { return AdAudioType::Odeeo; }
  void show() override { logInfo("trokit: adau Odeeo show"); }
  void hideAds() override { object->setActive(false); }
};
class AudiomobAd : public BaseAdAudio {
 public:
  int CountShow = 0;
  AdAudioType typeAdAudio() const override { return AdAudioType::Audiomob; }
  bool isShow() const override { return CountShow < mostOfAudiomob; }
  void show() override { logInfo("trokit: adau AudiomobAd show"); }
  void hideAds() override { object->setActive(false); }
};
COMPONENT(BaseAdAudio, Component)
COMPONENT(OdeeoAd, BaseAdAudio)
COMPONENT(AudiomobAd, BaseAdAudio)
COMPONENT(AdAudioHelper, Component, listAdRes)

AdAudioHelper* AdAudioHelper::Instance() { return instance.get(); }

void AdAudioHelper::onCreate() {
  // Only the first helper stays. A second one is destroyed before it gathers any providers.
  if (instance) return ::destroy(*object);
  instance = this;
  // emplace keeps the first provider of a type; a second one of the same type is ignored.
  for (Ref<BaseAdAudio> provider : listAdRes) listAdUse.emplace(int(provider->typeAdAudio()), provider);
}
void AdAudioHelper::onStart() { initListAdAu(saved::read("cf_list_adaudio", std::string("0,1,0"))); }

void AdAudioHelper::initListAdAu(const std::string& text) {
  std::vector<int> there;
  for (Ref<BaseAdAudio> provider : listAdRes) there.push_back(int(provider->typeAdAudio()));
  // Switched off, the list is empty and nobody is asked. The types in the list have to be in
  // listAdUse, since show looks them up there without a check.
  ListTypeAdUse = audioIsOn == 1 ? turnsOf(text, there) : std::vector<int>();
}

void AdAudioHelper::show(Where where) {
  if (!instance || audioIsOn != 1) return;
  int most = where == Where::onCanvas && !fullsBeforeAudio.exists() ? 0 : fullsBeforeAudio;
  // The count must be above the limit: with 3, the fourth interstitial opens the way, and with 0
  // the first.
  if (adCounts::fullsSeen <= most) return;
  // 90 seconds become 90,000 milliseconds, counted in 64 bits. Before any ad tShowAd is 0, so the
  // first one needn't wait.
  if (SdkUtil::CurrentTimeMilis() - instance->tShowAd < secondsBetweenAudio * int64_t(1000)) return;
  // As many tries as the list is long, so the search ends even when no provider is willing, and an
  // empty list asks none.
  for (size_t tries = instance->ListTypeAdUse.size(); tries > 0; --tries) {
    Ref<BaseAdAudio> provider = instance->listAdUse[nextOf(instance->ListTypeAdUse, instance->idxShow)];
    if (provider->isShow()) return provider->show();
  }
}
void AdAudioHelper::hide() {
  if (!instance) return;
  for (auto& [type, provider] : instance->listAdUse) provider->hideAds();
}
void AdAudioHelper::onShowAd() { tShowAd = SdkUtil::CurrentTimeMilis(); }
