// Plans at the start of a campaign level which enemies leave gold, a chest or the currency of a timed event behind, and lets it fall when
// they die. It counts at once; then it flies to its counter on the display.
#pragma once
#include <deque>

#include "base/singleton.h"
#include "data/rewards.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"

class GameplayUI;

class ItemManager : public Singleton<ItemManager> {
 public:
  Template dropItemPrefab;               // a sprite with a body
  Template chestPrefab;                  // with a DropItemFlyIntoCharater
  float movementSpeed = 20, aSpeed = 4;  // of the flight: at its start, and what it loses each second
  float angleChangingSpeed = 9;          // degrees a step
  float durationMove = 0.4f;

  void onCreate() override;
  void SetListDropItem(int enemies);
  void SpawnDropItem(vec2 position);

 private:
  void clearItemMono();
  void planEvents(int enemies);
  void getOtherDrop(int enemies);
  void dropChest(vec2 position);
  Routine drop(vec2 position);
  void SpawnItemMono(const GiftData& gift, vec2 position);
  Routine MoveItem(Ref<Object> item, GiftData gift);

  // For each enemy, in the order in which they fall.
  std::deque<Gifts> dropGold, dropEvents;
  std::vector<DropItem> dropItems;
  std::vector<Ref<Object>> made, pool;
  Ref<GameplayUI> gameplayUI;  // where the coins fly, also the last ones, when the run is over and it is hidden
  int countJump = 0;
};
