// Where an install came from, and what it earned: the game's side of the install-attribution service.
#pragma once
#include "base/saved.h"
#include "engine/core/object.h"
#include "sdk/reports.h"

class AttributionService {
 public:
  virtual ~AttributionService() = default;
  virtual void start(const std::string& devKey, const std::string& appID) = 0;
  virtual void logEvent(const std::string& name, const ReportValues& values) = 0;
  struct Revenue {
    std::string network, mediation;  // who brought the ad, and who chose it
    double revenue = 0;
    std::string currency;
    ReportValues values;
  };
  virtual void logAdRevenue(const Revenue& revenue) = 0;
  virtual void crossPromotion(bool, const std::string&, const std::string&, const ReportValues&) {}  // tapped or seen, game, campaign
};
AttributionService& attributionService();  // the stand-in writes analytics.log into the data folder
void useAttributionService(AttributionService* other);

// How paid ads are told of, as remote configuration has it by country.
inline const Saved<int> AdmobRevenewDivide{"ad_va_divide", 1'000'000'000};
inline const Saved<int> isLogAdmobRevenueAppsFlyer{"is_log_admob_va2af", 1}, isLogAdmobRevenueAppsFlyerinMe{"is_log_admob_va2af_me", 1};

class AppsFlyerHelperScript : public Component, public AttributionSink {
 public:
  static AppsFlyerHelperScript* Instance();  // the first one created

  inline static const Saved<int> mediaType{"mem_mediatype", 10};  // where the install came from

  void LogEvent(AdjustEvent, const ReportValues&) override {}  // a second service, which this game doesn't use
  void logEvent(const std::string& name, const ReportValues& values) override { attributionService().logEvent(name, values); }

  void onConversionDataSuccess(const std::string& conversionData);  // JSON: where the install came from

  void onCreate() override;
  void onStart() override;
  void onDestroy() override;

 private:
  inline static Ref<AppsFlyerHelperScript> instance;
  int isLogCon = 1;  // so many of them go on to the event log
};
