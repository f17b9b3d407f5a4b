/*
 * Carries the app from launch through the splash and the prompts, then follows levels and promotes
 * other games. onCreate claims the single instance and reads what earlier launches saved; onStart
 * opens the splash or ends it at once. From there onSplashFinishLoding leads through the language
 * and age prompts to CBFinishShowLanAge. A tracked level opens in followLevel and closes in
 * leaveLevel, and its mark is saved, so a launch can report a level that the last run left open.
 * The list of other games lives in one text setting, which MoreGameOb writes and reads.
 */
#include "sdk/sdk_manager.h"

#include "base/app_version.h"
#include "base/pieces.h"
#include "engine/app/robot.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/draw/screen.h"
#include "engine/outside/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"
#include "sdk/ad_layer.h"
#include "sdk/attribution.h"
#include "sdk/downloads.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"
#include "sdk/plugin.h"
#include "sdk/prompts.h"
#include "sdk/remote_config.h"
#include "sdk/sdk_util.h"
#include "sdk/splash.h"

COMPONENT(SDKManager, Component, flagShowSplashLoading, IndexSceneLoading, CanvasLoading, canvasUpdate, PopupShowFirstAds)

namespace {

// Though const, these accept assignment, which changes the setting. Level, mode and difficulty are
// kept here so that the next launch can report a level in which the app ended.
const Saved<int> secondsPlayed{"mem_tot_tim_gpla", 0}, promptsDone{"mem_show_langage", 0}, dayKnown{"mem_day_4new", -1},
    monthKnown{"mem_month_4new", -1}, yearKnown{"mem_year_4new", -1}, playing{"mem_status_play", 0}, levelPlayed{"mem_lv_play_4_log", 1},
    difficultyPlayed{"mem_dif_play_4_log", 1};
const Saved<std::string> modePlayed{"mem_mode_play_4_log", ""}, moreGames{"my_more_game_data_mem", ""},
    rateLevels{"mem_lv_showrate", ",4,22,41,", remoteStrictAs("LvShowRate")};
const Saved<int> splashSeconds{"time_splash_scr", 3, remoteStrict};
// Until so many launches and levels a missing connection is forgiven.
const Saved<int> forgivenLaunches{"cf_count_open_checkcon", 10, remoteStrict}, forgivenLevels{"cf_lv_checkcon", 50, remoteStrict};

// Level 7 with the word play gives level_007_play, and in a mode named hard level_hard_007_play. A
// 32-bit int takes at most 11 characters, so 16 bytes also hold the underscore and the closing
// zero.
std::string levelEvent(const std::string& mode, int level, const std::string& word) {
  char text[16];
  std::snprintf(text, sizeof text, "%03d_", level);
  return "level_" + (mode.empty() ? "" : mode + "_") + text + word;
}
}  // namespace

SDKManager* SDKManager::Instance() { return instance.get(); }

// For the robot: these popups come by themselves only after days or levels.
[[maybe_unused]] static const bool popupWords = [] {
  // A missing or unknown name throws. The update popup is asked for with the running version, the
  // lowest that showUpdate lets through.
  Robot::teach("popup", [](const Robot::Words& words) {
    const std::string& name = words.at(1);
    SDKManager& manager = *SDKManager::Instance();
    if (name == "rate")
      manager.showRate();
    else if (name == "update")
      manager.showUpdate(kAppVersion, 1, "com.quelmora.app", "", "", "");
    else if (name == "connection")
      manager.showPopupNotConnection("", "");
    else
      throw std::runtime_error("a popup can be rate, update or connection");
  });
  return true;
}();

