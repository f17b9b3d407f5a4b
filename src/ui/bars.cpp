/*
 * Drives the bar of resources and the bar of tabs. TopUI listens to DataManager's events and lets
 * countUp move a counter from the old amount to the new one, while energy is polled in onStep.
 * UIController keeps the chosen tab in current, -1 for none: a click asks UIManager for the
 * screen, select moves the mark, and showTabs and RefreshUI settle which tabs and badges are seen.
 */
#include "ui/bars.h"

#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "sdk/fir_helper.h"
#include "ui/badges.h"
#include "ui/just_opened.h"
#include "ui/store.h"
#include "ui/ui_manager.h"

RECORD(TopUIGroup, groupItem)
COMPONENT(TopUI, UIBase, coin, gem, evoCard, evoTankCard, guildTech, energy, uiGroup)
RECORD(DataUIController, uiName, logFirebase, topIdx, fromLevel, feature, btn, image, objChoose, noti)
COMPONENT(UIController, UIBase, startPoint, endPoint, scaleUp, data)

// --- resources ---------------------------------------------------------------------------------------------------------------------------
static constexpr int64_t kMillion = 1'000'000;
std::string TopUI::ConvertMoneyToString(int64_t money) {
  // Whole millions, cut and not rounded: 999999 stays as it is and 1999999 becomes 1M.
  return money < kMillion ? std::to_string(money) : std::to_string(money / kMillion) + "M";
}

void TopUI::SetUp() {
  UIBase::SetUp();
  for (Ref<Counter> counter : {coin, gem, evoCard, evoTankCard, guildTech, energy}) counter->text = ConvertMoneyToString;
  // This replaces the text set in the loop before: 2345678 shows as 2M with 2345678 above it, and
  // below a million the upper label is emptied.
  for (Ref<Counter> counter : {coin, gem})  // millions hide what a purchase takes: then the whole sum stands above them
    counter->text = [&exact = *counter->object->child("Exact")->get<Label>()](int64_t amount) {
      exact.text = amount < kMillion ? "" : std::to_string(amount);
      return ConvertMoneyToString(amount);
    };
  energy->text = [](int64_t amount) { return std::to_string(amount) + "/100"; };
  DataManager::OnAddCoin.listen(*this, [this](int from, int to, float delay, bool show) { countUp(*coin, from, to, delay, show); });
  DataManager::OnAddGem.listen(*this, [this](int from, int to, float delay, bool show) { countUp(*gem, from, to, delay, show); });
  DataManager::OnAddEnergy.listen(*this, [this] { shakeScale(*energy->object->child("Icon"), 0.25f, 0.4f).realTime(); });
  DataManager::OnAddEvoCard.listen(*this, [this](int from, int to) { countUp(*evoCard, from, to, 0, true); });
  coin->plus->click.listen(*this, [this] { openShop(1); });
  gem->plus->click.listen(*this, [this] { openShop(1); });
  evoCard->plus->click.listen(*this, [this] { openShop(2); });
  evoTankCard->plus->click.listen(*this, [this] { openShop(2); });
  energy->plus->click.listen(*this, [] { UIManager::Instance()->Open(UIName::GetMoreEnergy, 0); });
  ShowTopGroup(0);
}
void TopUI::onStep(float) {
  if (!energy->object->activeInTree()) return;
  DataManager::UpdateEnergy();
  // Energy is cut to a whole number, and the counter is set only when that number changes, not at
  // each step.
  if (energy->amount != int(DataManager::EnergyInGame)) energy->set(int(DataManager::EnergyInGame), true);
}

static bool shopIsOpen() {
  UIController* tabs = UIManager::Instance()->controllerUI.get();
  return !tabs || tabs->isOpen(UIName::SHOP);
}
void TopUI::ShowTopGroup(int index) {
  // All groups go off before one goes on, because an item may stand in more than one group and
  // would be switched off again.
  for (const TopUIGroup& group : uiGroup)
    for (Ref<Object> item : group.groupItem) item->setActive(false);
  for (Ref<Object> item : uiGroup.at(index).groupItem) item->setActive(true);
  // Comes after the group's own items, so that the setting has the last word on energy.
  if (index == 0) energy->object->setActive(ConfigStats::cfUseEnergy);
  if (!shopIsOpen()) OffPlusGoldGem(false);
  UpdateAllText();
}
void TopUI::UpdateAllText() {
  UpdateAllText2(DataManager::GetGold(), DataManager::GetGem());
  evoCard->set(GameRes::getRes(RewardType::EVOLUTION_CARD_TANK), true);
  guildTech->set(GameRes::getRes(RewardType::GUILD_TECH), true);
}
void TopUI::UpdateAllText2(int gold, int gems) {
  coin->set(gold, true);
  gem->set(gems, true);
}
// A gain from 100 to 150 shows 100 at once and counts to 150 after the delay; if one from 150 to
// 180 comes in between, the first count is dropped and 150 is shown until the second begins.
void TopUI::countUp(Counter& counter, int from, int to, float delay, bool showAnim) {
  counter.set(from, true);
  counter.cancel("CountUp");  // one that still waits ends at an amount that is no longer true
  Ref<Counter> counted = counter;
  counter.later("CountUp", delay, [=] {
    counted->set(std::max(0, to));
    if (showAnim && from < to) shakeScale(*counted->object->child("Icon"), 0.25f, 0.4f).realTime();
  });
}
void TopUI::ShowTankCards(int tank) {
  evoTankCard->set(PlayerTank::GetEvoCard(tank), true);
  evoTankCard->object->child("Icon")->get<Image>()->picture = ItemData::GetIcon(PlayerTank::GetEvoCardType(tank));
}
void TopUI::OffPlusGoldGem(bool isActive) {
  // True shows the buttons, but only once the shop is open; false hides them.
  isActive = isActive && shopIsOpen();
  coin->plus->object->setActive(isActive);
  gem->plus->object->setActive(isActive);
}
void TopUI::showPlusButtons(bool shown) {
  if (TopUI* bar = UIManager::Instance()->topUI.get()) bar->OffPlusGoldGem(shown);
}

