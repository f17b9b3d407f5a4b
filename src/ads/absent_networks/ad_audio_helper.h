// Ads that are only heard, beside the game. It is ready for two services, but neither plays any yet, and nothing asks for one.
#pragma once
#include <map>

#include "engine/core/object.h"

enum class AdAudioType { Odeeo, Audiomob };

class BaseAdAudio : public Component {
 public:
  virtual AdAudioType typeAdAudio() const = 0;
  virtual bool isShow() const { return true; }  // would it take its turn now?
  virtual void show() = 0;
  virtual void hideAds() = 0;
};

class AdAudioHelper : public Component {
 public:
  static AdAudioHelper* Instance();

  std::vector<Ref<BaseAdAudio>> listAdRes;

  enum class Where { onCanvas, byOffset };
  static void show(Where where);  // by the next provider, when the last one is long enough ago
  static void hide();

  void initListAdAu(const std::string& text);  // "0,1,0": who is asked in turn
  void onShowAd();                             // a provider tells that one began, or ended

  void onCreate() override;
  void onStart() override;

 private:
  inline static Ref<AdAudioHelper> instance;
  std::map<int, Ref<BaseAdAudio>> listAdUse;
  std::vector<int> ListTypeAdUse;
  size_t idxShow = 0;
  int64_t tShowAd = 0;
};