// --- launch ------------------------------------------------------------------------------------------------------------------------------
void SDKManager::onCreate() {
  // A second manager removes its own object and leaves the first in charge; onStart turns back on
  // the same condition.
  if (instance) return destroy(*object);
  instance = this;
  launches += 1;
  counSessionGame = launches;
  // The count was raised just before, so 1 means the very first launch, the only one that writes
  // this version here.
  if (counSessionGame == 1) saved::write("mem_ver_app_ins", kAppVersion);
  logInfo("trokit: ver app install=" + std::to_string(saved::read("mem_ver_app_ins", -1)));
  mediaType = AppsFlyerHelperScript::mediaType;
  totalTimePlayGame = secondsPlayed;
  GameRes::transLevelOld2New();
  flagNewDay = isNewDay();
  // Still 1 when the last run stopped before leaveLevel; onStart then closes that level.
  statusCheckFollowPlay = playing == 1;
  object->keep = true;
}

// Compares dates as year, month and day, and stores today when it answers true. The first launch
// knows only -1 and counts as new. With 10 March stored and 9 March today the answer is false, as
// one day back may be just a change of time zone. With 12 March stored the date lies beyond
// tomorrow, so the clock had been wrong: today is stored and counts as new, or no day would until
// the 13th.
bool SDKManager::isNewDay() {
  int64_t now = SdkUtil::CurrentTimeMilis();
  SdkUtil::Day today = SdkUtil::localDay(now), tomorrow = SdkUtil::localDay(now + kDay);
  std::tuple known{yearKnown.get(), monthKnown.get(), dayKnown.get()};
  bool clockWasWrong = known > std::tuple(tomorrow.year, tomorrow.month, tomorrow.day);
  if (known >= std::tuple(today.year, today.month, today.day) && !clockWasWrong) return false;
  logInfo("trokit: SdkManager new day");
  dayKnown = today.day;
  monthKnown = today.month;
  yearKnown = today.year;
  return true;
}

void SDKManager::onStart() {
  if (instance != this) return;
  logInfo("trokit: sdkmanager Start");
  beginFirstAd();
  // Without its canvas, flag 1 falls to the last branch, which ends the splash at once. Both other
  // branches hold back open ads until onSplashFinishLoding allows them.
  if (flagShowSplashLoading == 1 && CanvasLoading) {
    Object& splash = instantiate(Template::named("Popup/PopupSplashLoading"), CanvasLoading.get());
    splash.getInChildren<SplashLoadingCtr>()->showLoading(float(splashSeconds));
    GameHelper::Instance()->setAllowShowOpenAd(false);
  } else if (flagShowSplashLoading == 2) {
    // Turned on again by onSplashFinishLoding, but only when its argument is true.
    isAllowShowFirstOpen = false;
    GameHelper::Instance()->setAllowShowOpenAd(false);
  } else {
    onSplashFinishLoding(false);
  }
  run(logLogin());
  loadMoreGame();
  downMoreGame();
  // Static, so retention is reported at most once while the process runs.
  static bool retentionLogged = false;
  if (flagNewDay && !std::exchange(retentionLogged, true)) attribution().LogEvent(AdjustEvent::Retention, {});
  run(setUpNotifications());
  if (statusCheckFollowPlay) onEndGame(LevelPassStatus::EndOther, "terminate");  // the last run of the app ended within a level
  GameHelper::showCMP();
  if (promptsWanted > 0) runOnMain([] { adLayer().loadNative("nt_chose_langage", true); }, 3);
}

Routine SDKManager::logLogin() {
  co_await seconds(2.05f);
  eventLog().logLogin();
  co_await seconds(5);
  eventLog().pushMemLog();
}

Routine SDKManager::setUpNotifications() {
  co_await seconds(10);
  GameHelperAndroid::setupEnviromentNotify("com.quelmora.app.Activity", "app_icon");
  NotifyObject notices = NotifyObject::packaged();
  // Starts at 0, so packaged notices take effect from version 1. The number is stored before the
  // data is looked at, so an empty set is passed over until a higher version comes.
  const Saved<int> known{"mem_ver_data_noti", 0};
  if (notices.ver > known) {
    known = notices.ver;
    if (!notices.data.empty()) GameHelperAndroid::setupLocalNotifyNotify(notices.data2String());
  }
}

