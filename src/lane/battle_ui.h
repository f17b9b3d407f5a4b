// What is seen over the lane battle: both players with their castles' health, the clock, the mana, and the cards that send tanks. First it
// shows who fights whom; a tap ends that. It only shows the match and asks it for cards.
#pragma once
#include "battle/hud/gameplay_ui.h"
#include "engine/audio/sound.h"
#include "engine/core/routine.h"
#include "home/setting_ui.h"

class LevelDataModeCommander;
class PlayerController;
class Rect;
class TankCardUI;
struct DataUserInfor;

struct InforUserInGameUI {
  RaidPanel who;
  Ref<Label> txtElo, txtHp;
  Ref<Image> imgHpFill, trail;  // the second one follows slowly: so much was lost just now
  Ref<TankCardUI> played;       // seen for a moment

  void Init(const DataUserInfor& user);
  void showHealth(float share, float time);
};

// Its switches, and the way out, which loses the match. The battle goes on behind it.
class UISettingModeCM : public SettingUI {
 public:
  Ref<Object> popupSetting, popupNotiYouWantExit;
  Ref<Button> ButtonExit, btnCfExits, btnCancelExit;

  void SetUp() override;
  void Show() override;
};

class UIGameplayeModeCommander : public UIBase {
 public:
  std::vector<InforUserInGameUI> uiInforUsers;  // by side
  InforUserInGameUI introduced;
  Ref<Rect> m_holdInfor, m_holdDown, noti;  // the players above, the cards below, and a line across the middle
  Ref<CopyList> m_holdCard;
  Ref<Label> txtMana, txtTimeInGame, txtNoti;
  Ref<Image> manaFill;
  Ref<Object> introGame, lastSeconds, replayMark;
  Ref<Rect> hint;
  Ref<Object> kinds;  // who stops whom; the line that counts now is lit
  Ref<Button> btnSkip, btnSettingCM;
  Ref<UISettingModeCM> uiSettingCM;
  float laneSeen = 72;  // units across the screen
  Sound otherComes;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
  bool isFight() const override;
  void onFrame(float time) override;

 private:
  Routine intro();
  void Noti(const std::string& key, const std::string& value = "");
  Routine slideNoti();
  void overview(float seconds);
  void showCards();
  void pointAtCard();
  void showAnswer();
  void showClock();
  void onClickCardTank(int index);
  void arrived(int side, const PlayerController& tank);
  void putAway();  // what only serves during the fight
  void ended(bool isWin);

  Ref<LevelDataModeCommander> match;
  Running introduction, notice;
  bool skipped = false;
  int early = -1;  // a card that was tapped a moment before it could be played
  int shownSecond = -1;
  float fullHealth = 1;  // of a castle
  float outweighed = 0;  // the share of it that is taken from both, to tell who has more
};
