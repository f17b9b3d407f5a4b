/*
 * Plans the drops of a level when it is built and hands them out as enemies die. The plan is a set
 * of queues whose front belongs to the next carrier to fall, whoever that is, so shuffling before
 * the level decides who is lucky. SpawnDropItem takes the chest entry at once and lets a routine
 * on the map take the event and gold entries. Each gift is credited first and shown after: a
 * pooled sprite pops out, flies to its counter and goes back to the pool.
 */
#include "battle/drops/item_manager.h"

#include "base/lists.h"
#include "battle/battle.h"
#include "battle/drops/battle_chest.h"
#include "battle/hud/gameplay_ui.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/units/enemy_death.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/stage/camera.h"
#include "engine/stage/sprite.h"
#include "events/event_manager.h"
#include "ui/ui_manager.h"

COMPONENT(ItemManager, Singleton<ItemManager>, dropItemPrefab, chestPrefab, movementSpeed, aSpeed, angleChangingSpeed, durationMove)

void ItemManager::onCreate() {
  Singleton::onCreate();
  onLevelBuilt.listen(*this, [this](int enemies) { SetListDropItem(enemies); });
  onEnemyDeath.listen(*this, [this](Component& unit, auto&) {
    if (auto* carrier = as<IDropItem>(&unit); carrier && carrier->DropItem()) SpawnDropItem(unit.object->position());
  });
}

// --- the plan ----------------------------------------------------------------------------------------------------------------------------
void ItemManager::SetListDropItem(int enemies) {
  // Everything is reset before the early return, so a mode without drops doesn't inherit the last
  // level's plan.
  raid().TotalGoldDrop = 0;
  dropGold.clear();
  // One slot for each enemy, even if it stays empty: planEvents writes by index.
  dropEvents.assign(size_t(enemies), {});
  dropItems.clear();
  clearItemMono();
  if (!currentMode().isRaid || enemies == 0) return;
  dropItems = dropsOfLevel(LevelManager::Instance()->levelIndex, enemies);
  planEvents(enemies);
  getOtherDrop(enemies);
}
void ItemManager::clearItemMono() {
  for (Ref<Object> item : made)
    if (item) destroy(*item);
  made.clear();
  // The pool refers to objects from made, which were just destroyed, so both are emptied together.
  pool.clear();
}
// Each event that runs has so many enemies carry one of its currency.
void ItemManager::planEvents(int enemies) {
  int ofFill = playRandom().range(7, 12), ofExchange = playRandom().range(4, 8);
  for (const GiftData& event : EventManager::eachInBattle(ofFill, ofExchange)) {
    std::vector<int> carries(size_t(enemies), 0);
    // With 10 enemies and an amount of 3, three ones are shuffled among seven zeros. An amount
    // above the number of enemies is capped, so the fill stays inside the vector.
    std::fill_n(carries.begin(), std::min(enemies, event.amount), 1);
    S_RandomU::Shuffle(carries);
    for (size_t i = 0; i < carries.size(); ++i)
      if (carries[i]) dropEvents[i].push_back({event.rewardType, 1});
  }
}
void ItemManager::getOtherDrop(int enemies) {
  constexpr int kCoins = 5;
  LevelManager& levels = *LevelManager::Instance();
  // The max keeps the upper bound above the lower one for a single enemy; withGold may then exceed
  // the number of enemies, which the loop below tolerates.
  int withGold = playRandom().range(1, std::max(2, enemies));
  int all = std::clamp(int(float(formulas::GetGoldPassLevel(levels.levelIndex, levels.currentLeveDiff.dataType)) * 0.1f), 0, 1000);
  // A pass gold of 1000 gives 100 to share; among 4 carriers that is at most 25 each. A fifth of a
  // draw from 20 to 25 is cut to about 4 a coin, so five coins bring 20.
  float most = float(all / withGold);
  for (int i = 0; i < enemies; ++i) {
    // Enemies without gold get an empty entry, so that the queue loses one entry with each death.
    dropGold.emplace_back();
    if (i >= withGold) continue;
    int each = std::max(1, int(playRandom().range(0.8f * most, most) * 0.2f));  // early levels have less gold than coins
    dropGold.back() = Gifts(kCoins, GiftData{RewardType::GOLD, each});
    raid().TotalGoldDrop += kCoins * each;
  }
  S_RandomU::Shuffle(dropGold);
}

