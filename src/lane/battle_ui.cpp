/*
 * Leads the screen through a match: Show() looks the match up, resets what the last one left,
 * fills both players and the cards, listens to the match and starts intro(). The introduction ends
 * by clearing isPlayIntro, and until then taps on cards do nothing. During the fight onFrame()
 * reads health, mana and time from the match afresh, while arrivals, the time warning and the end
 * come as events. Side 0 holds the cards that can be tapped, side 1 stands on the right. In a
 * replay the cards stay outside the screen.
 */
#include "lane/battle_ui.h"

#include "battle/battle.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/castle.h"
#include "data/data_manager.h"
#include "engine/core/ahead.h"
#include "engine/core/time.h"
#include "engine/stage/camera.h"
#include "engine/stage/particles.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "lane/match.h"
#include "lane/tank_card.h"
#include "sound/audio_manager.h"
#include "ui/main_button.h"
#include "ui/text_mutil.h"

RECORD(InforUserInGameUI, who, txtElo, txtHp, imgHpFill, trail, played)
COMPONENT(UISettingModeCM, SettingUI, popupSetting, popupNotiYouWantExit, ButtonExit, btnCfExits, btnCancelExit)
COMPONENT(UIGameplayeModeCommander, UIBase, uiInforUsers, introduced, m_holdInfor, m_holdDown, noti, m_holdCard, txtMana, txtTimeInGame,
          txtNoti, manaFill, introGame, lastSeconds, replayMark, btnSkip, btnSettingCM, uiSettingCM, laneSeen, otherComes, hint, kinds)

// Heights of what slides in. When the time is up, the castles' health is compared in the open.
static constexpr float kInforShown = -18, kInforAway = 220, kInforCompared = -190, kDownShown = 10, kDownAway = -330;

// --- a player ----------------------------------------------------------------------------------------------------------------------------
void InforUserInGameUI::Init(const DataUserInfor& user) {
  who.show({user.name, user.country, user.avaId, user.frameId});
  txtElo->text = std::to_string(user.eloCommander);
  // A plate may come without a bar. showHealth() has no such test, so it must be called only for
  // plates that have one; introduced gets nothing but Init().
  if (imgHpFill) imgHpFill->amount = trail->amount = 1;
}
// The fill jumps to the new share, while the trail sinks after it by 0.35 of the bar a second: a
// loss of 0.2 can be seen for about 0.57 seconds. When the share rises, the trail goes up with it,
// since the larger of the two is taken.
void InforUserInGameUI::showHealth(float share, float time) {
  constexpr float kTrails = 0.35f;  // of the whole bar, in a second
  share = std::clamp(share, 0.0f, 1.0f);
  imgHpFill->amount = share;
  trail->amount = std::max(share, trail->amount - kTrails * time);
  // Rounded up, so a castle with 0.4% left still reads 1%, and 0% stands only for nothing left.
  std::string left = std::to_string(int(std::ceil(share * 100))) + "%";
  // The number bounces when its text changes, not with each small loss. Full health is left out,
  // which keeps the label still when a match begins.
  if (std::exchange(txtHp->text, left) == left || share == 1) return;
  stopTweens(*txtHp->object);
  txtHp->object->setScale(1.4f);
  scaleTo(*txtHp->object, 1, 0.25f);
}

// --- the settings ------------------------------------------------------------------------------------------------------------------------
static LevelDataModeCommander* currentMatch() {
  // Null when there is no level manager or the current level belongs to another mode, so callers
  // have to test it.
  LevelManager* levels = LevelManager::IfExists();
  return levels ? dynamic_cast<LevelDataModeCommander*>(levels->currentMap.get()) : nullptr;
}
void UISettingModeCM::SetUp() {
  SettingUI::SetUp();
  // The match is looked up when the tap comes and not kept from SetUp(), as another one may have
  // been loaded since.
  auto leave = [this] {
    Hide();
    if (LevelDataModeCommander* match = currentMatch()) match->leave();
  };
  ButtonExit->click.listen(*this, [this, leave] {
    // A replay has nothing to lose, so it ends without the question.
    if (LevelDataModeCommander* match = currentMatch(); match && match->isReplay()) return leave();
    popupSetting->setActive(false);
    popupNotiYouWantExit->setActive(true);
  });
  btnCfExits->click.listen(*this, leave);
  btnCancelExit->click.listen(*this, [this] { Hide(); });
}
void UISettingModeCM::Show() {
  SettingUI::Show();
  // Leaving or cancelling hides the whole window while the question is still open, so each opening
  // has to turn back to the first page.
  popupSetting->setActive(true);
  popupNotiYouWantExit->setActive(false);
}

