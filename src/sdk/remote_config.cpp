/*
 * Turns the remote configuration's texts into settings: ad rules and unit ids, the update notice,
 * other games and game keys. parseRemoteConfig runs the steps in a fixed order, and values land in
 * the ad layer and in the saved settings as they are read. A value of the wrong kind throws and
 * ends the whole parse: what was stored until then stays, while the later steps and the two
 * closing callbacks are skipped. FIRhelper::checkUpdate works from saved values and the clock, so
 * it needs no parse in the same launch.
 */
#include "sdk/remote_config.h"

#include "base/app_version.h"
#include "base/remote_keys.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/ad_layer.h"
#include "sdk/ad_settings.h"
#include "sdk/attribution.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/promo_games.h"
#include "sdk/sdk_manager.h"
#include "sdk/sdk_util.h"
#include "sdk/services.h"

namespace {
// --- reading values, strictly: what doesn't fit throws, and ends the parse ---------------------------------------------------------------
Json document(const std::string& key) {
  std::string text = remoteValues().text(key);
  // A key without a text gives null, which callers take as nothing to do: a loop over its items
  // runs zero times.
  if (text.empty()) return nullptr;
  Json json = parseJson(text);
  if (!json.is_object()) throw std::runtime_error(key + " is no JSON object");
  return json;
}
// Clamped while still a double, because casting one beyond int's range is undefined. 3,000,000,000
// becomes 2,147,483,647.
int capped(double value) { return int(std::clamp<double>(value, INT_MIN, INT_MAX)); }
std::string asText(const Json& value) {
  if (!value.is_string()) throw std::runtime_error("no text: " + value.dump());
  return value.get<std::string>();
}

// --- ads by country ----------------------------------------------------------------------------------------------------------------------
void apply(const Json& member, AdSetting::Feed feed) {
  // Only settings of this feed that the member contains are touched, so whatever is absent keeps
  // its earlier value.
  ObjectAdsCf& config = adLayer().currConfig;
  for (const AdSetting& setting : adSettings()) {
    if (setting.feed != feed || !member.contains(setting.remote)) continue;
    const Json& value = member[setting.remote];
    // The field points to either an int or a string of the config, and that decides how the value
    // is read. A number is multiplied by its unit as a double, so 3,000,000 with a unit of 1000 is
    // capped instead of overflowing.
    if (auto* number = std::get_if<int ObjectAdsCf::*>(&setting.field))
      config.** number = capped(double(remoteInt(value)) * setting.remoteUnit);
    else
      config.*std::get<std::string ObjectAdsCf::*>(setting.field) = asText(value);
    // Comes after the store, as it works on the config that already holds the new value.
    if (setting.parse) setting.parse(config);
  }
}

void applyRegionSettings(const Json& member, bool isDefault) {
  // null is passed on to parSerSpecial like an object; anything else ends the parse.
  if (member.contains("special_con")) {
    if (!member["special_con"].is_object() && !member["special_con"].is_null()) throw std::runtime_error("special_con is no object");
    adLayer().currConfig.parSerSpecial(member["special_con"]);
  }
  if (const std::string& key = adKept::firstAdMayBeLow.key; member.contains(key)) {
    adLayer().isNewlogFirtOpen = remoteInt(member[key]);
    adKept::firstAdMayBeLow = adLayer().isNewlogFirtOpen;
  }
  if (member.contains("cf_lv_ktro")) saved::write("cf_lv_ktro", remoteInt(member["cf_lv_ktro"]));
  if (member.contains("cf_logic_iron")) {
    constexpr int kIronSource = 6;  // where the install came from
    // For installs from elsewhere 0 is stored and the remote value isn't even read, so a bad one
    // can't throw there.
    int value = AppsFlyerHelperScript::mediaType == kIronSource ? remoteInt(member["cf_logic_iron"]) : 0;
    adLayer().statusLogicIron = value;
    saved::write("mem_cf_login_iron", value);
  }
  // These three are taken from the member named default alone; a country's member can't change
  // them.
  if (isDefault)
    for (const Saved<int>* setting : {&isLogAdmobRevenueAppsFlyer, &isLogAdmobRevenueAppsFlyerinMe, &AdmobRevenewDivide})
      if (member.contains(setting->key)) *setting = remoteInt(member[setting->key]);
}

// Members in the document's order; a later one overrides an earlier one. True when any applied.
bool parseRegions(const std::string& key, const char* log, bool needsCountry, const std::function<void(const Json&, bool isDefault)>& use) {
  Json regions = document(key);
  if (regions.is_null()) return false;
  GameHelper* helper = GameHelper::Instance();
  std::string country = helper ? helper->countryCode : "";
  bool any = false;
  for (auto& [name, member] : regions.items()) {
    if (!member.is_object()) throw std::runtime_error(key + "." + name + " is no object");
    bool isDefault = name == "default";
    // A member other than default applies when its name contains the country code, so one called
    // "US,CA" serves both. An empty code is found in every name: with needsCountry such members
    // are skipped, without it they all apply.
    if (!isDefault && ((needsCountry && country.empty()) || name.find(country) == name.npos)) continue;
    if (!isDefault) adLayer().currConfig.countrycode = country;
    logInfo(std::string("trokit: ") + log + " country=" + name);
    use(member, isDefault);
    any = true;
  }
  return any;
}

// --- ids of ad units ---------------------------------------------------------------------------------------------------------------------
bool parseDefaultIds() {
  Json networks = document("admob_defaultid_android");
  bool any = false;
  for (auto& [network, ids] : networks.items()) {
    if (network != "admob" && network != "applovin" && network != "iron") continue;
    const char* openKey = network == "admob"      ? adKept::openAdUnit.key.c_str()
                          : network == "applovin" ? "mem_df6_open_id"
                                                  : "mem_df3_open_id";
    for (auto& [name, id] : ids.items()) {
      auto has = [&, &name = name](const char* word) { return name.find(word) != name.npos; };
      // Names are matched by a part of them and the first match wins, so cf_full_img has to be
      // tried before cf_full, which it contains.
      if (has("cf_banner"))
        adLayer().setUnitId(network, "banner", asText(id));
      else if (has("cf_open"))
        saved::write(openKey, asText(id));
      else if (has("cf_full_img") && network == "admob")
        saved::write("mem_df_full_img_id", asText(id));
      else if (has("cf_full"))
        adLayer().setUnitId(network, "full", asText(id));
      else if (has("cf_gift"))
        adLayer().setUnitId(network, "gift", asText(id));
      any = true;
    }
  }
  return any;
}

bool parsePlacements() {
  Json formats = document("cf_ids_placement");
  bool any = false;
  for (auto& [format, placements] : formats.items()) {
    // One text is built for each format, with "#" between placements and each written as name,
    // priority, list. If a lists "x" without a priority and b lists "y" with priority 2, it
    // becomes "a,-1,x#b,2,y".
    std::string joined, last;
    for (auto& [name, placement] : placements.items()) {
      last = asText(placement.at("list"));
      int priority = placement.contains("idx_high_priority") ? remoteInt(placement["idx_high_priority"]) : -1;
      joined += (joined.empty() ? "" : "#") + name + "," + std::to_string(priority) + "," + last;
    }
    // Wrapped as an object with this one member, so that apply finds the setting whose remote key
    // is the format's name.
    apply({{format, joined}}, AdSetting::Placement);
    if (format == "cf_full_img") adKept::lowFloorUnits = joined;
    // Here only the list of the last placement is kept, without its name and priority.
    if (format == "cf_immersive") adKept::inWorldUnits = last;
    any = true;
  }
  return any;
}

// --- a newer version, and other games ----------------------------------------------------------------------------------------------------
void parserUpdateGame() {
  Json update = document("cf_game_update_android");
  if (update.is_null()) return;
  // status and version must be there, or at() throws. The others are written even when absent,
  // with these initial values, so a new notice doesn't inherit an older one's title or link.
  auto textOr = [&](const char* key, const char* initial) { return update.contains(key) ? asText(update[key]) : std::string(initial); };
  saved::write("update_status", remoteInt(update.at("status")));
  saved::write("update_ver", remoteInt(update.at("version")));
  saved::write("update_day_cf", update.contains("day") ? remoteInt(update["day"]) : 0);
  saved::write("update_gameid", textOr("gameid", "com.quelmora.app"));
  saved::write("update_title", textOr("title", ""));
  saved::write("update_des", textOr("des", ""));
  saved::write("update_link", textOr("link", ""));
  // After the writes, because it reads these very settings back.
  FIRhelper::checkUpdate();
}

void parserMoregame() {
  Json more = document("cf_more_game_android");
  SDKManager* manager = SDKManager::Instance();
  if (more.is_null() || !manager) return;
  // The number has to rise for a catalogue to be taken: with 4 kept, another 4 changes nothing,
  // while 5 replaces the list.
  int id = remoteInt(more.at("id")), known = saved::read("my_more_game_id_mem", 0);
  logInfo("trokit: fir parserMoregame idcf=" + std::to_string(id) + ", idmem=" + std::to_string(known));
  if (known >= id) return;
  manager->listMoreGame.clear();
  if (more.contains("btMore")) SDKManager::moreGamesButton = asText(more["btMore"]);
  if (more.contains("games"))
    for (const Json& game : more["games"]) {
      MoreGameOb entry;
      entry.gameName = asText(game.at("name"));
      entry.icon = asText(game.at("icon"));
      entry.gameId = asText(game.at("gameId"));
      entry.playAbleAds = asText(game.at("playAbleAds"));
      entry.isStatic = remoteInt(game.at("isStatic"));
      entry.linkStore = asText(game.at("linkStore"));
      manager->listMoreGame.push_back(entry);
    }
  manager->saveMoreGame();
  manager->downMoreGame();
  // Written last: an entry with a missing or wrong field throws before this, so the old number
  // stays and the same catalogue is read again at the next parse.
  saved::write("my_more_game_id_mem", id);
}

// --- settings of the service layer -------------------------------------------------------------------------------------------------------
[[maybe_unused]] const Saved<int> unusedSetting{"is_unload_when_lowmem", 0, remoteStrict};  // a later version may read it

// Called twice in a full parse: by parserCfGame with true, where a throw ends the parse, and by
// the listener on OnParseGameKeys with false.
void takeRemoteKeys(bool strictOnes) {
  remoteKeys::take([](const std::string& key) { return remoteValues().text(key); }, strictOnes);
}
void parserCfGame() {
  std::string idfa = remoteValues().text("level_show_request_IDFA_iOS");
  // Wrapped in Json so that remoteInt checks the text. Once the saved number is 0 or below, this
  // step no longer changes it; with none saved it counts as 2.
  if (!idfa.empty() && saved::read("lv_show_request_idfa", 2) > 0) saved::write("lv_show_request_idfa", remoteInt(Json(idfa)));
  if (std::string rules = remoteValues().text(adKept::placementRules.key); !rules.empty()) {
    adKept::placementRules = rules;
    adLayer().parserConfigAdsPlacement(rules);
  }
  takeRemoteKeys(true);
}
}  // namespace

