/*
 * Opens, lists, redraws and closes screens by name. ShowUI sets the top bar and the tab row, takes
 * the screen from cacheScreen or loads its template, enters it in listScreenActive and shows it;
 * UIBase::Hide takes it off that list through RemoveActiveUI. The two containers differ:
 * cacheScreen keeps hidden screens for the next time, while the list holds the opened ones, which
 * refreshing, Escape and the question about a fight go through. Changed data only marks the
 * screens stale, and onLateFrame draws them anew once. Refs in both become empty when a screen is
 * destroyed, so test them before use.
 */
#include "ui/ui_manager.h"

#include "ads/ads_helper.h"
#include "base/data_changed.h"
#include "data/config_stats.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/state/settings.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointing.h"
#include "engine/ui/rect.h"
#include "sdk/languages.h"
#include "server/mg_time.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/bars.h"
#include "ui/reward_popups.h"
#include "ui/toast.h"

COMPONENT(UIBase, Component, uiName, isCache, onTop, previousPanel, closeBtn)
COMPONENT(UIManager, Singleton<UIManager>, listScreen, rootOb, controllerUI, uiToast, topUI, ageConfirmPopup)

// --- a screen ----------------------------------------------------------------------------------------------------------------------------
void UIBase::SetUp() {
  if (closeBtn) closeBtn->click.listen(*this, [this] { Hide(false); });
}
void UIBase::onStart() {
  try {
    SetUp();
  } catch (...) {
    // ShowUI has returned by the time a new screen is set up, so its own catch doesn't cover this
    // failure.
    if (UIManager* manager = UIManager::IfExists()) manager->GiveUp(*this);
    throw;
  }
}
void UIBase::Show() {
  // Else the end of a delayed hide, up to half a second later, would switch off the screen just
  // shown.
  showingOut.stop();
  object->setActive(true);
}
void UIBase::Hide(bool hasShowOutAnim) {
  // Off the list at once, even if the object stays visible for the 0.5 seconds of DelayShowOut:
  // GetUIActive no longer finds it.
  if (UIManager* manager = UIManager::IfExists()) manager->RemoveActiveUI(uiName);
  if (!isCache)
    destroy(*object);
  else if (hasShowOutAnim && running())
    showingOut = run(DelayShowOut());
  else
    object->setActive(false);
}
void UIBase::Back() {
  if (closeBtn && closeBtn->interactable && closeBtn->object->activeInTree()) return closeBtn->press();
  UIManager& manager = *UIManager::Instance();
  if (uiName != UIName::MAIN && manager.controllerUI && manager.controllerUI->leadsTo(uiName)) manager.ShowUI(UIName::MAIN, 0);
}
Routine UIBase::DelayShowOut() {
  co_await seconds(0.5f);
  object->setActive(false);
}
void UIBase::onDisable() {
  UIManager* manager = UIManager::IfExists();
  bool allEnds = !manager || !manager->object->activeInTree();  // another scene comes, or the player quits
  if (previousPanel && !allEnds) previousPanel->Show();
}

// --- all screens -------------------------------------------------------------------------------------------------------------------------
void UIManager::onCreate() {
  Singleton::onCreate();
  dataChanged.listen(*this, [this] { stale = true; });
  // Entered under their names, so LoadUI finds them and needs no template. Of two with the same
  // name the first stays.
  for (Ref<UIBase> screen : listScreen)
    if (!cacheScreen.emplace(screen->uiName, screen).second) logError("two screens in the scene are named " + nameOf(screen->uiName));
}

// For the robot: "until screen MAIN", "open MAIL" (or "open MAIL 2", in the third layer), "close MAIL".
static UIName screenNamed(const std::string& word) {
  UIName name;
  if (!enumFromName(word, name)) throw std::runtime_error("there is no screen " + word);
  return name;
}
[[maybe_unused]] static const bool screenWords = [] {
  Robot::teachQuestion("screen", [](const Robot::Words& words) {
    UIName name = screenNamed(words.at(1));
    UIManager* manager = UIManager::IfExists();
    UIBase* screen = manager ? manager->GetUIActive(name) : nullptr;
    // Being listed isn't enough: GetUI lists a screen before it is shown.
    return screen && screen->object->activeInTree();
  });
  Robot::teach("open", [](const Robot::Words& words) {
    UIManager::Instance()->ShowUI(screenNamed(words.at(1)), kKeepTopBar, words.size() > 2 ? std::stoi(words[2]) : 0);
  });
  Robot::teach("close", [](const Robot::Words& words) { UIManager::Instance()->HideUI(screenNamed(words.at(1))); });
  return true;
}();

