// The root of the service layer. It stands on the first scene's root object, survives every change of scene, takes the app from launch to
// the game, and keeps watching it: launches, new days, tracked levels, prompts, other games.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "sdk/reports.h"

class SplashLoadingCtr;
class PopupNoConnectionCtr;
class PopupRateCtl;
class UpdateGameController;
struct Pixels;

// Another game of ours that is promoted.
struct MoreGameOb {
  std::string gameName, icon, gameId, playAbleAds, linkStore;
  int playOnClient = 0, isStatic = 0;

  std::string toText() const;
  bool fromString(const std::string& text);
};

class SDKManager : public Component {
 public:
  static SDKManager* Instance();  // the first one created

  int flagShowSplashLoading = 1;  // 0 no splash, 1 the splash loads the game, 2 the game ends the splash itself
  int IndexSceneLoading = 1;      // above 0: the splash loads the game scene
  Ref<Object> CanvasLoading, canvasUpdate, PopupShowFirstAds;

  inline static const Saved<int> launches{"mem_gl_count_play", 0};
  inline static const Saved<int> promptsWanted{"cf_show_langage", 0, remoteStrict};  // bits: 1 language, 2 age
  inline static const Saved<std::string> moreGamesButton{"my_more_game_btmore_mem", ""};

  int counSessionGame = 0;  // number of this launch
  bool flagNewDay = false;
  int mediaType = 10;
  int totalTimePlayGame = 0;  // seconds in tracked levels, over all launches
  bool isAllowShowFirstOpen = true;
  std::vector<MoreGameOb> listMoreGame;

  inline static Event<> CBFinishloadDing;       // the splash is over
  inline static Event<int> CBFinishShowLanAge;  // and so are the prompts after it
  inline static Event<bool> CBPauseGame;        // an ad freezes the game, or gives it back

  void onCreate() override;
  void onStart() override;
  void onFrame(float) override;
  void onAppPause(bool paused) override;

  void onSplashFinishLoding(bool isSetAllowShowFirstOpen);
  void onCloseLangAge(int flag);
  void showAgePrompt();  // after the language prompt

  bool isShowRate(int level) const;
  bool showRate();
  void showUpdate(int version, int status, const std::string& gameId, const std::string& link, const std::string& title,
                  const std::string& text);
  bool checkConnection(const std::string& title = "", const std::string& message = "");
  void showPopupNotConnection(const std::string& title, const std::string& message);
  void Screenshot(std::function<void(const Pixels&)> done);
  Object& openPopup(const char* path, Object& parent);
  Object& popupParent() const;

  void onPlayGame(int level, LevelPassStatus status, const std::string& where, const std::string& mode, int difficulty);
  void onEndGame(LevelPassStatus status, const std::string& where);
  // While one is followed, a launch tells if the last one ended within it, and its time counts: ads may depend on that.
  void followLevel(int level, const std::string& mode, int difficulty);
  void leaveLevel();

  // Around ads that fill the screen.
  void onClickAd();                   // whoever comes back from its link sees no ad for that
  void onFirstAdShow();               // the plugin's own one has come
  bool showFullSplash(bool isFirst);  // an interstitial in its place; the game stands still until that has ended
  bool isShowSplash() const;
  void showWait4ShowFull();  // the overlay until an ad is there; it hides by itself after a while
  void showWaitCommon();     // without its sign, until the caller hides it
  void closeWaitShowFull();

  void loadMoreGame();
  void downMoreGame();
  void saveMoreGame();

 private:
  inline static Ref<SDKManager> instance;
  bool isNewDay();
  Routine logLogin();
  Routine setUpNotifications();
  Routine takeScreenshot(std::function<void(const Pixels&)> done);

  // --- the ad at the start
  void beginFirstAd();
  void checShowFirst();  // when the splash is over
  void doShowFirst();
  void lookForFirstAd();
  void watchFirstAd();  // each frame
  void freezeForAd(bool freeze);
  void showWait(bool isBusy);

  bool isAdsShowFirsted = true;                 // it hasn't come yet
  float tcheckFirstShow = 0, tpreCheck = -1;    // seconds that it was waited for, and when it was looked for last
  std::optional<float> timeCount4ShowFirstAds;  // seconds that the overlay has announced it
  int flagTimeScale = 0;                        // frames for which an ad has frozen the game
  int isShowWaitShowfull = 0;                   // frames until the overlay hides
  Freeze adFreeze;

  Ref<PopupRateCtl> ratePopControl;
  Ref<UpdateGameController> updateGameController;
  Ref<PopupNoConnectionCtr> PopupLoseConnection;
  bool statusCheckFollowPlay = false;
  float duarationPlayLv = 0;
};
