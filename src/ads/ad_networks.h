// Which networks there are, by the numbers under which orders name them, and whose turn it is.
#pragma once
#include "engine/core/ref.h"
#include "sdk/ad_layer.h"

class AdsBase;

enum { kAdmob = 0, kIron = 3, kMax = 6, kMyTarget = 8, kYandex = 9, kAdmobLow = 10, kMaxLow = 11, kTopon = 12, kMaxMy = 60 };
enum { kAdmobNative = 20, kAdmobOpen = 21, kMaxMyOpen = 61 };  // formats of another; kMaxMy itself stands for its native interstitials

class AdNetworks : public Trackable {
 public:
  explicit AdNetworks(ObjectAdsCf& config) : config(config) {}

  struct Network {
    int type;
    Ref<AdsBase> ads;
  };
  std::vector<Network> listAds;
  bool isinitCall = false;  // they have begun

  void enter(int type, const Ref<AdsBase>& ads);
  void initAds();
  AdsBase* getAdsFromId(int type);                                                  // none: it isn't there, or off
  static bool checkAdShowIsSame(const std::string& one, const std::string& other);  // two names of one network, or of its relatives

  // Reads the orders from the configuration: anew when its special conditions have changed, or always.
  void checkSpecialCon(bool isForceNew);
  NetworkOrder bnOrder;        // the others stay in the configuration
  int fullDeltalTimeCurr = 0;  // milliseconds between two interstitials

  // Those that take turns, from that one on, and then the rest.
  static std::vector<int> inTurn(const NetworkOrder& order, int first);
  // Asks one after another until one shows an ad. Each that had its turn moves on whose turn it is.
  static bool showInTurn(const NetworkOrder& order, int& turn, const std::function<bool(int type)>& show);
  // Asks one after another until one has loaded an ad.
  using Load = std::function<bool(int type, AdsBase&, const AdCallBack&)>;  // false: this one has no such ads
  void loadInTurn(std::vector<int> types, Load load, AdCallBack report);
  // Has one an ad? isAll: also of those that don't take turns.
  bool isLoaded(const NetworkOrder& order, bool isAll, const std::function<bool(AdsBase&)>& loaded);

 private:
  void fitOrders();  // to the networks that are there

  ObjectAdsCf& config;
  int specialStartCurr = 0, specialEndCurr = 0;
};
