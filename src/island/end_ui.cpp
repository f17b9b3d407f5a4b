/*
 * Plays what follows a won raid. On the opponent's island the player picks a house, and Action2()
 * sends missiles that turn it into scrap. ShowUIWin() then puts the win screen on top, goOn()
 * returns from there into StartAction3(), and the player builds his own island until End() books
 * the points. `choosing` is true while a target is awaited, and `leaving` keeps a second change of
 * screen from starting during the first.
 */
#include "island/end_ui.h"

#include "ads/ads_helper.h"
#include "battle/battle.h"
#include "battle/hud/win_ui.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/solids.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "island/build_sequence.h"
#include "island/island_object.h"
#include "island/mg_pvp.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/curtain.h"
#include "ui/main_button.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIIslandEnd, UIBase, opponent, txtDesOnAttackEnemy, holdScrap, tut1, holdUIBrokeShield, idleChest, idleLock, txtScrap, build, aim)

static constexpr int kMissiles = 4;

void UIIslandEnd::open() {
  battle.leave();  // it is over and cleared away
  UIManager::Instance()->HideUI(UIName::WIN);
  UIManager::Instance()->ShowUI(UIName::IslandEnd, 0);
}
void UIIslandEnd::goOn() {
  if (auto* result = UIManager::Instance()->GetUIActive<UIIslandEnd>(UIName::IslandEnd)) result->StartAction3();
}
void UIIslandEnd::buildAtOnce() {
  UIManager::Instance()->HideUI(UIName::IslandEnd);
  UIManager::Instance()->ShowUI<UIViewIsland>(UIName::ViewIsland, 0)->SetupToBuild();
}

void UIIslandEnd::Show() {
  UIBase::Show();
  TopUI::showPlusButtons(false);
  if (TopUI* bar = UIManager::Instance()->topUI.get()) bar->UpdateAllText2(raid().lastGold, raid().lastGem);
  holdUIBrokeShield->setActive(false);
  idleChest->setActive(false);
  build->object->setActive(false);
  // End() leaves this at true when the screen closes, so the next opening has to clear it.
  leaving = false;
  scrap = 0;
  txtScrap->text = '0';
  holdScrap->setActive(true);
  stage.open();
  showIslandEnemy();
}
void UIIslandEnd::Hide(bool hasShowOutAnim) {
  TopUI::showPlusButtons(true);
  UIBase::Hide(hasShowOutAnim);
}
void UIIslandEnd::onDisable() {
  UIBase::onDisable();
  stage.close();
  choosing = false;
}

// --- the opponent's island ---------------------------------------------------------------------------------------------------------------
void UIIslandEnd::showIslandEnemy() {
  const DataUser& user = MGPvP::Instance()->currentUserAttack;
  DataIsland data = islands::GetDataIsland(user.idIsland);
  islandEnemy = &SpawnIsland(data, stage.hold(), {0, 0, 0});
  islandEnemy->Init(data, user.idIsland, user.progressIsland);
  opponent.panel->setActive(true);
  opponent.show(user.shown());
  islandEnemy->ShowBulleye(true);
  txtDesOnAttackEnemy->setActive(true);
  UIExtention::SetText(txtDesOnAttackEnemy->child("Text")->get<Label>(), shieldRadius() > 0 ? "choose_house_shielded" : "choose_house");
  tut1->setActive(MGPvP::StepTutorialPP == 0);
  choosing = true;
  // Also holds back the Enter key for the first second, so that a press meant for the screen
  // before doesn't choose a house.
  chosen = realTime();
  aimed = nullptr;
}
// Without a pointer: arrows lead from house to house.
void UIIslandEnd::moveAim() {
  auto placeOf = [this](const ComponentFill& house) { return screenToCanvas(stage.eye().toScreen(house.GetPosProgress(1))); };
  auto pressed = [](const char* key) { return input().keyPressed(key); };
  // Right and Down give 1, Left and Up give -1; opposite keys together give 0, which is no move.
  if (int way = int(pressed("Right") || pressed("Down")) - int(pressed("Left") || pressed("Up"))) {
    auto ahead = [&](const Ref<ComponentFill>& house) {
      // The distance on screen in the chosen direction. Without an aim, 10,000 keeps it positive,
      // so Right starts at the leftmost house: one at -300 gives 9,700 and one at 200 gives
      // 10,200. Left starts at the rightmost.
      float step = aimed ? (placeOf(*house).x - placeOf(*aimed).x) * float(way) : placeOf(*house).x * float(way) + 10'000;
      return house->bulleye->active() && house != aimed && step > 0 ? step : INFINITY;
    };
    auto next = std::ranges::min_element(islandEnemy->houses, {}, ahead);
    // min_element() names a house even when all of them are at INFINITY, so this check keeps the
    // old aim if nothing lies ahead.
    if (next != islandEnemy->houses.end() && ahead(*next) < INFINITY) aimed = *next;
  }
  // A press of the pointer takes over from the keys.
  if (input().pointer() && input().pointer()->pressed) aimed = nullptr;
  aim->setActive(bool(aimed));
  if (aimed) aim->get<Rect>()->at = placeOf(*aimed) + vec2(0, 48);  // the mark stands over the roof
}
void UIIslandEnd::onFrame(float) {
  constexpr float kSeen = 1;  // a second tap on the house isn't meant to end the show
  if (!choosing) {
    const Pointer* finger = input().pointer();
    // Limits the tap that skips ahead to the attack on the opponent's island, before the win
    // screen is up.
    bool attacking = islandEnemy && !UIManager::Instance()->GetUIActive(UIName::WIN);
    if (attacking && finger && finger->pressed && !pointerOnUi() && realTime() > chosen + kSeen) Back();
    return;
  }
  if (tut1->active()) tut1->get<Rect>()->at = screenToCanvas(stage.eye().toScreen(islandEnemy->houses[0]->GetPosProgress(1)));
  moveAim();
  const Pointer* finger = input().pointer();
  bool tap = finger && finger->pressed && !pointerOnUi();
  Object* tapped = tap ? stage.eye().objectAt(finger->at) : nullptr;
  // The tap may hit a part of the house, so the house is looked for among its parents.
  ComponentFill* house = tapped ? tapped->getInParents<ComponentFill>() : nullptr;
  bool key = realTime() > chosen + kSeen && enterPressed();
  // Enter takes the aimed house, or the first one with an active bullseye if nothing is aimed at.
  for (const auto& each : islandEnemy->houses)
    if (key && !house && each->bulleye->active() && (!aimed || each == aimed)) house = each.get();
  if (!house || !house->bulleye->active()) return;
  // From the next frame on onFrame() takes the other branch, so a second tap can't start a second
  // attack.
  choosing = false;
  chosen = realTime();
  audio().PlayTargetFx();
  islandEnemy->ShowBulleye(false);
  txtDesOnAttackEnemy->setActive(false);
  tut1->setActive(false);
  aim->setActive(false);
  if (MGPvP::StepTutorialPP == 0) MGPvP::StepTutorialPP = 1;
  run(Action2(Ref(house)));
}
// Zero means no shield: callers test the radius with > 0 instead of asking for the status again.
float UIIslandEnd::shieldRadius() const {
  constexpr float kRadius = 9.3f;
  return MGPvP::Instance()->statusResult == 2 ? kRadius : 0;
}

