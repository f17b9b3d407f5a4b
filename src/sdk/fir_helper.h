// Starts analytics and remote configuration, once a launch. Every feature reports what the player does through logEvent; events from
// before the service is ready wait for it. The fetched configuration is parsed into the settings and the ad configuration.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "sdk/services.h"

class FIRhelper : public Component {
 public:
  static FIRhelper* Instance();

  static void logEvent(const std::string& name, const EventParameters& parameters = {});
  static void setUserProperty(const std::string& name, const std::string& value);

  // An ad brought in so much: format (0 banner, 1 collapsible, 2 rectangle, 3 native interstitial, 4 interstitial, 5 film that pays, 10 at
  // the start, 11 native), its unit's id, how sure the network is, and the value in millionths.
  static void logEventAdsPaidAdmob(int typeAds, const std::string& adunitId, int precisionType, const std::string& currencyCode,
                                   int64_t valueMicros);
  struct PaidAd {
    std::string unitId, unitName, network, format;
    double revenue = 0;  // in dollars
    std::string country, networkPlacement;
  };
  static void logEventAdsPaidMax(const PaidAd& ad);  // the same from networks that share one auction

  // A remote value, once a parse has begun in this launch; the default before, and when it is missing.
  static std::string FirConfigGet(const std::string& key, const std::string& initial);
  static int64_t FirConfigGet(const std::string& key, int64_t initial);

  // The parser of the game's own keys, and the end of a complete parse.
  inline static Event<> OnParseGameKeys, CBGetconfig;

  void onCreate() override;
  void onStart() override;

  int statusInitFir = 0;  // 1: the service takes events
  inline static int isFetchConfig = 0;

  static void checkUpdate();  // offers a newer version when one was announced

 private:
  inline static Ref<FIRhelper> instance;
  void InitializeFirebase();
  void fetchRemote(bool ok, const std::string& status);
};

// What goes with all events of a player. It is told to the service when it has changed, before the next event:
//   static const UserProperty level{"level", [] { return std::to_string(GameRes::GetLevel(Level_type::Normal)); }};
struct UserProperty {
  UserProperty(const char* name, std::function<std::string()> value);
};

// Counters that go with analytics.
namespace AnalyticCommonParam {
inline const Saved<int> countShowAdsFull{"analy_pr_countShowAdsFull", 0}, countShowAdsGift{"analy_pr_countShowAdsGift", 0};
}
