// Interstitials between screens and runs, and the second one that may follow an ad. The configuration says from when on, how often, how
// long after each other and from which networks.
#pragma once
#include "ads/ad_screen.h"

class AdNetworks;
class LoadingAdsCtr;
class RemovedAds;

class Interstitials : public Trackable {
 public:
  explicit Interstitials(AdsHelper& helper);

  bool showFull(const std::string& placement, int level, AdCallBack report, const FullOptions& how);
  void loadFull4ThisTurn(const std::string& placement, bool isSplash, int level, int typeImg, bool ischecknumover, AdCallBack report);
  bool isFull4Show(const std::string& placement, bool isAll);

  // The operator's own, where no network has one. False: he has none either.
  inline static std::function<bool(const AdCallBack& hear)> showOwn;

  // The second one, which comes so many milliseconds after the first has begun, or at its end.
  using Request = AdScreen::Request;
  static constexpr int kSecondDelay = 2000;
  bool showFull2(const Request& request, int timeDelay);
  std::string full2WillShow(const std::string& placement, int level);
  void loadFull2(const std::string& placement, int level);

  int levelCurr4Full = 0;  // of the last request
  int64_t timeOpenSession = 0;

 private:
  enum class Verdict { no, notYet, imageOnly, yes };  // imageOnly: too soon for all but the short lists of networks
  bool isOff() const;
  bool isTooEarlyForFull(int level, int64_t sinceFirst) const;
  int requestsForFull(int level) const;
  const NetworkOrder& fullOrder(int level);
  Verdict checkShowFull(bool isSplash, int level, bool isCheckDeltaTime);
  bool showFullCircle(const Request& request);
  void onFirstShown(const Request& request);
  bool waitForFull(const Request& request);
  bool showOwnFull(const Request& request);
  Verdict checkShowFull2(int level);
  bool showFull2Circle(const Request& request, int timeDelay);
  void onShown(const AdRequest& request, const char* event, const std::string& eventOfNetwork);

  AdsHelper& helper;
  ObjectAdsCf& config;
  AdNetworks& networks;
  RemovedAds& removed;
  AdScreen& screen;

  Ref<LoadingAdsCtr> waiting;
  int deltaloverCountFull = 100, deltaloverCountFull2 = 100;  // requests since the last one; the first of all passes
  int idxFullShowCircle = 0, idxFull2ShowCircle = 0;          // whose turn it is
  int lvFullStepStart = -1, lvFullStepEnd = -1;               // the levels whose order that counts in
};