// finishPending runs only on the way out; the waiting overlay is closed in both directions.
void SDKManager::onAppPause(bool paused) {
  if (paused) GameRes::finishPending();
  closeWaitShowFull();
}

// --- the end of the splash, and the prompts after it -------------------------------------------------------------------------------------
Object& SDKManager::popupParent() const { return *(PopupShowFirstAds ? PopupShowFirstAds->parent() : object); }
Object& SDKManager::openPopup(const char* path, Object& parent) {
  Object& popup = instantiate(Template::named(path), &parent);
  stretch(popup);
  // Only the first child shrinks on a tablet; the popup's root keeps its own scale.
  if (SdkUtil::isiPad() && !popup.children().empty()) popup.children()[0]->setScale(0.9f);
  return popup;
}

// Tells the listeners first, then allows open ads, and only then looks at the prompts. promptsDone
// is 0 before any prompt, 1 after language and 2 when none is left. With wanted 3 and done 0 the
// language prompt opens; if the app quits there, the next launch finds done 1 and opens the age
// prompt. Where a prompt opens, the method returns without onCloseLangAge, so the end of the
// prompts has to be reported later.
void SDKManager::onSplashFinishLoding(bool isSetAllowShowFirstOpen) {
  if (isSetAllowShowFirstOpen) isAllowShowFirstOpen = true;
  CBFinishloadDing();
  GameHelper::Instance()->setAllowShowOpenAd(true);
  checShowFirst();
  int wanted = promptsWanted, done = promptsDone;
  if (wanted <= 0) {
    // Marks the prompts as done, so switching them on remotely later won't interrupt somebody who
    // has already started without them.
    promptsDone = 2;
  } else if ((wanted & 1) && done == 0) {
    openPopup("Popup/UIChooseLanguage", popupParent());
    // Stored on opening, not on an answer, so quitting here doesn't bring the language prompt
    // back.
    promptsDone = 1;
    prompts::preloadAd();
    return;
  } else if ((wanted & 2) && done < 2) {
    showAgePrompt();
    prompts::preloadAd();
    return;
  }
  onCloseLangAge(0);
}
void SDKManager::showAgePrompt() {
  openPopup("Popup/UIChooseAge", popupParent());
  promptsDone = 2;
}
void SDKManager::onCloseLangAge(int) { CBFinishShowLanAge(0); }

// Commas around both the list and the number make whole entries match: level 4 finds ",4," but not
// ",41,". They also let a list without outer commas work. An empty list means no level.
bool SDKManager::isShowRate(int level) const {
  std::string levels = rateLevels;
  return !levels.empty() && ("," + levels + ",").find("," + std::to_string(level) + ",") != levels.npos;
}
// True means that the popup is up. It is kept after the first call and switched on again by later
// ones.
bool SDKManager::showRate() {
  if (PopupRateCtl::done == 1) return false;
  if (!ratePopControl) ratePopControl = openPopup("Popup/PopupRate", popupParent()).getInChildren<PopupRateCtl>();
  ratePopControl->object->setActive(true);
  return true;
}
void SDKManager::showUpdate(int version, int status, const std::string& gameId, const std::string& link, const std::string& title,
                            const std::string& text) {
  // An equal version passes; for a lower one, or without the canvas, nothing happens.
  if (version < kAppVersion || !canvasUpdate) return;
  if (!updateGameController) updateGameController = openPopup("Popup/PopupUpdate", *canvasUpdate).getInChildren<UpdateGameController>();
  updateGameController->showUpdate(status, gameId, link, title, text);
}