// --- the screen --------------------------------------------------------------------------------------------------------------------------
void UIGameplayeModeCommander::SetUp() {
  UIBase::SetUp();
  // Only a flag. intro() notices it in its loop and its waits, so a skipped introduction still
  // goes through the same steps at its end.
  btnSkip->click.listen(*this, [this] { skipped = true; });
  btnSettingCM->click.listen(*this, [this] { Back(); });
}
void UIGameplayeModeCommander::Back() {
  // The first that applies wins: open settings are closed, a running introduction is skipped, a
  // fight brings up the settings. Otherwise nothing happens.
  if (uiSettingCM->object->active()) return uiSettingCM->Hide();
  if (match && match->isPlayIntro)
    skipped = true;
  else if (battle.gameState() == GameState::PLAYING)
    uiSettingCM->Show();
}
void UIGameplayeModeCommander::Show() {
  UIBase::Show();
  match = currentMatch();
  noti->object->setActive(false);
  lastSeconds->setActive(false);
  uiSettingCM->object->setActive(false);
  btnSettingCM->object->setActive(false);
  skipped = false;
  // -1 is neither a card nor a second that can be shown, so showCards() plays nothing by itself
  // and showClock() writes its first number.
  early = shownSecond = -1;
  outweighed = 0;
  // A slide left over from the last match would go on moving the panels after they are set aside,
  // so it is stopped first.
  stopTweens(*m_holdInfor);
  stopTweens(*m_holdDown);
  m_holdInfor->at.y = kInforAway;
  m_holdDown->at.y = kDownAway;
  introGame->setActive(match && match->isPlayIntro);
  if (!match) return;
  replayMark->setActive(match->isReplay());
  // Both bars are measured by this one value. It is at least 1 because it is divided by.
  fullHealth = std::max(1.0f, match->sides[0].castle->curHp);
  for (int i : {0, 1}) {
    uiInforUsers.at(size_t(i)).Init(match->sides[i].user);
    uiInforUsers[size_t(i)].who.panel->setScale(1);
    uiInforUsers[size_t(i)].played->object->setActive(false);
    for (const LevelDataModeCommander::Card& card : match->sides[i].cards) {
      // Models of both sides' cards are asked for during the introduction, before the first tank
      // is sent. With skeletonDataVer2 set, evolve level 2 takes the name with "_v2" and level 1
      // the plain one.
      const Tank& tank = PlayerTank::ofRecord(card.tank.tankType);
      readAhead(tank.prefabTankDir + (tank.skeletonDataVer2 && card.tank.evolveLevel >= 2 ? "_v2" : ""));
    }
  }
  m_holdCard->show(int(match->sides[0].cards.size()), [this](Object& item, int i) {
    TankCardUI& shown = *item.get<TankCardUI>();
    shown.Init(match->sides[0].cards[size_t(i)].tank);
    shown.txtLevel->object->setActive(false);  // all are equally strong
    shown.cooldown->setActive(false);
    // Keys count from 1 and cards from 0: card 0 answers to "1".
    item.get<KeyButton>()->key = std::to_string(i + 1);
    Event<>& click = item.get<Button>()->click;
    // The item may have served an earlier match. Without this, its old listener would stay and one
    // tap would count twice.
    click.clear();
    click.listen(*this, [this, i] { onClickCardTank(i); });
  });
  // These listeners hang on the match, not on the screen, so they are added here for each match
  // and not once in SetUp().
  match->onTimeRemain.listen(*this, [this](int left) { Noti("key_time_remain", std::to_string(left)); });
  match->onTimeOut.listen(*this, [this] {
    putAway();
    Noti("key_time_out");
    slideYTo(*m_holdInfor, kInforCompared, 0.4f).ease(Ease::OutBack);
  });
  match->onSpawn.listen(*this, [this](int side, Ref<PlayerController> tank) { arrived(side, *tank); });
  match->onEnded.listen(*this, [this](bool isWin) { ended(isWin); });
  introduction = run(intro());
}
void UIGameplayeModeCommander::Hide(bool hasShowOutAnim) {
  // Otherwise the introduction would go on moving the camera and bring up the settings button
  // behind a hidden screen.
  introduction.stop();
  audio().StopMusicBackground();  // a jingle or the menus' follows
  UIBase::Hide(hasShowOutAnim);
}

static bool hasOtherLevel(const LevelDataModeCommander::Card& card) {  // than in the garage
  return card.tank.levelTank != PlayerTank::ofRecord(card.tank.tankType).level();
}

