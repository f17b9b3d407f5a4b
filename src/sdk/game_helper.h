// Knows the device: its id, country, language and advertising id, and wraps the plugin's calls that other parts need.
#pragma once
#include <string>

#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

enum class Type_vibreate { Vib_Max, Vib_Error, Vib_Success, Vib_Waring, Vib_Light, Vib_Medium, Vib_Heavy, Vib_Min };

class GameHelper : public Component {
 public:
  static GameHelper* Instance();  // the first one created

  std::string deviceid, countryCode, languageCode, AdsIdentify;
  bool isAlowShowOpen = true;

  void onCreate() override;
  void onStart() override;

  void getLanguageCode();
  void getCountryCode();  // answered later
  void getAdsIdentify();  // answered later
  void HandleGetCountryCode(const std::string& code);
  void HandleGetAdsIdentify(const std::string& id);

  bool rate();             // asks for a review in the store
  static bool hasStore();  // its address was set
  void gotoStore(const std::string& appId);
  void gotoLink(const std::string& url);
  void openFanpage(const std::string& pageId);
  void Vibrate(Type_vibreate type);

  // The plugin's own ad at the start and when the app comes back.
  void setAllowShowOpenAd(bool allow);
  void setFlagAdShowing();              // whether another ad shows has changed
  void leaveForAd(float untilItOpens);  // seconds; whoever comes back from an ad's link sees no ad for that
  void onAppPause(bool away) override;
  void loadAppOpenAdFull4First();  // the interstitial that may stand in for the first one
  bool showAppOpenAdFirst();       // true: an interstitial shows
  void configAppOpenAd(int typeShow, int showat, int isShowFirstOpen, int deltime, const std::string& adid);
  static void setRemoveAds4OpenAds(bool isRemove);

  static void ChangeSettingVibrate(int value);
  static bool showCMP();                                       // the consent form, once
  inline static Event<int, const std::string&> CBRequestGDPR;  // 0: the form was shown, or won't be; 1: the consent, as its text
  static int64_t CurrentTimeMilisReal();                       // the device's local clock

 private:
  inline static Ref<GameHelper> instance;
  void allowOpenAds(bool allow);
  Routine allowOpenAdsAfter(float time);
  bool isClickAd = false;
  Running openAdsAgain;
};
