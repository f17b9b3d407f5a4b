/*
 * Shows and hides stacked screens and popups, each step a coroutine run by the manager and not by
 * the object that comes or goes. Show() puts the object on top of its stack and starts come(),
 * which activates it, plays its clip and calls back; Hide() and Finish() start go(), which ends by
 * hiding or destroying it. Both raise turn and compare it after a wait, so the latest call wins.
 * Screens replace one another, while popups take control from the screen below and give it back
 * when the last has gone.
 */
#include "ui/older_stack.h"

#include "engine/core/time.h"
#include "engine/skeleton/clip_player.h"

COMPONENT(StackedUI, Component, showClip, hideClip, isCache)
COMPONENT(BaseScreen, StackedUI)
COMPONENT(BasePopup, StackedUI)
COMPONENT(ScreenManager, T_SingletonDDOL<ScreenManager>)
COMPONENT(PopupManager, T_Singleton<PopupManager>, transparent)

float StackedUI::length(const std::string& clip) const {
  ClipPlayer* player = get<ClipPlayer>();
  return player && !clip.empty() && object->activeInTree() && !frozen() ? player->length(clip) : 0;
}
float StackedUI::play(const std::string& clip) {
  float seconds = length(clip);
  if (seconds > 0) get<ClipPlayer>()->play(clip);
  return seconds;
}
void StackedUI::leave() {
  isCache ? object->setActive(false) : destroy(*object);
  if (Callback call = std::exchange(hideCompleted, {})) call();
}
template <class T>
static bool takeOut(std::vector<Ref<T>>& stack, T& one) {  // with those that are gone; whether there were any
  return std::erase_if(stack, [&](const Ref<T>& each) { return !each || each == &one; }) > 0;
}

// --- screens -----------------------------------------------------------------------------------------------------------------------------
ScreenManager& ScreenManager::Instance() {
  if (!IfExists()) instantiate(Template::named("Prefabs/ScreenManager"));
  return *IfExists();
}
BaseScreen* ScreenManager::currentScreen() {
  std::erase_if(screenStacks, [](const Ref<BaseScreen>& each) { return !each; });
  return screenStacks.empty() ? nullptr : screenStacks.back().get();
}

void BaseScreen::onStart() {
  // Any earlier Show() or Hide() has raised turn, so a screen opened by code isn't shown twice.
  if (turn == 0) Show();
}
void BaseScreen::Show(bool animate, Callback shown, Callback hidden) {
  ScreenManager& manager = ScreenManager::Instance();
  BaseScreen* before = manager.currentScreen();
  // A repeated call is dropped along with its callbacks; a screen on top that was hidden passes,
  // as showed is false then.
  if (before == this && showed) return;
  showCompleted = std::move(shown);
  hideCompleted = std::move(hidden);
  animated = animate || comesBackAnimated;
  if (before && before->showed) before->Hide();
  takeOut(manager.screenStacks, *this);
  manager.screenStacks.push_back(this);
  manager.run(come());
}
Routine BaseScreen::come() {
  int mine = ++turn;
  showed = true;
  object->setActive(true);
  object->toFront();
  if (float length = animated ? play(showClip) : 0; length > 0) co_await seconds(length);
  if (mine != turn) co_return;
  onEnableControl();
  // Emptied before the call, so that a callback which shows this screen again can set a new one.
  if (Callback call = std::exchange(showCompleted, {})) call();
}
void BaseScreen::Hide(Callback hidden) {
  if (hidden) hideCompleted = std::move(hidden);
  ScreenManager::Instance().run(go(false));
}
void BaseScreen::Finish(Callback hidden) {
  if (hidden) hideCompleted = std::move(hidden);
  ScreenManager::Instance().run(go(true));
}
Routine BaseScreen::go(bool finish) {
  int mine = ++turn;
  if (std::exchange(showed, false)) onDisableControl();
  float length = animated ? play(hideClip) : 0;
  // A screen that left with a clip returns with one, even when the screen above it finishes and
  // calls Show() without arguments.
  comesBackAnimated = length > 0;
  if (length > 0) co_await seconds(length);
  if (mine != turn) co_return;
  if (finish) {
    ScreenManager& manager = ScreenManager::Instance();
    // It must leave the stack first, or currentScreen() would return this screen itself; leave()
    // comes last, as it may destroy it.
    takeOut(manager.screenStacks, *this);
    if (BaseScreen* below = manager.currentScreen()) below->Show();
    leave();
  } else {
    object->setActive(false);
    if (Callback call = std::exchange(hideCompleted, {})) call();
  }
}

