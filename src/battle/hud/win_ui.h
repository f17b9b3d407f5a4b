// Closes a won campaign level: whose island it was, what the win brought, and more of the gold that lay on the way for a film.
#pragma once
#include "battle/hud/gameplay_ui.h"
#include "data/gift_data.h"

class Counter;
class PassProgress;

class UIWin : public UIBase {
 public:
  Ref<Button> x2Coin, btnTapToContinue, btnGarage, btnBuild, btnPlay, btnHome;
  Ref<Label> title, bossName, moreStars, coinTxt, gemTxt, cardEvoTxt, x2CoinTxt, x4CountText, txtPointHouse, txtPointMinus;
  Ref<Object> gemRow, cardRow, pointRow, objShield, stars, bounty, txtBonusGold, txtBonusGem, ojLight;
  RaidPanel opponent;
  Ref<PassProgress> pass;
  Ref<Label> passPoints;

  void SetBonusGift(const Gifts& gifts) { m_bonusGift = gifts; }  // added by the next fill
  void SetCoinEarn(int coin, int gem, int evolveCard);

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;

 private:
  void showOffer(bool available);
  void showVictory();
  void showStars();
  void showPass();
  void countRows(int coin, int gem, int evolveCard);
  void tapped();
  void ClickX2Coin();
  void leave(std::function<void()> to);
  Gifts m_bonusGift;
  std::vector<Tween> counting;
  std::shared_ptr<bool> extraTaken;  // of this showing
};

// The word that flies in when a raid was won.
class UIShowTextVictory2Lose : public UIBase {
 public:
  float seconds = 1.4f;
  void Show() override;
};
