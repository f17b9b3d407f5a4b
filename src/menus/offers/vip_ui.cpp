// VIP levels: how near the next one is, what each brings for good, and the reward for reaching it.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/records.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "ui/badges.h"
#include "ui/reward_list.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"

// Levels count from 1 here, while rows of vipLevels count from 0.
static bool waits(int level) { return DataManager::VipReached(level) && !DataManager::VipFirstRewardTaken(level); }
// Both ends belong to the range. An empty range, such as 1 to 0 on the first row, gives 0.
static int firstWaiting(int first, int last) {  // 0: none
  for (int level = first; level <= last; ++level)
    if (waits(level)) return level;
  return 0;
}
static const EnterBadge vipBadge(UIName::VIP, [] { return firstWaiting(1, int(vipLevels().size())) > 0; });

// Shows one row at a time, where row r stands for level r + 1. Table lookups take the row, and
// questions about reached or taken levels take the level; mixing them shifts everything by one.
class UIVip : public UIBase {
 public:
  Ref<Label> txtCurVip, txtNextVip, txtDesNeedPointVip, txtFillPointVip, txtSelVip, textBtnReceive;
  Ref<Image> imgFillPoint;
  Ref<Button> btnRecharge, btnReceiveFirst, btnBack, btnNext;
  Ref<PointerEvents> btnInforFill;  // while it is held, one reads where the points come from
  Ref<Object> notiInfor;
  Ref<CopyList> scrollPf;  // what the level brings for good
  Ref<RewardListUI> listRewardFirst;

  void SetUp() override {
    UIBase::SetUp();
    // May ask for a row outside the table; ShowVip clamps it.
    btnBack->click.listen(*this, [this] { ShowVip(curVip - 1); });
    btnNext->click.listen(*this, [this] { ShowVip(curVip + 1); });
    btnReceiveFirst->click.listen(*this, [this] { onClickReceiveFirstUnlock(); });
    btnInforFill->down.listen(*this, [this](const Touch&) { notiInfor->setActive(true); });
    btnInforFill->up.listen(*this, [this](const Touch&) { notiInfor->setActive(false); });
    btnRecharge->click.listen(*this, [this] {
      Hide();
      openShop(1);
    });
  }
  void Show() override {
    UIBase::Show();
    notiInfor->setActive(false);
    int waiting = firstWaiting(1, last() + 1);
    // Opens at the lowest level with a reward to take. Otherwise the present level serves as the
    // row, which is the level after it: VIP 2 opens row 2, level 3. At the top, ShowVip clamps to
    // the last row.
    ShowVip(waiting ? waiting - 1 : int(DataManager::Vip));
  }
  void RefreshUI() override {
    if (object->activeInTree()) ShowVip(curVip);
  }

 private:
  static int last() { return int(vipLevels().size()) - 1; }
  void ShowVip(int row);
  void onClickReceiveFirstUnlock();
  int curVip = 0;  // the row that is looked at: of the level after it
};
COMPONENT(UIVip, UIBase, txtCurVip, txtNextVip, txtDesNeedPointVip, txtFillPointVip, txtSelVip, textBtnReceive, imgFillPoint, btnRecharge,
          btnReceiveFirst, btnBack, btnNext, btnInforFill, notiInfor, scrollPf, listRewardFirst)

void UIVip::ShowVip(int row) {
  // Needs a table with at least one level, since last() would be -1 otherwise.
  curVip = std::clamp(row, 0, last());
  const DataVip& data = vipLevels()[size_t(curVip)];
  // The level used as a row gives the points for the next one: at level 3, row 3 holds the needs
  // of level 4. At the top the last row is used again.
  int level = DataManager::Vip, points = std::max(0, int(DataManager::PointVip)),
      next = vipLevels()[size_t(std::clamp(level, 0, last()))].requirePoint;
  bool best = level > last();
  txtCurVip->text = "VIP " + std::to_string(level);
  txtNextVip->text = best ? "MAX" : "VIP " + std::to_string(level + 1);
  // With 320 of 500 points, 180 are missing; points beyond the goal count as 0 missing.
  UIExtention::SetText(txtDesNeedPointVip.get(), "key_need_point_vip", {std::to_string(std::clamp(next - points, 0, next))});
  txtDesNeedPointVip->object->setActive(!best);
  txtFillPointVip->text = std::to_string(points) + "/" + std::to_string(next);
  // An earlier fill may still be moving when one pages quickly, and two would pull at the same
  // image.
  stopTweens(*imgFillPoint);
  fillTo(*imgFillPoint, std::clamp(float(points) / float(next), 0.0f, 1.0f), 0.5f).delay(0.1f);

  UIExtention::SetText(txtSelVip.get(), "key_vip_perks", {std::to_string(curVip + 1)});
  // A share of 0.15 is shown as 15. It is rounded because a product just below a whole number
  // would lose one if cut off.
  std::vector<std::pair<const char*, int>> perks{{"key_des_vip_buff_dame", int(std::lround(data.buffDame * 100))},
                                                 {"key_des_vip_bonus_turn_boss", data.bonusTurnBoss},
                                                 {"key_des_vip_weekx2daily", data.weekX2Daily}};
  // What the level does not bring gets no line.
  std::erase_if(perks, [](auto& perk) { return perk.second == 0; });
  scrollPf->show(int(perks.size()), [&](Object& line, int i) {
    UIExtention::SetText(line.child("Text")->get<Label>(), perks[size_t(i)].first, {std::to_string(perks[size_t(i)].second)});
  });
  listRewardFirst->Initialized(data.rewardFirstUnlock, false);
  btnBack->object->setActive(curVip > 0);
  btnNext->object->setActive(curVip < last());
  // Row 2 shows level 3, so this arrow answers for levels 1 and 2 and the other one for level 4
  // and up. The level on screen has its own button.
  btnBack->object->child("Badge")->setActive(firstWaiting(1, curVip));
  btnNext->object->child("Badge")->setActive(firstWaiting(curVip + 2, last() + 1));
  bool taken = DataManager::VipFirstRewardTaken(curVip + 1);
  btnReceiveFirst->object->setActive(!data.rewardFirstUnlock.empty());
  // The button stays visible but dead, both before the level is reached and after its reward was
  // taken.
  btnReceiveFirst->interactable = waits(curVip + 1);
  UIExtention::SetText(textBtnReceive.get(), taken ? "Claimed" : "Claim");
}
void UIVip::onClickReceiveFirstUnlock() {
  int level = curVip + 1;
  if (!waits(level)) return;
  const DataVip& data = vipLevels()[size_t(curVip)];
  // The perk counts weeks, so 2 turns into twice kWeek.
  DataManager::SetActiveBonusMonthlyGift(data.weekX2Daily * kWeek);
  // Set before the gift is given, so whatever asks during ReceiveGift already finds this level
  // done.
  DataManager::VipFirstRewardTaken(level) = true;
  DataManager::ReceiveGift(true, false, NameCtrl::Vip, {}, data.rewardFirstUnlock);
  // Moves on to the lowest level that still waits, or stays on this row if none does.
  if (int next = firstWaiting(1, last() + 1)) curVip = next - 1;
}
