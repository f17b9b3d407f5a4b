/*
 * Runs the popups for rating, updating, a lost connection, language and age, and reads the
 * packaged reminders. The first three are only hidden when closed and can be shown again, while
 * the language and age prompts destroy themselves. Those two form a chain: language hands over to
 * age if promptsWanted has the 2 set, and whichever comes last shows the ad and tells SDKManager.
 */
#include "sdk/prompts.h"

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "sdk/ad_layer.h"
#include "sdk/country_codes.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"
#include "sdk/languages.h"
#include "sdk/sdk_manager.h"

COMPONENT(PopupRateCtl, Component, stars, starButtons, Rate, Close)
COMPONENT(UpdateGameController, Component, txtTitle, txtDes, btUpdate, btClose)
COMPONENT(PopupNoConnectionCtr, Component, title, msgtxt, btClose)
COMPONENT(WrapperChoiseLang, Component, btClose, choices)
COMPONENT(WrapperChoiseAge, Component, Agetxt, btClose, LeftBtn, RightBtn, minValue, maxValue, currValue, TimeAutoClose)
RECORD(NotiData, id, hour, minus, repeat, titleNoti, msgNoti)
RECORD(NotifyObject, ver, data)

// --- rating ------------------------------------------------------------------------------------------------------------------------------
void PopupRateCtl::onCreate() {
  for (size_t i = 0; i < starButtons.size(); ++i) starButtons[i]->click.listen(*this, [this, i] { onclickStar(int(i) + 1); });
  Rate->click.listen(*this, [this] { onClickRate(); });
  Close->click.listen(*this, [this] { object->setActive(false); });
}
void PopupRateCtl::onclickStar(int count) {
  // Counts from 1, while the pictures count from 0: with 3, pictures 0 to 2 are lit. onEnable
  // passes 0, so a reopened popup starts with none.
  countStar = count;
  for (size_t i = 0; i < stars.size(); ++i) stars[i]->object->setActive(int(i) < count);
}
void PopupRateCtl::onClickRate() {
  // Without a star nothing is logged, yet the popup still closes and counts as done. Only 4 stars
  // or more lead on to rate().
  if (countStar > 0) FIRhelper::logEvent("game_rate_" + std::to_string(countStar));
  if (countStar > 3) GameHelper::Instance()->rate();
  done = 1;
  object->setActive(false);
}

// --- a newer version ---------------------------------------------------------------------------------------------------------------------
void UpdateGameController::onCreate() {
  btUpdate->click.listen(*this, [this] { onClickUpdate(); });
  btClose->click.listen(*this, [this] { object->setActive(false); });
}
void UpdateGameController::showUpdate(int status, const std::string& gameId, const std::string& link, const std::string& title,
                                      const std::string& text) {
  constexpr size_t kTooShort = 3;
  statusUpdate = status;
  gameidUpdate = gameId;
  linkUpdate = link;
  // Status 2 leaves no way to close the popup, so it has to be hidden for 2 and brought back for
  // the others.
  btClose->object->setActive(status != 2);
  // A text of up to 3 characters counts as not given, and the label keeps what it had.
  if (title.size() > kTooShort) txtTitle->text = title;
  if (text.size() > kTooShort) txtDes->text = text;
  object->setActive(true);
}
void UpdateGameController::onClickUpdate() {
  // Any other status leaves the popup open behind the page, so a player who comes back without
  // updating meets it again.
  if (statusUpdate == 1) object->setActive(false);
  if (linkUpdate.size() > 3)
    GameHelper::Instance()->gotoLink(linkUpdate);
  else
    GameHelper::Instance()->gotoStore(gameidUpdate);
}

// --- no connection -----------------------------------------------------------------------------------------------------------------------
void PopupNoConnectionCtr::onCreate() {
  btClose->click.listen(*this, [this] { object->setActive(false); });
}
void PopupNoConnectionCtr::show(const std::string& heading, const std::string& message) {
  constexpr size_t kTooShort = 5;
  // Up to 5 characters count as no text, and the translated one is used instead.
  title->text = heading.size() > kTooShort ? heading : MutilLanguage::getStringWithKey("levels_offline_title");
  msgtxt->text = message.size() > kTooShort ? message : MutilLanguage::getStringWithKey("levels_offline_text");
  object->setActive(true);
}