// One missile after the other; each brings its share of the scrap.
Routine UIIslandEnd::Action2(Ref<ComponentFill> house) {
  bool shielded = shieldRadius() > 0;
  islandEnemy->get<RotationObject>()->held = true;
  islandEnemy->SetShield(shielded);
  co_await seconds(0.4f);
  // Shared with the missiles' callbacks, because Back() can stop this routine while missiles are
  // in the air, and its local variables go with it.
  auto arrived = std::make_shared<int>(0);
  int points = raid().pointEarnToBuildHouse;
  for (int i = 0; i < kMissiles; ++i) {
    Object& rocket = instantiate(Template::named("Island/missile"), &stage.hold());
    rocket.setLocalPosition({looksRandom().range(-9.0f, 9.0f), 7 + float(i % 2) * 3, 21});
    Missile& missile = *rocket.get<Missile>();
    missile.Init(*house, shieldRadius());
    // The last missile brings the remainder: 103 points arrive as 25, 25, 25 and 28.
    int share = points / kMissiles + (i == kMissiles - 1 ? points % kMissiles : 0);
    missile.onDone = [=, this] {
      // The increment stands first in the condition, so each landing is counted, shielded or not,
      // while the house is hit by the first one alone.
      if (++*arrived == 1 && !shielded && house) house->hit();
      shakePosition(stage.hold(), {0.35f, 0.35f}, 0.3f);
      GetHouseScrap(share);
    };
    if (i % 2 == 0) audio().PlayShootFx(4);
    co_await seconds(looksRandom().range(0.15f, 0.45f));
  }
  // Waits for the landings, since the missiles may still be flying when the loop ends. The raw
  // pointer is enough here, as this routine keeps its own share of the counter during the wait.
  co_await until([arrived = arrived.get()] { return *arrived == kMissiles; });
  if (shielded) {
    co_await seconds(0.3f);
    audio().PlayBreakShieldFx();
    islandEnemy->SetShield(false);
    holdUIBrokeShield->setActive(true);
    co_await seconds(1.4f);
    holdUIBrokeShield->setActive(false);
  }
  co_await seconds(1.2f);
  ShowUIWin();
}
void UIIslandEnd::GetHouseScrap(int points) {
  audio().PlayImpact();
  audio().PlayPickItemFx();
  countTo(*txtScrap, scrap, scrap + points, 0.4f);
  // A sum for the label alone. Skipping the attack costs no points, because building takes them
  // from raid().pointEarnToBuildHouse.
  scrap += points;
  shakeScale(*holdScrap, 0.15f, 0.25f);
}
// Whoever has seen enough goes on at once.
void UIIslandEnd::Back() {
  // Stops Action2() or finish(), which would otherwise go on to change the screen themselves.
  // Whether `build` is active then tells which half is being skipped.
  stopRoutines();
  build->object->active() ? End() : ShowUIWin();
}
void UIIslandEnd::ShowUIWin() {
  choosing = false;
  if (std::exchange(leaving, true)) return;
  UIChangeScene::cover([self = Ref<UIIslandEnd>(this)] {
    // The curtain calls back later, when this screen may already be closed or destroyed.
    if (!self || !self->object->active()) return;
    // This screen stays open beneath the win screen and is still to leave through End(), which
    // would return at once if this remained true.
    self->leaving = false;
    for (const Ref<Object>& done : {self->holdScrap, self->txtDesOnAttackEnemy, self->tut1, self->holdUIBrokeShield, self->opponent.panel})
      done->setActive(false);
    UIManager::Instance()->ShowUI<UIWin>(UIName::WIN, 0)->SetCoinEarn(raid().coinEarn, raid().gemEarn, raid().evoEarn);
    self->later("Ad", 0.9f, [] {
      if (AdsHelper* ads = AdsHelper::Instance())
        ads->showFull("win", GameRes::GetLevel(Level_type::Normal) - 1, {}, {.isAllowShow2 = true});
    });
  });
}