bool SDKManager::checkConnection(const std::string& title, const std::string& message) {
  if (device::networkReachable()) return true;
  // Both limits must still be ahead. With 10 and 50, launch 9 at level 49 passes, while launch 10,
  // or level 50 on any launch, brings the popup.
  if (launches < forgivenLaunches && GameRes::LevelCommon() < forgivenLevels) return true;
  showPopupNotConnection(title, message);
  return false;
}
void SDKManager::showPopupNotConnection(const std::string& title, const std::string& message) {
  if (!PopupLoseConnection)
    PopupLoseConnection = openPopup("Popup/PopupNotConnection", popupParent()).getInChildren<PopupNoConnectionCtr>();
  PopupLoseConnection->show(title, message);
}

void SDKManager::Screenshot(std::function<void(const Pixels&)> done) { run(takeScreenshot(std::move(done))); }
// The callback is taken by value because the routine outlives the call that starts it. The capture
// is requested before the wait and read at the end of the frame. The picture is a local, so a
// receiver that needs it longer must copy it.
Routine SDKManager::takeScreenshot(std::function<void(const Pixels&)> done) {
  screen().captureWanted = true;
  co_await endOfFrame();
  Pixels picture = screen().capture();
  if (done) done(picture);
}

// --- levels that are tracked -------------------------------------------------------------------------------------------------------------
void SDKManager::onPlayGame(int level, LevelPassStatus status, const std::string& where, const std::string& mode, int difficulty) {
  // Only a warning: followLevel then starts afresh, and the seconds of the level left open don't
  // reach the total.
  if (statusCheckFollowPlay) logWarning("trokit: Follow Play game is wrong, let double check end game!!!!!!!!!!!!");
  followLevel(level, mode, difficulty);
  FIRhelper::logEvent(levelEvent(mode, level, "play"));
  // The repeat events come on top of the plain play event, so that one counts every start.
  if (status == LevelPassStatus::PlayRe) FIRhelper::logEvent(levelEvent(mode, level, "playre"));
  if (status == LevelPassStatus::PlayAgain) FIRhelper::logEvent(levelEvent(mode, level, "playagain"));
  eventLog().logLevel(level, mode, difficulty, int(status), 0, where);
}
void SDKManager::onFrame(float) {
  watchFirstAd();
  // Frames in which the game is frozen add nothing to the level's time.
  if (statusCheckFollowPlay && !frozen()) duarationPlayLv += realFrameTime();
}
void SDKManager::onEndGame(LevelPassStatus status, const std::string& where) {
  if (!statusCheckFollowPlay) logWarning("trokit: Follow Play game is wrong, let double check play game!!!!!!!!!!!!");
  // Read from the settings, not from members, so this also works in onStart for a level begun in
  // the previous run.
  int level = levelPlayed, difficulty = difficultyPlayed;
  std::string mode = modePlayed;
  // Clears the mark and adds up the time, but leaves duarationPlayLv as it is for the report
  // below.
  leaveLevel();

  using S = LevelPassStatus;
  // Whatever is neither won, lost nor skipped, End4Re included, is reported as endother.
  const char* word = status == S::Win || status == S::WinAgain     ? "win"
                     : status == S::Lose || status == S::LoseAgain ? "lose"
                     : status == S::Skip                           ? "skip"
                                                                   : "endother";
  FIRhelper::logEvent(levelEvent(mode, level, word));
  if (status == S::WinAgain) FIRhelper::logEvent(levelEvent(mode, level, "winagain"));
  if (status == S::LoseAgain) FIRhelper::logEvent(levelEvent(mode, level, "loseagain"));
  eventLog().logLevel(level, mode, difficulty, int(status), int(duarationPlayLv), where);
}
// The mark and the level's data go into settings at the start, since an app that is killed gets no
// chance to write them. The running time isn't among them.
void SDKManager::followLevel(int level, const std::string& mode, int difficulty) {
  duarationPlayLv = 0;
  statusCheckFollowPlay = true;
  playing = 1;
  levelPlayed = level;
  modePlayed = mode;
  difficultyPlayed = difficulty;
}
// The exchange makes a second call do nothing, so no time is added twice. Fractions are dropped:
// 12.9 seconds add 12. The total is updated before the ad layer checks its conditions, which
// happens only after more than 10 seconds.
void SDKManager::leaveLevel() {
  constexpr float kShortest = 10;
  if (!std::exchange(statusCheckFollowPlay, false)) return;
  playing = 0;
  totalTimePlayGame += int(duarationPlayLv);
  secondsPlayed = totalTimePlayGame;
  if (duarationPlayLv > kShortest) adLayer().checkChangeSpecialCon();
}

