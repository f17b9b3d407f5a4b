/*
 * Shows gifts one by one out of a chest, then all in a list. OpenGift sets tanks aside and starts
 * the lid; OnOpenEvent shows a gift, and OnNextGift, called by a tap or a timer, goes on until
 * ShowAllGift, after which a tap closes. Hide then passes on the tanks and the caller's
 * OnComplete. The timers Opening, Reveal and Next keep the steps in order.
 */
#include "ui/chest_open_ui.h"

#include "data/data_manager.h"
#include "data/tanks.h"
#include "engine/core/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "sound/audio_manager.h"
#include "ui/reward_list.h"

RECORD(ChestLook, chest, wood, metal)
COMPONENT(ChestOpenUI, UIBase, chestLid, chestSkeleton, chestAnim, rays, chestGift, nameItemText, itemAmount, rewardListUI, continueBtn,
          wood, metal, looks)

void ChestOpenUI::SetUp() {
  UIBase::SetUp();
  continueBtn->click.listen(*this, [this] { OnNextGift(); });
}
// Taps do nothing meanwhile.
void ChestOpenUI::block(float seconds) {
  cancel("Opening");
  // The task itself does nothing; OnNextGift only asks whether it is still pending.
  later("Opening", seconds, [] {});
}
void ChestOpenUI::dress(RewardType chest) {
  auto look = std::find_if(looks.begin(), looks.end(), [chest](const ChestLook& each) { return each.chest == chest; });
  // A chest with no look of its own takes the first, so looks must not be empty.
  if (look == looks.end()) look = looks.begin();
  for (Ref<Image> part : wood) part->color = look->wood;
  for (Ref<Image> part : metal) part->color = look->metal;
}
void ChestOpenUI::OpenGift(const Gifts& gifts, RewardType chest) {
  constexpr float kOpens = 0.85f;
  dress(chest);
  allReward = gifts;
  // Gold, tank, gem becomes gold and gem here and the tank in tanks; the stable form keeps the
  // order of the rest.
  auto first = std::stable_partition(allReward.begin(), allReward.end(), [](auto& gift) { return !PlayerTank::GetTank(gift.rewardType); });
  tanks.assign(first, allReward.end());
  allReward.erase(first, allReward.end());
  // With tanks alone there is nothing for the chest to show, and Hide passes them on at once.
  if (allReward.empty()) return Hide();
  idx = 0;
  isComplete = false;
  for (const char* pending : {"Reveal", "Next"}) cancel(pending);
  chestAnim->setActive(false);
  rewardListUI->object->setActive(false);
  rays->setActive(false);
  chestSkeleton->setActive(true);
  audio().PlaySFX(audio().upgradeTank);

  stopTweens(*chestSkeleton);
  stopTweens(*chestLid);
  chestLid->at = {0, 92};
  chestLid->object->setLocalAngle(0);
  shakeScale(*chestSkeleton, 0.12f, kOpens, 14);
  slideYTo(*chestLid, 190, 0.3f).delay(kOpens - 0.1f).ease(Ease::OutBack);
  turnTo(*chestLid->object, 16, 0.3f).delay(kOpens - 0.1f);
  // Longer than kOpens, so a tap can't go on before the first gift is out at 0.85 seconds.
  block(1);
  later("Reveal", kOpens, [this] { OnOpenEvent(); });
}
void ChestOpenUI::OnOpenEvent() {
  constexpr float kGoesOn = 3;
  const GiftData& gift = allReward[idx];
  rays->setActive(true);
  nameItemText->text = gift.Name();
  itemAmount->text = std::to_string(gift.amount);
  chestGift->picture = gift.Icon();
  chestAnim->setActive(false);  // it appears anew
  chestAnim->setActive(true);
  audio().PlayPickItemFx();
  cancel("Next");
  later("Next", kGoesOn, [this] { OnNextGift(); });
}
void ChestOpenUI::OnNextGift() {
  if (pending("Opening")) return;
  cancel("Next");
  if (isComplete) return Hide();
  if (++idx >= allReward.size()) return ShowAllGift();
  shakeScale(*chestSkeleton, 0.1f, 0.3f);
  // Covers the 0.15 seconds until the next gift, so a quick second tap can't skip it unseen.
  block(0.4f);
  later("Reveal", 0.15f, [this] { OnOpenEvent(); });
}
void ChestOpenUI::ShowAllGift() {
  constexpr float kEach = 0.25f;
  chestAnim->setActive(false);
  chestSkeleton->setActive(false);
  rewardListUI->object->setActive(true);
  rewardListUI->Initialized(allReward, true);
  isComplete = true;
  block(kEach * float(allReward.size()));
}
void ChestOpenUI::Hide(bool hasShowOutAnim) {
  auto after = std::exchange(OnComplete, nullptr);
  UIBase::Hide(hasShowOutAnim);
  // showGifts gets the callback too, so it isn't called here; tanks is left empty for the next
  // opening.
  if (!tanks.empty()) return DataManager::showGifts(std::move(after), false, std::exchange(tanks, {}));
  if (after) after();
}
