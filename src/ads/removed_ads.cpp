/*
 * Decides who is spared ads, from a few saved numbers. Bought removals are bits that add up; the
 * one bought by the hour has a start and a length beside it, and onFrame ends it by the device's
 * clock. Free time from an offer is reckoned by the server's clock, carried on with the minutes
 * that pass on the device. The first hours of a new game are a separate period.
 */
#include "ads/removed_ads.h"

#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "base/cloud_save.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "server/api_manager.h"

namespace {
// 1 only those come that the player asks for; 2 and 4 not even they, he has their reward at once; 8 as 1, for a time.
enum Removed { kAsked = 1, kNone = 2, kSubscribed = 4, kForTime = 8 };
const Saved<int> bits{"key_mem_rm_ads", 0}, hoursBought{"key_mem_rm_time_ads", 0}, boughtAt{"key_mem_rm_timebuy_ads", 0};
const Saved<int> freeMinutes{"ads_remove_inval", 0, travels}, freeSince{"ads_remove_inval_tbegin", 0, travels};  // by the server's clock
const Saved<int> firstStart{"time_start_noads_fi", 0};

// A removal that ends, or is paid for by the month, must not last for ever on the next machine.
const CloudValue removed{"stateRemoveAds", 1, [] { return Json(int((bits & (kAsked | kNone)) != 0)); },
                         [](const Json& all) {
                           // The cloud holds only 0 or 1, so a removal of 2 comes back as 1. With
                           // 0 hours it is set without an end.
                           if (AdsHelper* ads = AdsHelper::Instance(); ads && cloudSave::number(all, "stateRemoveAds") == 1)
                             ads->setRemoveAds(kAsked, 0, 0);
                         }};
}  // namespace

bool RemovedAds::isOff(AdKind kind) const { return isRemoveAds(0) || isNoAdsTime() || isDisableAds(kind); }
// A set bit lets the kind show: mask 5 has bits 0 and 2, so banners and films run and
// interstitials are off.
bool RemovedAds::isDisableAds(AdKind kind) const { return (ads.currConfig.maskAdsStatus & 1 << int(kind)) == 0; }

// --- bought ------------------------------------------------------------------------------------------------------------------------------
bool RemovedAds::isRemoveAds(int flagCheckGift) const { return (bits & (flagCheckGift == 1 ? kNone | kSubscribed : ~0)) != 0; }

void RemovedAds::setRemoveAds(int flag, int hours, int start) {
  if (flag <= 0) return;
  if (hours > 0) {
    constexpr int kNoTime = 9999;
    // Time that has run out is cleared first; else the new hours would be added to the old start
    // and be partly or wholly gone.
    endBoughtTime();
    // A running period keeps its start: 24 hours bought, 10 used and 24 more bought make 48 from
    // the old start, so 38 are left.
    if (!(bits & kForTime)) boughtAt = start > kNoTime ? start : int(adClock::now() / 1000);
    hoursBought += hours;  // what he still has isn't lost
    flag = kForTime;
  }
  bits = bits | flag;
  GameHelper::setRemoveAds4OpenAds(true);
  ads.hideBanner();
  ads.hideBannerCollapse(false);
  ads.hideBannerRect();
}
void RemovedAds::endBoughtTime() {
  if (!(bits & kForTime) || adClock::now() / 1000 - boughtAt < int64_t(hoursBought) * 3600) return;
  boughtAt = 0;
  hoursBought = 0;
  bits = bits & ~kForTime;
  // Another removal may still hold, and then the plugin's own ad stays off.
  if (bits == 0) GameHelper::setRemoveAds4OpenAds(false);
}
void RemovedAds::resetAdsSub() { bits = bits & ~kSubscribed; }

void RemovedAds::onFrame(float seconds) {
  constexpr float kLook = 5;
  time4CheckTimeRm += seconds;
  if (time4CheckTimeRm < kLook) return;
  time4CheckTimeRm = 0;
  endBoughtTime();
}

// --- time without ads, by the server's clock ---------------------------------------------------------------------------------------------
void RemovedAds::readServerClock(std::function<void(bool)> done) {
  constexpr int kTries = 3;
  ApiManager::getTimeOnline(
      [self = Ref(this), done](bool success, int64_t time) {
        if (self && success) {
          // Both clocks are noted together, so that isRemoveAdsInterval can add the device's
          // minutes since then to the server's time.
          self->timeOnline = int(time / 60'000);
          self->timeWhenGetOnline = adClock::minutes();
        }
        done(success && self);
      },
      kTries);
}
static int64_t freeUntil() { return int64_t(freeSince) + freeMinutes; }
void RemovedAds::removeAdsWithTimeInterval(int hours, std::function<void(bool)> done) {
  // The bare this is used only on success, which readServerClock reports only while the object
  // lives.
  readServerClock([this, hours, done](bool success) {
    if (success) {
      // Must come before the two saved values change. With 90 minutes left, 2 more hours give 210
      // minutes from now.
      int64_t left = std::max<int64_t>(0, freeUntil() - timeOnline);  // what he still has isn't lost
      freeMinutes = int(std::min<int64_t>(left + hours * 60, INT_MAX));
      freeSince = timeOnline;
    }
    done(success);
  });
}
void RemovedAds::checkRemoveAdsInterval() {
  constexpr int kMostTries = 4, kPause = 60;
  if (freeMinutes <= 0) return;
  ++countTryCheckRemoveInterval;
  readServerClock([self = Ref(this)](bool success) {
    if (self && !success && self->countTryCheckRemoveInterval < kMostTries)
      self->ads.later("checkRemoveAdsInterval", kPause, [self] { self->checkRemoveAdsInterval(); });
  });
}
bool RemovedAds::isRemoveAdsInterval() const {
  int passed = adClock::minutes() - timeWhenGetOnline;
  // Until the server has answered, timeOnline is 0 and the free time doesn't count; nor does it if
  // the device's clock was turned back behind the last answer.
  if (freeMinutes <= 0 || timeOnline <= 0 || passed < 0) return false;
  return int64_t(timeOnline) + passed < freeUntil();
}

// --- the first hours ---------------------------------------------------------------------------------------------------------------------
void RemovedAds::setStartTimeNoAds() { firstStart = adClock::minutes(); }
bool RemovedAds::isNoAdsTime() const {
  constexpr int64_t kMinutes = 240;
  return adClock::since(int64_t(firstStart) * 60'000) / 60'000 <= kMinutes;
}