void UIManager::onStart() {
  DataManager::showGifts = [](DataManager::Callback hidden, bool isShowX2, const Gifts& gifts) {
    UIManager* screens = IfExists();
    if (!screens) return;
    if (!screens->inFight()) return screens->ShowUI<UIGiftPopup>(UIName::GIFTPOPUP)->ShowGift(std::move(hidden), isShowX2, gifts);
    // Two gifts become one line such as "5 A, 2 B". hidden is called right after the toast, as
    // there is no popup whose closing it could wait for.
    std::string all;  // what he was promised came late
    for (const GiftData& gift : gifts) all += (all.empty() ? "" : ", ") + std::to_string(gift.amount) + " " + gift.Name();
    screens->ShowToast(MutilLanguage::getStringWithKey("late_reward_x", StateCapText::None, FormatText::F_String, {all}));
    if (hidden) hidden();
  };
  ShowUI(UIName::MAIN, 0, 0);
  UIInGameGift::GrantUnclaimed();
  audio().PlayUIBg();
  audio().PlayGameplayBg(0);
  if (ConfigStats::cfUseOnline) run(checkOnline());
  const Saved<int> asked{"show_mem_age_child", 0};
  if (ConfigStats::cfAskOld == 1 && ageConfirmPopup) {
    if (asked != 0)
      ageConfirmPopup->object->setActive(false);
    else
      ageConfirmPopup->Show();
    // Set when the question is shown, not when it is answered, so quitting without an answer
    // doesn't bring it again.
    asked = 1;
  }
}
static void closePopup(Object* within) {
  for (; within; within = within->parent())
    if (Object* close = within->findChild("Close"); close && close->activeInTree()) return close->get<Button>()->press();
}
void UIManager::onFrame(float) {
  if (input().pressed(Control::back)) Back();
}
bool UIManager::inFight() const {
  return std::ranges::any_of(listScreenActive, [](Ref<UIBase> each) { return each && each->isFight(); });
}
bool UIManager::holdsBack() const {
  return std::any_of(listScreenActive.begin(), listScreenActive.end(), [](Ref<UIBase> each) { return each && each->holdsBack(); });
}
void UIManager::onLateFrame(float) {
  constexpr double kEach = 1;
  bool tabs = controllerUI && controllerUI->object->activeInTree();
  if (tabs && std::abs(realTime() - badgesAt) >= kEach) {
    badgesAt = realTime();
    stale |= badgesChanged();
  }
  // While a screen holds back, stale and drawnAt stay as they are, so the refresh is only put off.
  // With drawnAt at 7 and 9 changes counted, it comes in the first frame in which nothing holds
  // back.
  if ((!stale && settings().changes() == drawnAt) || holdsBack()) return;
  // Cleared before drawing, so data that changes during RefreshUI marks the screens for the next
  // frame.
  stale = false;
  drawnAt = settings().changes();  // what a screen changes while it is drawn anew is for the next frame
  RefreshUI();
}
// It is for whatever would take a tap in the middle of the screen; in a battle nothing may be there.
void UIManager::Back() {
  std::vector<Object*> inTheMiddle = elementsAt(canvasToScreen({0, 0}));
  Object* top = inTheMiddle.empty() ? nullptr : inTheMiddle.front();
  if (top && !top->getInParents<UIManager>()) return closePopup(top);  // of the service layer or an ad, on a canvas of its own
  if (AdsHelper::Instance() && AdsHelper::Instance()->isShowing()) return;
  if (uiToast && uiToast->Back()) return;
  if (UIBase* screen = top ? top->getInParents<UIBase>() : nullptr) return screen->Back();
  // From the latest opened to the first: with three entries i runs 2, 1, 0, and with none the loop
  // ends at once.
  for (size_t i = listScreenActive.size(); i--;)
    if (Ref<UIBase> screen = listScreenActive[i]; screen && screen->object->activeInTree()) return screen->Back();
}
Routine UIManager::checkOnline() {
  co_await seconds(2);
  if (!MGTime::Instance() || !MGTime::Instance()->isConnected())
    ShowUI(UIName::NotConnectInternet, 0, 2);  // above the bars: there is no way past it
}

void UIManager::Open(UIName name, int showTopIndex, int rootIdx) {
  if (IsBuilt(name))
    ShowUI(name, showTopIndex, rootIdx);
  else
    ShowToast("coming_soon");
}
bool UIManager::IsBuilt(UIName name) {
  if (screenAsset(name)) return true;
  UIManager* manager = IfExists();
  if (!manager) return false;
  auto placed = manager->cacheScreen.find(name);
  // The entry alone proves nothing: LoadUI creates an empty one before it looks for a template.
  return placed != manager->cacheScreen.end() && placed->second;
}

UIBase& UIManager::LoadUI(UIName name, int rootIdx) {
  // A screen that was destroyed on hiding leaves an empty Ref and is loaded anew. A known one
  // keeps its layer: rootIdx counts only at loading.
  if (UIBase* known = cacheScreen[name].get()) return *known;
  const char* asset = screenAsset(name);
  if (!asset) throw std::runtime_error("the screen " + nameOf(name) + " can't be loaded");
  Object& original = Template::named("Prefabs/UI/Screen/" + std::string(asset)).original();
  if (!original.get<UIBase>()) throw std::runtime_error(std::string(asset) + " is no screen");
  Ref<Object> root = original.get<UIBase>()->onTop ? rootOb.back() : rootOb.at(rootIdx);
  UIBase& screen = *instantiate(original, root.get()).get<UIBase>();
  // Stored under the name asked for, while the list goes by the screen's own uiName. A template's
  // uiName must therefore match its line in SCREENS, or HideUI and GetUIActive miss it.
  cacheScreen[name] = screen;
  return screen;
}
void UIManager::list(UIBase& screen) {
  // One entry for a name. A screen shown again without being hidden keeps its old place, so it
  // doesn't count as the latest for Back.
  for (Ref<UIBase> each : listScreenActive)
    if (each && each->uiName == screen.uiName) return;
  listScreenActive.push_back(screen);
}