// From the very start: the values may arrive while the splash still shows.
[[maybe_unused]] static const bool listening = (FIRhelper::OnParseGameKeys.listenForever([] { takeRemoteKeys(false); }), true);

// A fraction is cut off, 2.9 giving 2. A text has to be a number up to its end: "12" passes, "12a"
// throws.
int remoteInt(const Json& value) {
  if (value.is_number()) return capped(value.get<double>());
  if (value.is_string()) {
    std::string text = value.get<std::string>();
    char* end = nullptr;
    long number = std::strtol(text.c_str(), &end, 10);
    // With an empty text strtol also stops at the closing zero, so that case needs its own test or
    // it would pass as 0.
    if (!text.empty() && !*end) return capped(double(number));
  }
  throw std::runtime_error("no whole number: " + value.dump());
}

void copyRemoteText(const std::string& remoteKey, const std::string& settingsKey) {
  std::string text = remoteValues().text(remoteKey);
  // An empty remote text leaves the saved one as it was.
  if (!text.empty()) saved::write(settingsKey, text);
}

void parseRemoteConfig() {
  logInfo("trokit: fir parserConfig0");
  try {
    bool any = parseRegions("ads_region_android", "fir parserConfig ads", true, [](const Json& member, bool isDefault) {
      apply(member, AdSetting::Region);
      applyRegionSettings(member, isDefault);
    });
    any |= parseRegions("ads_region2_android", "fir parserfull2", false, [](const Json& member, bool) {
      apply(member, AdSetting::Second);
      if (!member.contains("cf_ntfull_click")) return;
      std::string click = asText(member["cf_ntfull_click"]);
      adKept::nativeFullTimes = click;
      adLayer().setCfNtFull(click);
    });
    // |= calls the parser even when any is already true; || would skip it.
    any |= parseDefaultIds();
    any |= parsePlacements();
    any |= parseRegions("mytarget_ad_placement", "fir parserConfig mytarget ecpm floor", false,
                        [](const Json& member, bool) { apply(member, AdSetting::MyTarget); });
    any |= parseRegions("yandex_ad_placement", "fir parserConfig yandex ecpm floor", false,
                        [](const Json& member, bool) { apply(member, AdSetting::Yandex); });
    // Once, after all the ad parts above have been read, and only if one of them brought
    // something.
    if (any) adLayer().configWithRegion(true);
    promoGames::parserPromo();
    parserUpdateGame();
    parserMoregame();
    parserCfGame();
    // Comes after the parsers, so that listeners find the new settings in place.
    FIRhelper::OnParseGameKeys();
    FIRhelper::CBGetconfig();
    logInfo("trokit: fir parserConfig1");
  } catch (const std::exception& e) {
    logWarning(std::string("trokit: fir ex=") + e.what());
  }
}