// --- popups ------------------------------------------------------------------------------------------------------------------------------
// The screen behind popups has no say.
static void controlScreen(bool on) {
  ScreenManager* manager = ScreenManager::IfExists();
  if (BaseScreen* screen = manager ? manager->currentScreen() : nullptr) on ? screen->onEnableControl() : screen->onDisableControl();
}

PopupManager& PopupManager::Instance() {
  if (!IfExists()) instantiate(Template::named("Popup/PopupManager"));
  return *IfExists();
}
void PopupManager::onCreate() {
  T_Singleton::onCreate();
  object->keep = !object->parent();
}
void PopupManager::take(BasePopup& popup) {
  if (!takeOut(popupStacks, popup)) return;
  dim();
  if (popupStacks.empty()) controlScreen(true);
}
void PopupManager::dim() {
  if (!transparent) return;
  transparent->setActive(!popupStacks.empty());
  if (popupStacks.empty()) return;
  int top = popupStacks.back()->object->sibling();
  // Taking the dimmer out moves what lay above it down by one: with the dimmer at 2 and the popup
  // at 5 it goes to 4, right below the popup. A dimmer that lies above takes the popup's own place
  // and pushes it up.
  transparent->setSibling(transparent->sibling() < top ? top - 1 : top);
}
bool PopupManager::SequenceHidePopup(BasePopup::Callback hidden) {
  if (!popupStacks.empty()) popupStacks.back()->Hide(std::move(hidden));
  return !popupStacks.empty();
}

void BasePopup::Show(Callback shown, Callback hidden, bool overlay) {
  PopupManager& manager = PopupManager::Instance();
  takeOut(manager.popupStacks, *this);
  // A copy, because hiding the others takes them out of the manager's stack.
  std::vector<Ref<BasePopup>> others = manager.popupStacks;
  if (others.empty()) controlScreen(false);
  // Pushed before the others hide, or the last of them would leave the stack empty and give
  // control back to the screen.
  manager.popupStacks.push_back(this);
  float wait = 0;
  if (!std::exchange(showed, true)) {
    showCompleted = std::move(shown);
    hideCompleted = std::move(hidden);
    // The newcomer waits for the sum of the others' hide clips: 0.2 and 0.3 seconds make 0.5.
    if (!overlay)
      for (Ref<BasePopup> other : others) wait += other->length(other->hideClip), other->Hide();
  }
  manager.run(come(wait));
}
Routine BasePopup::come(float wait) {
  int mine = ++turn;
  if (wait > 0) co_await seconds(wait);
  if (mine != turn) co_return;
  object->setActive(true);
  object->toFront();
  PopupManager::Instance().dim();
  if (float length = play(showClip); length > 0) co_await seconds(length);
  if (mine != turn) co_return;
  OnShowFinish();
  if (Callback call = std::exchange(showCompleted, {})) call();
}
void BasePopup::Hide(Callback hidden) {
  if (hidden) hideCompleted = std::move(hidden);
  if (std::exchange(showed, false)) PopupManager::Instance().run(go());
}
Routine BasePopup::go() {
  int mine = ++turn;
  // Off the stack before the clip plays, so the dimmer and the screen's control change at its
  // start.
  PopupManager::Instance().take(*this);
  if (float length = play(hideClip); length > 0) co_await seconds(length);
  if (mine == turn) leave();
}
void BasePopup::onDestroy() {
  if (PopupManager* manager = PopupManager::IfExists()) manager->take(*this);
}