bool TopUI::HasTopUI() {
  for (UIName name : {UIName::FEATUREUNLOCK, UIName::CHEST_OPEN_UI})
    if (UIBase* screen = UIManager::Instance()->GetUIActive(name); screen && screen->object->activeInTree()) return true;
  return false;
}
void TopUI::openShop(int tab) {
  // The :: calls the free function; without it this method would call itself.
  if (!HasTopUI()) ::openShop(tab);
}

// --- tabs --------------------------------------------------------------------------------------------------------------------------------
void UIController::SetUp() {
  UIBase::SetUp();
  showTabs();
  for (size_t i = 0; i < data.size(); ++i) data[i].btn->click.listen(*this, [this, i] { OnClickTab(data[i]); });
}
void UIController::Show() {
  UIBase::Show();
  // Icons go back to rest only when no tab is chosen, as after Hide; otherwise the chosen one
  // would drop each time.
  if (current >= 0) return;
  for (DataUIController& tab : data) {
    tab.objChoose->setActive(false);
    tab.image->object->setScale(1);
    tab.image->at.y = startPoint;
  }
}
void UIController::Hide(bool) {
  current = -1;
  object->setActive(false);
}

bool UIController::leadsTo(UIName name) const {
  return std::any_of(data.begin(), data.end(), [&](const DataUIController& tab) { return tab.uiName == name; });
}
void UIController::select(UIName name) {
  auto tab = std::find_if(data.begin(), data.end(), [&](const DataUIController& d) { return d.uiName == name; });
  if (tab == data.end()) return;
  // Show comes first: with no tab chosen it lays all icons down, and Animation then lifts one.
  // RefreshUI comes last, as it does nothing until current is set.
  Show();
  Animation(*tab);
  RefreshUI();
}
void UIController::Animation(DataUIController& tab) {
  if (current >= 0) {
    DataUIController& left = data[current];
    left.objChoose->setActive(false);
    scaleTo(*left.image->object, 1, 0.1f).realTime();
    slideYTo(*left.image, startPoint, 0.1f).realTime();
  }
  // Derived from the address, so tab must be an element of data itself, not a copy.
  current = int(&tab - data.data());
  if (Object* mark = tab.btn->object->findChild("New")) destroy(*mark);
  tab.objChoose->setActive(true);
  scaleTo(*tab.image->object, scaleUp, 0.1f).realTime();
  slideYTo(*tab.image, endPoint, 0.1f).realTime();
}
void UIController::OnClickTab(DataUIController& tab) {
  if (!tab.logFirebase.empty()) FIRhelper::logEvent(tab.logFirebase);
  UIManager::Instance()->ShowUI(tab.uiName, tab.topIdx, 0);
}

static bool isOpen(const DataUIController& tab) {
  return GameRes::GetLevel(Level_type::Normal) >= tab.from() && UIManager::IsBuilt(tab.uiName);
}
bool UIController::isOpen(UIName name) const {
  return std::any_of(data.begin(), data.end(), [&](const DataUIController& tab) { return tab.uiName == name && ::isOpen(tab); });
}
// The first gold is for the garage: a hand points there.
static bool garageLessonWaits() {
  constexpr int kEnough = 100;
  return DataManager::TutorialUpgrade == 1 && DataManager::GetGold() >= kEnough;
}
// While there is nowhere else to go, the bar isn't there; a tab that opens pops in.
void UIController::showTabs() {
  const Saved<int>& known = shownLevels::tabs;
  int level = GameRes::GetLevel(Level_type::Normal), open = 0, fresh = 0;
  for (DataUIController& tab : data) {
    bool here = current >= 0 && &tab == &data[current], shown = ::isOpen(tab) || here;  // one that he was led to needs a way back
    tab.btn->object->setActive(shown);
    open += shown;
    // With known at 3 and the level at 5, a tab from level 4 pops in; then known becomes 5 and the
    // next call leaves it still. fresh numbers the newcomers for popIn.
    if (::isOpen(tab) && !here && tab.from() > known) popIn(*tab.btn->object, fresh++);
    if (Object* hand = tab.btn->object->findChild("Lesson")) hand->setActive(garageLessonWaits() && !here);
  }
  // Becomes 1 when at least two tabs are shown, else 0; the bar's object stays active though
  // unseen.
  get<Group>()->alpha = open > 1;
  get<Group>()->tappable = open > 1;
  // Raised after the loop, because the tabs are compared with the old level, and never lowered
  // here.
  if (known < level) known = level;
}
void UIController::RefreshUI() {
  if (current < 0) return;
  showTabs();
  // The tab he is on gets no badge, even if something waits there.
  for (DataUIController& tab : data) tab.noti->setActive(&tab != &data[current] && hasBadge(tab.uiName));
}