// --- language and age --------------------------------------------------------------------------------------------------------------------
static constexpr const char* kPromptAd = "full_chooseage";
void prompts::preloadAd() {
  // The same flag decides here and in showAd, so both must read it alike: 0 or below means no ad
  // at all, and otherwise one less is passed on, 3 becoming 2.
  if (int flag = adLayer().placementFlag(kPromptAd, 3); flag > 0)
    adLayer().loadFull4ThisTurn(kPromptAd, false, GameRes::LevelCommon(), flag - 1, false, {});
}
void prompts::showAd() {
  if (int flag = adLayer().placementFlag(kPromptAd, 3); flag > 0) adLayer().showFull(kPromptAd, 99, {}, {.typeShowImg = flag - 1});
}

void WrapperChoiseLang::onStart() {
  std::vector<std::string> languages = MutilLanguage::languages();
  choices->show(int(languages.size()), [&](Object& cell, int i) {
    // A copy for the listener below: the list of languages is gone once onStart returns, long
    // before a tap.
    std::string language = languages[i];
    cell.child("Flag")->get<Image>()->picture =
        FlagManager::Instance().getFlagSprite(CountryCodeUtil::convertToCountryCode(language), "gb");
    cell.getInChildren<Label>()->text =
        MutilLanguage::getStringWithKey("language_name_" + language, StateCapText::None, FormatText::None, {}, language);
    cell.getInChildren<Button>()->click.listen(*this, [this, language] { choose(language); });
  });
  if (btClose) btClose->click.listen(*this, [this] { onClose(); });
}
void WrapperChoiseLang::choose(const std::string& language) {
  MutilLanguage::Instance().setLang(language);
  onClose();
}
void WrapperChoiseLang::onClose() {
  // A tap on a language and one on the close button both end here; only the first may go on, or
  // the next step would run twice.
  if (std::exchange(isCallAction, true)) return;
  // The ad is left to the age prompt when that follows, so the chain shows it once, at its end.
  if (SDKManager::promptsWanted & 2) {
    SDKManager::Instance()->showAgePrompt();
  } else {
    prompts::showAd();
    SDKManager::Instance()->onCloseLangAge(1);
  }
  destroy(*object);
}

void WrapperChoiseAge::onStart() {
  // Stands until the first tap. From the default of 18 that shows 17 or 19.
  Agetxt->text = "---";
  LeftBtn->click.listen(*this, [this] { step(-1); });
  RightBtn->click.listen(*this, [this] { step(1); });
  if (btClose) btClose->click.listen(*this, [this] { onClose(); });
  // The timer isn't cancelled by a tap on close; isCallAction makes whichever comes second do
  // nothing.
  if (TimeAutoClose > 5) later("AutoClose", float(TimeAutoClose), [this] { onClose(); });
}
void WrapperChoiseAge::step(int by) {
  // Stops at the ends instead of wrapping: with the default range, 99 stays 99 on another step up.
  currValue = std::clamp(currValue + by, minValue, maxValue);
  Agetxt->text = std::to_string(currValue);
}
void WrapperChoiseAge::onClose() {
  if (std::exchange(isCallAction, true)) return;
  prompts::showAd();
  SDKManager::Instance()->onCloseLangAge(2);
  destroy(*object);
}

// --- reminders ---------------------------------------------------------------------------------------------------------------------------
NotifyObject NotifyObject::packaged() {
  NotifyObject notices;
  constexpr const char* kPath = "LocalNotify/Android/dataNotify";
  // Without the packaged file the result is empty, with ver 0, rather than an error.
  if (!assetFile(kPath, {".json"}).empty()) fromJson(notices, readAssetJson(kPath), kPath);
  return notices;
}
std::map<std::string, NotiData> NotifyObject::getGroupNoti() const {
  std::map<std::string, NotiData> byTime;
  for (const NotiData& each : data) {
    char time[32];
    // The zeros in front make the map's order by text that of the day as well: "9:05" would come
    // after "10:00", "09:05" comes before it. Two ints of any size need at most 24 bytes here.
    std::snprintf(time, sizeof time, "%02d:%02d", each.hour, each.minus);
    // Leaves an entry that is already there; an assignment would let the last one win.
    byTime.try_emplace(time, each);
  }
  return byTime;
}
// No reminders give an empty text, not "[]".
std::string NotifyObject::data2String() const { return data.empty() ? "" : toJson(data, JsonStyle::fields).dump(); }