// --- who fights whom ---------------------------------------------------------------------------------------------------------------------
Routine UIGameplayeModeCommander::intro() {
  // The first castle is shown for 1.7 seconds. To the second the camera glides for 1 second, so
  // its plate waits 0.5 and the view lasts 2.2. With the way back an unskipped introduction takes
  // about 4.9 seconds.
  constexpr float kNear = 10, kAbove = 4.6f, kEach = 1.7f, kBack = 1;
  CameraController& camera = *CameraController::Instance();
  auto goesOn = [this] { return match && match->isPlayIntro && !skipped; };
  for (int i = 0; i < 2 && goesOn(); ++i) {
    const LevelDataModeCommander::Side& side = match->sides[i];
    camera.LookAt(side.castle->object->position() + vec2(0, kAbove), kNear, i == 0 ? 0 : kBack);
    introduced.Init(side.user);
    Rect& plate = *introduced.who.panel->get<Rect>();
    plate.at.x = i == 0 ? -2200 : 2200;
    slideXTo(plate, 0, 0.35f).ease(Ease::OutBack).delay(i == 0 ? 0 : kBack / 2);
    audio().PlayMatchUserFx();
    double seen = gameTime() + kEach + (i == 0 ? 0 : kBack / 2);
    co_await until([this, seen] { return gameTime() >= seen || skipped || !match || !match->isPlayIntro; });
  }
  introGame->setActive(false);
  // The match may have gone during a wait, so it is tested again after each one before it is used.
  if (!match) co_return;
  float back = skipped ? kBack / 2 : kBack;
  overview(back);
  slideYTo(*m_holdInfor, kInforShown, back).ease(Ease::OutBack);
  if (!match->isReplay()) slideYTo(*m_holdDown, kDownShown, back).ease(Ease::OutBack);
  co_await seconds(back);
  btnSettingCM->object->setActive(true);
  if (!match) co_return;
  // Cleared only when the camera has arrived: from here on cards take taps and onFrame() lets the
  // lane be dragged, which would disturb the glide.
  match->isPlayIntro = false;
  if (!match->isReplay() && std::ranges::any_of(match->sides[0].cards, hasOtherLevel)) Noti("lane_as_one");
}
// The whole lane, standing on the cards.
void UIGameplayeModeCommander::overview(float time) {
  constexpr float kCards = 318, kEdge = 150;
  CameraController& camera = *CameraController::Instance();
  vec2 screen = camera.cameraMain->area().size();
  // size is half the height that is seen: at 16:9, 72 units across give 72 * 9 / 16 / 2 = 20.25.
  // below is the share of the canvas under the lane: 318 of 1080 is 0.294.
  float size = laneSeen * screen.y / screen.x / 2, below = (match->isReplay() ? kEdge : kCards) / canvasSize().y;
  float middle = (match->sides[0].castle->object->position().x + match->sides[1].castle->object->position().x) / 2;
  // Puts height 0 right above the cards. With the numbers above y is 20.25 * (1 - 0.589) = 8.3,
  // the lower edge lies at -11.9, and 0 is 11.9 / 40.5 = 0.294 up the screen.
  camera.LookAt({middle, size * (1 - 2 * below)}, size, time);
}

