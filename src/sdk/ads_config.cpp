/*
 * Loads, saves and copies the record of ad settings and turns its texts into lists. One table ties
 * a field to its stored key, initial value, remote name and units, and gives some texts a parse
 * step. Loading and copying set the plain fields first and then run parseAll, because the lists
 * depend on the texts and the country. Saving goes the other way for the two interval lists: their
 * texts are rebuilt from the parsed entries before the rows are written.
 */
#include "sdk/ads_config.h"

#include "base/pieces.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/ad_layer.h"
#include "sdk/ad_settings.h"
#include "sdk/remote_config.h"

namespace {
using C = ObjectAdsCf;
using S = AdSetting;
// As the first unit in a row it turns remote seconds into milliseconds: 30 becomes 30'000.
// fullTimeStart has it as the second unit too, so the settings store holds that one in seconds.
constexpr int kSeconds = 1000;

// In the order in which a remote entry is read: one that holds something wrong ends there.
const AdSetting kSettings[] = {
    {&C::maskAdsStatus, "cf_mask_ads_status", 15, S::Region, "maskAdsStatus"},
    {&C::timeReloadBanner, "cf_time_reload_banner", 15, S::Region, "bnReload"},
    {&C::timeChangeCl2Banner, "cf_time_change_banner", 15, S::Region, "bnChangeCl"},
    {&C::timeAutoReloadBanner, "cf_time_autoreload_banner", -1, S::Region, "bnAutoReload"},
    {&C::timeAutoReloadBannerCl, "cf_time_autoreload_bannercl", -1, S::Region, "bnclAutoReload"},
    {&C::typeAutoReloadBannerCl, "cf_type_autoreload_bannercl", 0, S::Region, "bnclTypeAutoReload"},
    {&C::fullTotalOfday, "cf_fullTotalOfday", 200, S::Region, "fullTotalOfday"},
    {&C::fullLevelStart, "cf_fullLevelStart", 1, S::Region, "fullLevelStart"},
    {&C::fullSessionStart, "cf_fullSessionStart", 1, S::Region, "fullSessionStart"},
    {&C::fullTimeStart, "cf_fullTimeStart", 0, S::Region, "fullTimeStart", kSeconds, kSeconds},
    {&C::fullDefaultNumover, "cf_fulldefaultnumover", 1, S::Region, "defaultFullNumover"},
    {&C::fullShowPlaying, "cf_fullShowPlaying", 0, S::Region, "fullShowPlaying"},
    {&C::excluseFullrunning, "cf_full_excluse_run", "", S::Region, "fullExcluseRun", 1, 1,
     [](C& c) { c.parSerExcluseFull(c.excluseFullrunning); }},
    {&C::fullDeltatime, "cf_fullDeltatime", 30'000, S::Region, "fullDeltatime", kSeconds},
    {&C::fullImgDeltatime, "cf_fullImgDeltatime", 90'000, S::Region, "fullImgDeltatime", kSeconds},
    {&C::isLoadMaxLow, "cf_load_maxlow", 0, S::Region, "loadMaxLow"},
    {&C::giftTotalOfday, "cf_giftTotalOfday", 200, S::Region, "giftTotalOfday"},
    {&C::giftDeltatime, "cf_giftDeltatime", 5000, S::Region, "giftDeltatime", kSeconds},
    {&C::verShowBanner, "android_build_ver_show_bn", 0, S::Region, "Sdk_version_show_banner"},
    {&C::fullIntervalnumover, "cf_fullNumover", "", S::Region, "interval_showfull", 1, 1,
     [](C& c) { c.parserIntervalnumoverShow(c.fullIntervalnumover, true); }},
    {&C::fullStepLevel, "cf_fullsteplevel", "", S::Region, "steplevel_showfull", 1, 1,
     [](C& c) { c.parserFullStepLevelShow(c.fullStepLevel); }},
    {&C::stepShowBanner, "cf_step_banner", "cir:3#re:0", S::Region, "step_show_banner", 1, 1,
     [](C& c) { c.parSerStepBN(c.stepShowBanner); }},
    {&C::clIntervalnumover, "cf_clNumover", "", S::Region, "interval_showcl", 1, 1,
     [](C& c) { c.parserIntervalnumoverShow(c.clIntervalnumover, false); }},
    {&C::stepShowNative, nullptr, "", S::Region, "step_show_native", 1, 1, [](C& c) { c.parSerStepNative(c.stepShowNative); }},
    {&C::stepShowFull, "cf_step_full", "cir:3#re:0,10", S::Region, "step_show_full", 1, 1, [](C& c) { c.parSerStepFull(c.stepShowFull); }},
    {&C::stepShowGift, "cf_step_gift", "cir:3#re:0", S::Region, "step_show_gift", 1, 1, [](C& c) { c.parSerStepGift(c.stepShowGift); }},
    {&C::specialType, "cf_special_type", 0},
    {&C::specialData, "cf_special_data", ""},
    {&C::OpenAdShowtype, adKept::kOpenType, 4, S::Region, "cf_open_ad_typen"},
    {&C::OpenAdShowat, adKept::kOpenFrom, 1, S::Region, adKept::kOpenFrom},
    {&C::OpenAdIsShowFirstOpen, adKept::kOpenFirst, 1, S::Region, adKept::kOpenFirst},
    {&C::OpenAdDelTimeOpen, "cf_open_ad_deltime", 30, S::Region, "cf_open_ad_deltime"},
    {&C::OpenadLvshow, adKept::kOpenLevel, 1, S::Region, adKept::kOpenLevel},
    {&C::OpenAdTimeWaitShowFirst, "cf_open_ad_wait_first", 60, S::Region, "cf_open_ad_wait_first"},
    {&C::typeMyopenAd, "cf_type_myopenad", 0, S::Region, "cf_type_myopenad"},

    {&C::full2LevelStart, "cf_full2LevelStart", 1, S::Second, "full2LevelStartn"},
    {&C::full2Starttime, "cf_full2Starttime", 0, S::Second, "full2StartTime", kSeconds},
    {&C::full2Sessiontime, "cf_full2Sessiontime", 0, S::Second, "full2SessionTime", kSeconds},
    {&C::full2CountFull, "cf_full2CountFull", 0, S::Second, "full2CountFull"},
    {&C::full2Deltatime, "cf_full2Deltatime", 30'000, S::Second, "full2Deltatime", kSeconds},
    {&C::full2TypeShow, "cf_full2TypeShow", 3, S::Second, "full2TypeShow"},
    {&C::full2Numover, "cf_full2numover", 1, S::Second, "full2Numover"},
    {&C::full2StepShow, "cf_full2StepShow", "cir:20#re:60,61,21,10", S::Second, "full2Step", 1, 1,
     [](C& c) { c.parSerStepFull2(c.full2StepShow); }},
    {&C::typeLoadStart, "cf_type_full_start", 1},

    {&C::adCfPlacementOpen, "cf_placement_openad", AdIdsConfig::AdmobPlOpenAd, S::Placement, "cf_openad"},
    {&C::adCfPlacementBanner, "cf_placement_banner", AdIdsConfig::AdmobPlBanner, S::Placement, "cf_banner"},
    {&C::adCfPlacementCollapse, "cf_placement_collapse", AdIdsConfig::AdmobPlCl, S::Placement, "cf_banner_collapse"},
    {&C::adCfPlacementRect, "cf_placement_rect", AdIdsConfig::AdmobPlRect, S::Placement, "cf_banner_rect"},
    {&C::adCfPlacementNative, "cf_placement_native", AdIdsConfig::AdmobPlNative, S::Placement, "cf_native"},
    {&C::adCfPlacementNtFull, "cf_placement_ntfull", AdIdsConfig::AdmobPlNtFull, S::Placement, "cf_nativefull"},
    {&C::adCfPlacementFull, "cf_placement_full", AdIdsConfig::AdmobPlFullAll, S::Placement, "cf_full"},
    {&C::adCfPlacementGift, "cf_placement_gift", AdIdsConfig::AdmobPlGift, S::Placement, "cf_gift"},

    {&C::mytargetStepFloorECPMBanner, "mytarget_banner_floor_ecpm", AdIdsConfig::TargetBnFloor, S::MyTarget, "cf_banner"},
    {&C::mytargetStepFloorECPMFull, "mytarget_full_floor_ecpm", AdIdsConfig::TargetFullFloor, S::MyTarget, "cf_full"},
    {&C::mytargetStepFloorECPMGift, "mytarget_gift_floor_ecpm", AdIdsConfig::TargetGiftFloor, S::MyTarget, "cf_gift"},
    {&C::yandexStepFloorECPMBanner, "yandex_banner_floor_ecpm", AdIdsConfig::YandexBnFloor, S::Yandex, "cf_banner"},
    {&C::yandexStepFloorECPMFull, "yandex_full_floor_ecpm", AdIdsConfig::YandexFullFloor, S::Yandex, "cf_full"},
    {&C::yandexStepFloorECPMGift, "yandex_gift_floor_ecpm", AdIdsConfig::YandexGiftFloor, S::Yandex, "cf_gift"},
};

// Pieces that are no whole number are left out and the others stay in order: "0,x,10" gives 0 and
// 10.
std::vector<int> numbers(const std::string& text) {
  std::vector<int> all;
  for (const std::string& piece : pieces(text, ','))
    if (auto number = wholeNumber(piece)) all.push_back(*number);
  return all;
}

// In one country a network gives its first place to another one, while its rule is on.
std::string forCountry(const C& config, std::string text) {
  // The rule and the country are looked at while parsing, so a list made earlier doesn't follow a
  // later change of either until its text is parsed again.
  if (adLayer().statusLogicIron != 1 || config.countrycode != "ru" || !text.starts_with("cir:8")) return text;
  text = replaced(std::move(text), "cir:8", "cir:3");
  // The replaced network goes to the very end, which is the rest when there is one: "cir:8#re:0"
  // becomes "cir:3#re:0,8". If an 8 is still in the text, nothing is added.
  return text.find('8') == text.npos ? text + ",8" : text;
}

void logEntry(const char* what, const std::string& text) { logWarning(std::string("trokit: ") + what + " ex=no number in " + text); }

// Reads "start,end,count". Whatever is wrong comes back with a count of -1, which
// parserIntervalnumoverShow takes as the sign to drop the entry.
IntervalLevelShowfull interval(const std::string& text) {
  IntervalLevelShowfull entry;
  std::vector<std::string> parts = allPieces(text, ',');
  if (parts.size() != 3) return entry;
  auto start = wholeNumber(parts[0]), end = wholeNumber(parts[1]), count = wholeNumber(parts[2]);
  if (!start || !end || !count) {
    logEntry("fromStringData", text);
    return entry;
  }
  // The end must lie above the start: "1,10,3" keeps its 3, while "5,5,3" gets -1 and is dropped.
  return {*start, *end, *start < *end ? *count : -1};
}
// Reads "start;end;order", such as "1;10;cir:3#re:0". The order has commas and "#" of its own,
// hence other separators here and "&" between entries.
StepLevelShowfull stepOfLevels(const std::string& text) {
  StepLevelShowfull entry;
  std::vector<std::string> parts = allPieces(text, ';');
  if (parts.size() != 3) return entry;
  auto start = wholeNumber(parts[0]), end = wholeNumber(parts[1]);
  // The start is kept even when the end is no number; the end then stays 0 and the order empty.
  if (start) entry.startlevel = *start;
  if (start && end) {
    entry.endLevel = *end;
    entry.order.parse(parts[2]);
  } else {
    logEntry("StepLevelShowfull fromStringData", text);
  }
  return entry;
}

SpecialConditionShow specialCondition(const Json& json) {
  SpecialConditionShow condition;
  // Thrown outside the try below, so it reaches the caller, while a wrong field within an object
  // is only logged.
  if (!json.is_object()) throw std::runtime_error("a special condition is no object");
  // The first wrong field ends the reading: those before it keep what was read, those after it
  // their defaults. If "full" is a number, "gift" is not read either.
  try {
    auto number = [&](const char* name, int& field) {
      if (json.contains(name)) field = remoteInt(json[name]);
    };
    auto text = [&](const char* name, std::string& field) {
      if (json.contains(name) && !json[name].is_null()) field = json[name].get<std::string>();
    };
    number("start", condition.startCon);
    number("end", condition.endCon);
    number("delta", condition.deltal4Show);
    text("full", condition.stepFull);
    text("gift", condition.stepGift);
  } catch (const std::exception& e) {
    logWarning(std::string("trokit: fromStringData ex=") + e.what());
  }
  return condition;
}
// Writes the same names that specialCondition reads, so that parSerSpecialStep can restore the
// list at the next load. Change both together.
Json asKept(const SpecialConditionShow& condition) {
  constexpr size_t kShortest = 4;  // shorter orders name no network
  Json json = {{"start", condition.startCon}, {"end", condition.endCon}, {"delta", condition.deltal4Show}};
  if (condition.stepFull.size() >= kShortest) json["full"] = condition.stepFull;
  if (condition.stepGift.size() >= kShortest) json["gift"] = condition.stepGift;
  return json;
}
}  // namespace

// The rows come in the order of the table, which readers of a remote entry depend on.
std::span<const AdSetting> adSettings() { return kSettings; }

void NetworkOrder::parse(const std::string& text) {
  for (const std::string& part : pieces(text, '#')) {
    // The two ifs are independent and each replaces its list as a whole: "cir:3" alone sets the
    // circle and leaves the rest of an earlier parse in place.
    if (part.starts_with("cir:")) circle = numbers(part.substr(4));
    if (part.starts_with("re:")) rest = numbers(part.substr(3));
  }
}

// --- kept in the settings store ----------------------------------------------------------------------------------------------------------
static void parseAll(ObjectAdsCf& config) {
  // The parse steps read fields of the record, so all of these have to be set before this runs.
  for (const AdSetting& setting : kSettings)
    if (setting.parse) setting.parse(config);
  // stepShowNative has no key in the table, so its text is read from the store here. This comes
  // after the table's own step and replaces the list made there.
  config.parSerStepNative(saved::read("cf_step_native", std::string("0,10")));
  // An order counts as empty only when both its parts are, so one with just a rest is not replaced
  // by the default.
  if (config.bnStep.empty()) config.parSerStepBN("cir:3#re:0");
  if (config.fullStep.empty()) config.parSerStepFull("cir:3#re:0,10");
  if (config.giftStep.empty()) config.parSerStepGift("cir:3#re:0");
  config.parSerSpecialStep();
}

void ObjectAdsCf::loadFromPlayerPrefs() {
  for (const AdSetting& setting : kSettings) {
    // A row without a key leaves its field as it was.
    if (!setting.key) continue;
    // The type of the field decides which kind of initial value is taken, so a row has to give a
    // number for an int and a text for a string; std::get throws on a mismatch. The initial value
    // is in the store's unit as well. Multiplying in 64 bits and clamping keeps large values in
    // range: 3'000'000 kept seconds would be 3'000'000'000 milliseconds and end at INT_MAX.
    if (auto* number = std::get_if<int C::*>(&setting.field))
      this->** number =
          int(std::clamp<int64_t>(int64_t(saved::read(setting.key, std::get<int>(setting.initial))) * setting.keptUnit, INT_MIN, INT_MAX));
    else
      this->*std::get<std::string C::*>(setting.field) = saved::read(setting.key, std::string(std::get<const char*>(setting.initial)));
  }
  parseAll(*this);
}
void ObjectAdsCf::saveAllConfig() {
  // These two texts are overwritten from the lists, so the lists must have been parsed before
  // saving, or the stored intervals would be lost.
  fullIntervalnumover = listIntervaltoString(fullListIntervalShow);  // entries that were wrong are gone
  clIntervalnumover = listIntervaltoString(clListIntervalShow);
  for (const AdSetting& setting : kSettings) {
    if (!setting.key) continue;
    // The division drops what is less than one kept unit: a fullTimeStart of 2500 is stored as 2
    // and loads as 2000.
    if (auto* number = std::get_if<int C::*>(&setting.field))
      saved::write(setting.key, this->**number / setting.keptUnit);
    else
      saved::write(setting.key, this->*std::get<std::string C::*>(setting.field));
  }
}
void ObjectAdsCf::coppyFromOther(const ObjectAdsCf& other) {
  logInfo("trokit: object ads coppy " + other.countrycode + " to " + countrycode);
  // Set aside because the assignment below overwrites the whole record, these two fields included.
  std::string country = countrycode;
  int version = verShowBanner;
  *this = other;
  countrycode = country;
  verShowBanner = version;
  // The copied lists were made for the other record's country. Parsing again, after this country
  // is back in place, lets forCountry decide anew.
  parseAll(*this);
}

// --- texts to lists ----------------------------------------------------------------------------------------------------------------------
void ObjectAdsCf::parSerStepBN(const std::string& text) { bnStep.parse(forCountry(*this, text)); }
void ObjectAdsCf::parSerStepFull(const std::string& text) { fullStep.parse(forCountry(*this, text)); }
void ObjectAdsCf::parSerStepGift(const std::string& text) { giftStep.parse(forCountry(*this, text)); }
// Unlike the three orders above, this one is taken as it stands, without the rule for a country.
void ObjectAdsCf::parSerStepFull2(const std::string& text) { full2Step.parse(text); }
void ObjectAdsCf::parSerStepNative(const std::string& text) {
  // An empty text leaves the list alone, so it can't be used to clear it. The same holds for
  // parSerExcluseFull.
  if (!text.empty()) nativeStepShow = numbers(text);
}
void ObjectAdsCf::parSerExcluseFull(const std::string& text) {
  if (!text.empty()) fullExcluseShowRunning = numbers(text);
}

void ObjectAdsCf::parserIntervalnumoverShow(const std::string& text, bool isFull) {
  auto& list = isFull ? fullListIntervalShow : clListIntervalShow;
  // Cleared first, so here an empty text does empty the list.
  list.clear();
  for (const std::string& entry : pieces(text, ';'))
    if (IntervalLevelShowfull one = interval(entry); one.deltal4Show >= 0) list.push_back(one);
}
// The reverse of parserIntervalnumoverShow, in its form: "1,10,3;11,20,2".
std::string ObjectAdsCf::listIntervaltoString(const std::vector<IntervalLevelShowfull>& list) {
  std::string text;
  for (const IntervalLevelShowfull& one : list)
    text += (text.empty() ? "" : ";") + std::to_string(one.startlevel) + "," + std::to_string(one.endLevel) + "," +
            std::to_string(one.deltal4Show);
  return text;
}

void ObjectAdsCf::parserFullStepLevelShow(const std::string& text) {
  fullListStepLevelShow.clear();
  // Every entry is added, also one that stepOfLevels could not read in full; intervals, in
  // contrast, are dropped when wrong.
  for (const std::string& entry : pieces(text, '&')) fullListStepLevelShow.push_back(stepOfLevels(entry));
}
// The first match wins: with 1 to 10 before 10 to 20, level 10 gets the first. The pointer leads
// into the list and is valid only until that is parsed or copied over again.
const StepLevelShowfull* ObjectAdsCf::GetStepLevelShowfull(int level) const {
  for (const StepLevelShowfull& one : fullListStepLevelShow)
    if (one.startlevel <= level && level <= one.endLevel) return &one;
  return nullptr;
}

void ObjectAdsCf::parSerSpecial(const Json& conditions) {
  listSpecialShow.clear();
  // Without conditions only the list is emptied; the type and the kept text stay, so
  // parSerSpecialStep would bring the old conditions back.
  if (conditions.empty()) return;
  specialType = conditions.contains("type") ? remoteInt(conditions["type"]) : 0;
  if (!conditions.contains("data") || !conditions["data"].is_array() || conditions["data"].empty()) return;
  Json kept = Json::array();
  // Each condition is read, added to the list and turned into its kept form in one go. If one
  // throws, those before it stay in the list, but specialData is still the old text, as it is
  // written only after the loop.
  for (const Json& condition : conditions["data"]) kept.push_back(asKept(listSpecialShow.emplace_back(specialCondition(condition))));
  specialData = kept.dump();
}
void ObjectAdsCf::parSerSpecialStep() {
  // The shortest array with an object in it, "[{}]", has four characters. Anything shorter holds
  // no condition, and the list stays as it is.
  if (specialData.size() <= 3) return;
  listSpecialShow.clear();
  Json kept = parseJson(specialData);
  if (!kept.is_array()) return;
  // Entries that are no objects are passed over here, so specialCondition doesn't throw while
  // settings are loaded.
  for (const Json& condition : kept)
    if (condition.is_object()) listSpecialShow.push_back(specialCondition(condition));
}
