// Networks that orders may name, and that aren't there: whoever asks one hears at once that it has nothing.
#include "ads/networks/ads_base.h"

namespace {
struct AdsAdmob : AdsBase {  // the main network's first form; with its slot filled, the second one is in use
  std::string getname() override { return "adsmob"; }
};
struct AdsIron : AdsBase {
  std::string getname() override { return "iron"; }
};
struct AdsMaxMy : AdsBase {
  std::string getname() override { return "adsmaxMy"; }
};
struct AdsMyTarget : AdsBase {
  std::string getname() override { return "mytarget"; }
};
struct AdsMyYandex : AdsBase {
  std::string getname() override { return "myYandex"; }
};
struct AdsToponMe : AdsBase {
  std::string getname() override { return "topon"; }
};
COMPONENT(AdsAdmob, AdsBase)
COMPONENT(AdsIron, AdsBase)
COMPONENT(AdsMaxMy, AdsBase)
COMPONENT(AdsMyTarget, AdsBase)
COMPONENT(AdsMyYandex, AdsBase)
COMPONENT(AdsToponMe, AdsBase)
}  // namespace
