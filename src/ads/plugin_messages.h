// What the device's plugin tells of ads by messages: its own ad at the start wants to show, or was seen and paid; how the player answered
// when he was asked for his consent.
#pragma once
#include "engine/core/object.h"

class GameAdsHelperBridge : public Component {
 public:
  void onCreate() override;

 private:
  static void showOpenAd();
  static void onOpenAdPaidEvent(const std::string& text);
  static void requestIDFACallBack(const std::string& text);
};