// Decides whether to offer an update: first by version and the days passed, then for status 1 by
// the time since the last offer, then by whether there is a page to lead to. The first test that
// fails ends it quietly.
void FIRhelper::checkUpdate() {
  int version = saved::read("update_ver", kAppVersion), status = saved::read("update_status", 0), days = saved::read("update_day_cf", 0);
  std::string game = saved::read("update_gameid", std::string("com.quelmora.app")), link = saved::read("update_link", std::string());
  SdkUtil::Day day = SdkUtil::localDay(SdkUtil::CurrentTimeMilis());
  int today = day.dayOfYear + day.year * 365, installed = saved::read("update_day_install", -1);
  // The first check notes its own day, and the days are counted from there. First run on day 100
  // with 3 days set, the notice can come from day 103.
  if (installed < 0) saved::write("update_day_install", installed = today);
  if (version < kAppVersion || today - installed < days) return;

  int minute = int(GameHelper::CurrentTimeMilisReal() / 60'000);
  if (status == 1) {
    constexpr int kMinutesBetween = 1800;
    // 1800 minutes are 30 hours. If it was shown at minute 10,000, it's due again from 11,801;
    // after the app itself was updated it needn't wait. Status 2 skips this test and can come at
    // each check.
    bool due = saved::read("update_ver_show", 0) < kAppVersion || minute - saved::read("update_memtime_show", 0) > kMinutesBetween;
    if (!due) return;
  }
  // Without a game id of more than 3 characters or a link of more than 10, the update button would
  // have nowhere to lead.
  if (status == 0 || (game.size() <= 3 && link.size() <= 10)) return;
  if (SDKManager* manager = SDKManager::Instance())
    manager->showUpdate(version, status, game, link, saved::read("update_title", std::string()), saved::read("update_des", std::string()));
  // With 0 stored, later checks end at the status test until a configuration writes another
  // status. The version and minute kept here then tell whether the wait is over.
  if (status == 1) {
    saved::write("update_status", 0);
    saved::write("update_ver_show", kAppVersion);
    saved::write("update_memtime_show", minute);
  }
}