UIBase& UIManager::ShowUI(UIName name, int showTopIndex, int rootIdx) {
  ShowTop(showTopIndex);
  if (controllerUI && controllerUI->leadsTo(name)) {
    // Before LoadUI: if the chosen tab is open already, it is hidden too, and shown again below.
    hideScreens();
    controllerUI->select(name);
  }
  UIBase& screen = LoadUI(name, rootIdx);
  list(screen);
  screen.object->toFront();
  try {
    screen.Show();
  } catch (...) {
    GiveUp(screen);
    throw;
  }
  return screen;
}
// One half set up might have no way out. Home and what stands in the scene stay nevertheless: there is no game without them.
void UIManager::GiveUp(UIBase& screen) {
  UIName name = screen.uiName;
  if (name == UIName::MAIN || std::ranges::count(listScreen, Ref(screen))) return;
  RemoveActiveUI(name);
  destroy(*screen.object);
  // ShowUI had already hidden the other tabs for this one, so home fills the gap. MAIN returns
  // above, which ends the recursion should home fail as well.
  if (controllerUI && controllerUI->leadsTo(name)) ShowUI(UIName::MAIN, 0);
  onGiveUp();
}
bool UIManager::InFront(UIName name) const {
  std::vector<Object*> inTheMiddle = elementsAt(canvasToScreen({0, 0}));
  UIBase* screen = inTheMiddle.empty() ? nullptr : inTheMiddle.front()->getInParents<UIBase>();
  return screen && screen->uiName == name;
}
UIBase& UIManager::GetUI(UIName name, int rootIdx) {
  UIBase& screen = LoadUI(name, rootIdx);
  list(screen);
  return screen;
}
UIBase* UIManager::GetUIActive(UIName name) const {
  for (Ref<UIBase> each : listScreenActive)
    if (each && each->uiName == name) return each.get();
  return nullptr;
}

void UIManager::HideUI(UIName name) {
  if (UIBase* screen = GetUIActive(name)) screen->Hide(false);
}
// A tab is seen alone: some show the world behind them. Popups stay, for what grants something may change the tab, too.
void UIManager::hideScreens() {
  // Over a copy, since Hide erases from the list.
  for (Ref<UIBase> each : std::vector<Ref<UIBase>>(listScreenActive))
    if (each && each->object->parent() == rootOb.front().get()) each->Hide(false);
}
void UIManager::HideAll() {
  // Takes the front anew each time, not from a copy, so a screen that some Hide opens is closed as
  // well.
  while (!listScreenActive.empty()) {
    Ref<UIBase> first = listScreenActive.front();
    if (first) first->Hide(false);
    // A screen whose Hide forgot to leave the list, or that is gone, must not hold up the others.
    if (!listScreenActive.empty() && (!listScreenActive.front() || listScreenActive.front() == first))
      listScreenActive.erase(listScreenActive.begin());
  }
}
void UIManager::RefreshUI() {
  for (Ref<UIBase> each : std::vector<Ref<UIBase>>(listScreenActive)) {
    if (!each || GetUIActive(each->uiName) != each.get()) continue;
    // Kept for the log: each may be empty if the screen was destroyed during its RefreshUI.
    UIName name = each->uiName;
    try {
      each->RefreshUI();
    } catch (...) {  // the others go on
      logException(("RefreshUI of " + nameOf(name)).c_str());
    }
  }
  if (controllerUI) controllerUI->RefreshUI();
}
void UIManager::RemoveActiveUI(UIName name) {
  std::erase_if(listScreenActive, [&](Ref<UIBase> each) { return !each || each->uiName == name; });
}

void UIManager::ShowTop(int showTopIndex) {
  // -2 leaves the bar alone, any other number below 0 hides it, and 0 or more shows that group.
  if (showTopIndex == kKeepTopBar || !topUI) return;
  if (showTopIndex < 0) return topUI->Hide(false);
  topUI->Show();
  topUI->ShowTopGroup(showTopIndex);
}
void UIManager::SetTopUI(bool hasTopUI) {
  if (topUI) topUI->object->setActive(hasTopUI);
}
void UIManager::ShowToast(const std::string& text) {
  // Translated here, with the text itself to fall back on, so Play gets isKey false.
  if (uiToast) uiToast->Play(MutilLanguage::getStringWithKey(text, StateCapText::None, FormatText::None, {}, text), "", 1, false);
}