// --- each frame --------------------------------------------------------------------------------------------------------------------------
bool UIGameplayeModeCommander::isFight() const { return battle.gameState() == GameState::PLAYING; }
void UIGameplayeModeCommander::onFrame(float time) {
  constexpr float kBehind = 10;  // the castles
  if (!match) return;
  for (int i : {0, 1}) {
    const Castle& castle = *match->sides[i].castle;
    uiInforUsers[size_t(i)].showHealth(castle.curHp / fullHealth - outweighed, time);
  }
  showClock();
  if (!match->isReplay()) showCards(), showAnswer();
  // Called in a replay too, since it is also what hides the hint.
  pointAtCard();
  if (match->isPlayIntro || battle.gameState() != GameState::PLAYING) return;
  CameraController::Instance()->DragAlong(match->sides[0].castle->object->position().x - kBehind,
                                          match->sides[1].castle->object->position().x + kBehind);
}
void UIGameplayeModeCommander::showCards() {
  const LevelDataModeCommander::Side& side = match->sides[0];
  txtMana->text = std::to_string(int(side.curMana)) + "/" + std::to_string(int(match->manaMax));
  manaFill->amount = side.curMana / match->manaMax;
  for (int i = 0; i < int(side.cards.size()); ++i) {
    const LevelDataModeCommander::Card& card = side.cards[size_t(i)];
    // rest is the share of the waiting time that is left. The lower limits 0.1 and 1 keep both
    // divisions from zero. With 3 mana for a card that costs 4, the last value passed on is 1 -
    // 0.75 = 0.25.
    float rest = card.canSpawn ? 0 : card.curTime / std::max(card.timeCD, 0.1f), cost = float(std::max(card.manaSpawn, 1));
    m_holdCard->item(i).get<TankCardUI>()->showWait(rest, card.curTime, std::max(0.0f, 1 - side.curMana / cost));
    // Plays the remembered card in the first frame that allows it. onClickCardTank() clears early,
    // so it goes only once.
    if (early == i && match->canPlay(0, card)) onClickCardTank(i);
  }
}
// Of any kind: nobody stops the others in particular.
static LaneKind nearestEnemy(const LevelDataModeCommander& match) {
  LaneKind kind = LaneKind::none;
  // The enemy comes from the right, so the smallest x is the nearest. Empty entries, dead tanks
  // and those without a kind are passed over; with nobody left the answer is none.
  float nearest = INFINITY;
  for (const Ref<PlayerController>& tank : match.sides[1].tanks)
    if (tank && !tank->isDeath && tank->tankData->statsCM.kind != LaneKind::none && tank->object->position().x < nearest)
      nearest = tank->object->position().x, kind = tank->tankData->statsCM.kind;
  return kind;
}
// Who stops the enemy that has come nearest: among the kinds, and on the cards.
void UIGameplayeModeCommander::showAnswer() {
  constexpr float kFaint = 0.4f;
  using enum LaneKind;
  LaneKind enemy = nearestEnemy(*match);
  // Matched by position: the children must stand in the order sturdy, longGun, hunter. Without an
  // enemy all three are lit.
  for (int i = 0; LaneKind kind : {sturdy, longGun, hunter})
    kinds->children()[size_t(i++)]->get<Group>()->alpha = enemy == none || stops(kind, enemy) ? 1 : kFaint;
  for (int i = 0; i < int(match->sides[0].cards.size()); ++i) m_holdCard->item(i).get<TankCardUI>()->showAgainst(enemy);
}
// Until the first tank of his first match has gone, or it is too late.
void UIGameplayeModeCommander::pointAtCard() {
  const LevelDataModeCommander::Side& side = match->sides[0];
  bool isFirst = side.tanks.empty() && DataManager::winStreakCM + DataManager::loseStreakCM == 0;
  bool isOver = !isFight() || match->timeInGame <= 0;
  if (!isFirst || match->isReplay() || isOver) return hint->object->setActive(false);
  LaneKind enemy = nearestEnemy(*match);
  // 0 can't be played, 1 can, 2 also stops the nearest enemy. Among equals max_element takes the
  // first card.
  auto worth = [&](const LevelDataModeCommander::Card& card) {
    return match->canPlay(0, card) ? 1 + stops(PlayerTank::ofRecord(card.tank.tankType).statsCM.kind, enemy) : 0;
  };
  auto card = std::ranges::max_element(side.cards, {}, worth);
  // max_element names a card even if all are worth 0, so the worth is tested once more. The end is
  // returned only for an empty hand.
  hint->object->setActive(card != side.cards.end() && worth(*card));
  if (hint->object->active()) hint->goTo(m_holdCard->item(int(card - side.cards.begin())).get<Rect>()->middle());
}
// The last ten seconds are felt: the clock beats, and the screen's edge glows. So it does while the own castle is about to fall.
void UIGameplayeModeCommander::showClock() {
  constexpr int kLast = 10;
  constexpr float kFalls = 0.3f;  // share of its health
  int left = int(std::ceil(match->timeInGame));
  // What follows runs once for each second shown, which gives the beat its pace. A castle that
  // falls below 30% therefore lights the edge up to a second later.
  if (std::exchange(shownSecond, left) == left) return;
  txtTimeInGame->text = std::to_string(left);
  bool isLast = left <= kLast && !match->isPlayIntro;
  txtTimeInGame->color = isLast ? Color::hex(0xff6a5a) : Color();
  bool falls = !match->isReplay() && match->sides[0].castle->curHp < kFalls * fullHealth;
  lastSeconds->setActive((isLast || falls) && left > 0);
  if (!isLast || left == 0) return;
  Object& clock = *txtTimeInGame->object;
  stopTweens(clock);
  clock.setScale(1.5f);
  scaleTo(clock, 1, 0.4f);
  audio().PlaySpinFx();
}