// --- other games -------------------------------------------------------------------------------------------------------------------------
// Texts may hold the marks that separate parts and entries, so those are written in their percent form. Addresses keep it.
static constexpr std::pair<std::string_view, std::string_view> kMarks[] = {{",", "%2C"}, {";", "%3B"}};
static std::string escaped(std::string text) {
  for (auto [mark, code] : kMarks) text = replaced(std::move(text), mark, code);
  return text;
}
// The parts stand in a fixed order, and link is left out when empty. That still leaves five
// commas, more than the four fromString asks for.
std::string MoreGameOb::toText() const {
  std::string text = "name:" + escaped(gameName) + ",icon:" + escaped(icon) + ",gid:" + escaped(gameId) +
                     ",play:" + std::to_string(playOnClient) + ",stic:" + std::to_string(isStatic) + ",ads:" + escaped(playAbleAds);
  return linkStore.empty() ? text : text + ",link:" + escaped(linkStore);
}
// Returns false, with the fields untouched, for a text that is too short or has too few commas.
// Parts are known by their prefix, so order doesn't matter, unknown ones are skipped and missing
// ones keep the field's value.
bool MoreGameOb::fromString(const std::string& text) {
  if (text.size() <= 10 || std::count(text.begin(), text.end(), ',') < 4) return false;
  std::istringstream parts(text);
  for (std::string part; std::getline(parts, part, ',');) {
    // Cuts off only the prefix, so colons inside an address survive.
    auto take = [&](std::string_view name, std::string& field) {
      if (part.starts_with(name)) field = part.substr(name.size());
    };
    auto number = [&](std::string_view name, int& field) {
      if (part.starts_with(name)) field = std::atoi(part.c_str() + name.size());
    };
    take("name:", gameName);
    take("icon:", icon);
    take("gid:", gameId);
    number("play:", playOnClient);
    number("stic:", isStatic);
    take("ads:", playAbleAds);
    take("link:", linkStore);
  }
  for (auto [mark, code] : kMarks) gameName = replaced(std::move(gameName), code, mark);
  return true;
}

// Appends without clearing, so it expects an empty list. Entries that fromString refuses are
// skipped.
void SDKManager::loadMoreGame() {
  std::istringstream entries(moreGames.get());
  for (std::string entry; std::getline(entries, entry, ';');)
    if (MoreGameOb game; game.fromString(entry)) listMoreGame.push_back(game);
}
// Static wins over playable: such a game fetches an image, a playable one a text, any other just
// its icon.
void SDKManager::downMoreGame() {
  if (moreGamesButton.get().size() > 10) ImageLoader::loadImageTexture(moreGamesButton);
  for (const MoreGameOb& game : listMoreGame) {
    if (game.isStatic == 1)
      DownLoadUtil::downloadImg(game.playAbleAds);
    else if (game.playOnClient == 1)
      DownLoadUtil::downloadText(game.playAbleAds);
    ImageLoader::loadImageTexture(game.icon);
  }
}
// Separators stand only between entries, and an empty list is stored as an empty text, which loads
// as no games.
void SDKManager::saveMoreGame() {
  std::string all;
  for (const MoreGameOb& game : listMoreGame) all += (all.empty() ? "" : ";") + game.toText();
  moreGames = all;
}