// --- one enemy's share -------------------------------------------------------------------------------------------------------------------
void ItemManager::SpawnDropItem(vec2 position) {
  if (auto* display = UIManager::Instance()->GetUIActive<GameplayUI>(UIName::GAMEPLAY)) gameplayUI = display;
  dropChest(position);
  if (Object* map = mapObject()) ::run(*map, drop(position));  // the next run has coins of its own
}
void ItemManager::dropChest(vec2 position) {
  if (dropItems.empty()) return;
  DropItem item = dropItems.front();
  // The entry is used up even if it holds nothing or there is no map.
  dropItems.erase(dropItems.begin());
  Object* map = mapObject();
  if (item.rewardType == RewardType::NONE || !map) return;
  Object& chest = instantiate(chestPrefab, position, 0, map);
  need<DropItemFlyIntoCharater>(chest).giftData = {item.rewardType, item.amount};
  made.push_back(chest);
}

Routine ItemManager::drop(vec2 position) {
  constexpr float kPause = 0.1f;
  for (std::deque<Gifts>* plan : {&dropEvents, &dropGold}) {
    co_await seconds(kPause);
    if (plan->empty()) continue;
    // Moved out before the waits below: another enemy may die meanwhile, and its routine pops from
    // the same queue.
    Gifts gifts = std::move(plan->front());
    plan->pop_front();
    for (const GiftData& gift : gifts) {
      SpawnItemMono(gift, position);
      co_await seconds(kPause);
    }
  }
}
void ItemManager::SpawnItemMono(const GiftData& gift, vec2 position) {
  Object* map = mapObject();
  if (gift.rewardType == RewardType::NONE || gift.amount == 0 || !map) return;
  // Credited before anything is drawn, so a gift without a counter, or whose coin is lost on the
  // way, still counts.
  DataManager::ReceiveGift(false, false, NameCtrl::DropGold, {}, {gift});
  if (gameplayUI && !gameplayUI->counts(gift.rewardType)) return;
  // Pooled items hang on a map and may have gone with it; only living ones can be reused.
  std::erase_if(pool, [](Ref<Object> item) { return !item; });
  Ref<Object> item = pool.empty() ? Ref<Object>(instantiate(dropItemPrefab, map)) : pool.front();
  if (pool.empty())
    made.push_back(item);
  else
    pool.erase(pool.begin());
  constexpr float kPop = 0.15f;
  float aside = playRandom().range(0.5f, 2.0f) * (countJump++ % 2 ? 1 : -1);  // one to the right, one to the left
  item->setPosition(position + vec2(aside, -0.5f));
  item->setActive(true);
  // A reused item may still be shrinking from its last flight, which would disturb the new pop.
  stopTweens(*item);
  item->setScale(0.3f);
  scaleTo(*item, 1, kPop).ease(Ease::OutBack);
  if (auto look = item->getInChildren<Sprite>()) look->picture = gift.Icon();
  if (battle.Player && gameplayUI) run(MoveItem(item, gift));
}

// In an arc towards the counter, wherever the camera is by now. Headings count from straight up, to the left.
Routine ItemManager::MoveItem(Ref<Object> item, GiftData gift) {
  constexpr float kArrived = 0.5f, kSlowest = 8;
  co_await seconds(0.15f);
  if (!item) co_return;  // another battle has begun, and its chance is its own
  float speed = movementSpeed, heading = playRandom().range(90.0f, 200.0f);
  scaleTo(*item, 0.6f, durationMove).ease(Ease::OutBack);
  while (item && gameplayUI) {
    vec2 way = gameplayUI->counterPlace(gift.rewardType) - item->position();
    // Close enough also means nearer than one step's travel; otherwise a fast coin could overshoot
    // and circle the counter.
    if (glm::length(way) < std::max(kArrived, speed * kStepTime)) break;
    // The remainder picks the shorter way round: wanted -170 and heading 170 differ by -340, which
    // becomes a turn of 20, clamped to 9 a step by default.
    float wanted = degrees(std::atan2(-way.x, way.y)), turn = std::remainder(wanted - heading, 360.0f);
    heading += std::clamp(turn, -angleChangingSpeed, angleChangingSpeed);
    // The inverse of the atan2 above: heading 0 is (0, 1), and 90 is (-1, 0).
    need<Body>(*item).setVelocity(vec2(-std::sin(radians(heading)), std::cos(radians(heading))) * speed);
    // By default it falls from 20 to the floor of 8 in three seconds.
    speed = std::max(kSlowest, speed - aSpeed * kStepTime);
    co_await nextStep();
  }
  if (!item) co_return;
  item->setActive(false);
  pool.push_back(item);
  // Just the display catches up here; the gift was credited when it fell.
  if (gameplayUI) gameplayUI->SetTextCollection(gift.rewardType, gift.amount);
}
