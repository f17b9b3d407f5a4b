// What ads bring in: each paid one is told to attribution and analytics, and a running sum is told whenever it is worth it.
#include <charconv>

#include "base/lower_case.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/attribution.h"
#include "sdk/fir_helper.h"

namespace {
const Saved<int> perPostAdVa{"mem_va_of_ad_postfir", 100, remoteStrictAs("cf_per_post_adva")};  // percent of it that is told
constexpr float ValueDailyAdRevenew = 0.003f;

// Since the sum was last told: the main network's in its own small units, that of the others in whole ones.
const Saved<float> admobSum{"mem_paid_admob_ltv", 0}, maxSum{"mem_paid_max_ltv", 0};

// A divisor below 1 is replaced by its initial value, which also keeps a zero from dividing.
double inWhole(double value) { return value / (AdmobRevenewDivide >= 1 ? AdmobRevenewDivide.get() : AdmobRevenewDivide.initial); }
// to_chars writes the shortest text that reads back as the same number, with a point in any
// locale. It adds no closing zero, so the string is built from the two ends.
std::string asText(double value) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

// Once analytics is ready; an ad that it can't be told of then isn't summed either.
void report(EventParameters parameters, const Saved<float>& sum, double value) {
  FIRhelper* helper = FIRhelper::Instance();
  if (!helper) return;
  constexpr double kSoon = 0.005, kPatience = 3;
  // The sum is captured by reference and used after report has returned, so it has to be one of
  // the two lasting sums above, never a local.
  auto tell = [parameters = std::move(parameters), &sum, value] {
    // Looked up again, because seconds may have passed since report was called. There is one try:
    // if analytics isn't ready now, the ad is dropped.
    FIRhelper* helper = FIRhelper::Instance();
    if (!helper || helper->statusInitFir != 1) return;
    // The address tells which sum it is: the main network's loses any fraction of its small units,
    // the other keeps its fractions.
    sum = &sum == &admobSum ? std::trunc(float(sum + value)) : float(sum + value);
    double total = maxSum + inWhole(admobSum);
    analyticsService().send("ad_impression", parameters);
    // For example 0.002 stays in the sum and is told with the next ad: another 0.002 makes 0.004,
    // which is above 0.003. Both sums then start again from zero, since the total holds both.
    if (total < double(ValueDailyAdRevenew)) return;
    admobSum = 0;
    maxSum = 0;
    analyticsService().send("Daily_Ads_Revenue", {{"value", asText(total)}, {"currency", "USD"}});
  };
  runOnMain(tell, helper->statusInitFir == 1 ? kSoon : kPatience);
}
}  // namespace

void FIRhelper::logEventAdsPaidAdmob(int typeAds, const std::string& adunitId, int precisionType, const std::string& currencyCode,
                                     int64_t valueMicros) {
  static const std::map<int, const char*> kFormats = {{0, "banner"}, {1, "cl"},   {2, "rect"},    {3, "ntfull"},
                                                      {4, "full"},   {5, "gift"}, {10, "openad"}, {11, "native"}};
  logInfo("trokit: fir logEventAdsPaidAdmob typeAds=" + std::to_string(typeAds) + ", adunitId=" + adunitId + ", precisionType=" +
          std::to_string(precisionType) + ", currencyCode=" + currencyCode + " valueMicros=" + std::to_string(valueMicros));
  // An unknown type gives an empty format, where at alone would throw.
  std::string format = kFormats.contains(typeAds) ? kFormats.at(typeAds) : "";
  // Whole numbers, multiplied before the division: at 50 percent 1501 becomes 750, while dividing
  // first would lose everything below 100.
  int64_t value = valueMicros * perPostAdVa / 100;
  if (isLogAdmobRevenueAppsFlyer == 1)
    attributionService().logAdRevenue(
        {"googleadmob", "googleadmob", inWhole(double(value)), currencyCode, {{"ad_unit", adunitId}, {"ad_type", format}}});
  report({{"ad_platform", "admob"},
          {"ad_source", "admob"},
          {"ad_unit_name", adunitId},
          {"ad_format", format},
          {"value", asText(inWhole(double(value)))},
          {"currency", "USD"}},
         admobSum, double(value));
}

void FIRhelper::logEventAdsPaidMax(const PaidAd& ad) {
  double revenue = perPostAdVa * ad.revenue / 100;
  // In small letters, so that the search for "google" and "admob" below finds them however the
  // network is written.
  std::string network = lowerCase(ad.network);
  ReportValues values = {{"ad_unit", ad.unitId}, {"ad_type", ad.format}};
  // A copy, so that the country and placement go only with the first report and not with the one
  // for the main network.
  ReportValues more = values;
  more["country"] = ad.country;
  more["placement"] = ad.networkPlacement;
  attributionService().logAdRevenue({network, "applovinmax", revenue, "USD", more});
  // With the switch on, an ad from these networks is told to attribution a second time under the
  // main network's name, with the same revenue. The sum below still takes it once.
  if (isLogAdmobRevenueAppsFlyerinMe == 1 && (network.find("google") != network.npos || network.find("admob") != network.npos))
    attributionService().logAdRevenue({"googleadmob", "googleadmob", revenue, "USD", values});
  report({{"ad_platform", "AppLovin"},
          {"ad_source", ad.unitId},
          {"ad_unit_name", ad.unitName},
          {"ad_format", ad.format},
          {"value", asText(revenue)},
          {"currency", "USD"}},
         maxSum, revenue);
}