// --- his own island ----------------------------------------------------------------------------------------------------------------------
void UIIslandEnd::StartAction3() {
  if (islandEnemy) destroy(*islandEnemy->object);
  showMyIsland();
}
// From where it stood when the raid began. What he builds is spent as he leaves.
void UIIslandEnd::showMyIsland() {
  const MGPvP::Before& before = MGPvP::Instance()->before;
  // Captures the first id by value because nextIsland keeps a copy of this lambda and uses it
  // after showMyIsland() has returned.
  auto show = [this, first = before.island.idIsland](int id, int progress) -> IslandObject& {
    DataIsland data = islands::GetDataIsland(id);
    // Starting from island 3, that one stands at 0, island 4 one kIslandsApart further along x and
    // island 5 two.
    IslandObject& island = SpawnIsland(data, stage.hold(), {kIslandsApart * float(id - first), 0, 0});
    island.Init(data, id, progress);
    return island;
  };
  IslandObject& mine = show(before.island.idIsland, before.island.progress);
  build->object->setActive(true);
  build->nextIsland = [this, show](int id) {
    IslandObject& next = show(id, 0);
    // Moving the stage by the opposite of the island's position brings that island to the middle.
    // go() waits for the end of the move, since it places the house's sign by where the house
    // appears on screen.
    moveTo3(stage.hold(), -next.object->localPosition(), 0.6f).ease(Ease::InOutQuad).onEnd([this, next = Ref(&next)] { build->go(*next); });
  };
  build->onCompleteBuild = [this] { run(finish()); };
  // Comes after both callbacks are set, as building can run from here on.
  build->begin(stage.eye(), mine, before.island, raid().pointEarnToBuildHouse, before.toRepair);
}
Routine UIIslandEnd::finish() {
  const MGPvP::Before& before = MGPvP::Instance()->before;
  co_await seconds(1);
  // Nothing is booked yet, so the outcome is worked out from the island as it was plus all points
  // earned. The chest appears only if it was locked before and this raid opens it.
  if (!before.hasUnLockIdleChest && MGPvP::CheckUnlockIdleChest(islands::AddProgressIsland(before.island, raid().pointEarnToBuildHouse))) {
    idleChest->setActive(true);
    idleLock->setActive(true);
    co_await seconds(0.8f);
    co_await shakeScale(*idleLock, 0.35f, 0.6f);
    audio().PlayReceiveRewardFx();
    idleLock->setActive(false);
    shakeScale(*idleChest, 0.2f, 0.4f);
    co_await seconds(1.6f);
  }
  End();
}
void UIIslandEnd::End() {
  if (std::exchange(leaving, true)) return;
  UIChangeScene::cover([self = Ref<UIIslandEnd>(this)] {
    if (!self || !self->object->active()) return;
    // Books just what went into houses: with 100 points earned and 30 left, 70. At 0 nothing is
    // booked, and chest gifts are kept in unseenChest.
    if (int points = raid().pointEarnToBuildHouse - self->build->pointsLeft(); points > 0)
      for (const GiftData& gift : MGPvP::SetupToBuild(points).lastChest) MGPvP::Instance()->unseenChest.push_back(gift);
    self->Hide();
    bool toWheel = hasOpened(UnlockFeature::Wheel) && DataManager::TutorialSpin == 0;
    // Once this is 1 the next End() leads to the island again instead of to the home screen.
    if (toWheel) DataManager::TutorialSpin = 1;
    UIManager::Instance()->ShowUI(toWheel ? UIName::MAIN : UIName::ViewIsland, 0);
  });
}