void UIGameplayeModeCommander::onClickCardTank(int index) {
  constexpr float kEarly = 0.6f;  // seconds
  if (!match || match->isPlayIntro) return;
  const LevelDataModeCommander::Card& card = match->sides[0].cards.at(size_t(index));
  // A new tap drops the remembered one, whatever becomes of it.
  early = -1;
  if (match->canPlay(0, card)) return match->playCard(0, card.tank.tankType);
  // Time until the mana suffices: a cost of 5 with 4 in hand and 2 a second gives 0.5. The longer
  // of this and the card's own wait decides; up to 0.6 the tap is kept for showCards().
  float mana = (float(card.manaSpawn) - match->sides[0].curMana) / match->speedIncreaseMana;
  if (std::max(mana, card.canSpawn ? 0 : card.curTime) <= kEarly) {
    early = index;
    return;
  }
  // Shakes what is lacking: the mana if the card itself is ready, else the card's face.
  shakeScale(*(card.canSpawn ? txtMana->object : m_holdCard->item(index).child("Face")), 0.2f, 0.25f);
}

// --- what is told ------------------------------------------------------------------------------------------------------------------------
void UIGameplayeModeCommander::Noti(const std::string& key, const std::string& value) {
  UIExtention::SetText(txtNoti.get(), key, {value});
  // Two routines would move the same line, and the older one would hide the newer text too early.
  notice.stop();
  notice = run(slideNoti());
}
Routine UIGameplayeModeCommander::slideNoti() {
  constexpr float kStart = 2200, kSlides = 0.25f, kStays = 0.8f;
  noti->object->setActive(true);
  noti->at.x = kStart;
  co_await slideXTo(*noti, 0, kSlides);
  co_await seconds(kStays);
  co_await slideXTo(*noti, -kStart, kSlides).ease(Ease::InQuad);
  noti->object->setActive(false);
}
// Out of the gate. What the player has just tapped needs no telling.
void UIGameplayeModeCommander::arrived(int side, const PlayerController& tank) {
  constexpr float kGate = 3.6f, kSeen = 1.8f;
  // The gates face each other, so the offset is mirrored for side 1.
  playEffect("Effects/toys-land", match->sides[side].castle->object->position() + vec2(side == 0 ? kGate : -kGate, 1));
  audio().PlaySFX(side == 0 ? audio().open : otherComes);
  if (side == 0 && !match->isReplay()) return;
  TankCardUI& card = *uiInforUsers[size_t(side)].played;
  card.Init(tank.tankInfor);
  card.txtLevel->object->setActive(false);
  card.object->setActive(true);
  card.object->setScale(0.4f);
  // An earlier arrival may still have its shrinking tween waiting, which would take the new card
  // away too soon.
  stopTweens(*card.object);
  scaleTo(*card.object, 1, 0.2f).ease(Ease::OutBack);
  scaleTo(*card.object, 0, 0.15f).ease(Ease::InQuad).delay(kSeen);
}
// After the time is up this may run twice, from onTimeOut and from ended(), so each step must bear
// repeating.
void UIGameplayeModeCommander::putAway() {
  uiSettingCM->object->setActive(false);
  btnSettingCM->object->setActive(false);
  lastSeconds->setActive(false);
  for (const InforUserInGameUI& user : uiInforUsers) user.played->object->setActive(false);
  slideYTo(*m_holdDown, kDownAway, 0.3f);
}
void UIGameplayeModeCommander::ended(bool isWin) {
  constexpr float kNear = 11, kAbove = 6, kGoes = 0.5f, kProud = 1.04f, kHumble = 0.9f;
  putAway();
  for (int i : {0, 1}) scaleTo(*uiInforUsers[size_t(i)].who.panel, isWin == (i == 0) ? kProud : kHumble, 0.3f).ease(Ease::OutBack);
  if (match->timeInGame <= 0) {
    // isWin as an index names the loser: 1 after a win, 0 after a loss. What the loser has left is
    // taken from both bars within half a second: 0.6 against 0.45 ends as 0.15 against 0.
    float less = std::max(0.0f, match->sides[isWin].castle->curHp / fullHealth);
    tween(*this, 0.5f, [this, less](float t) { outweighed = less * t; }).delay(0.1f);
  }
  for (const LevelDataModeCommander::Side& side : match->sides) {
    // Only a fallen castle draws the camera. If the time decided and both stand, the view stays
    // where it is.
    if (!side.castle->isDeath) continue;
    CameraController::Instance()->LookAt(side.castle->object->position() + vec2(0, kAbove), kNear, kGoes);
    for (const LevelDataModeCommander::Side& each : match->sides)  // their bars would be in the way, so near
      for (const Ref<PlayerController>& tank : each.tanks)
        if (tank) tank->healthBar->setActive(false);
  }
}
