// Loads, shows, stacks and hides all screens by name. Features reach each other's screens only through it.
#pragma once
#include <map>

#include "base/singleton.h"
#include "engine/core/event.h"
#include "ui/ui_base.h"

class TopUI;
class UIController;
class UIToast;

// The top bar's state for ShowUI: a group of items from 0 on, or one of these.
constexpr int kKeepTopBar = -2, kHideTopBar = -1;

class UIManager : public Singleton<UIManager> {
 public:
  std::vector<Ref<UIBase>> listScreen;  // those that stand in the scene
  std::vector<Ref<Object>>
      rootOb;  // parents of loaded screens: 0 for most, 1 and 2 for popups above them, the last for what is always on top
  Ref<UIController> controllerUI;
  Ref<UIToast> uiToast;
  Ref<TopUI> topUI;
  Ref<UIBase> ageConfirmPopup;

  // In this order: top bar, tab row (a tab hides all other screens), load, list, to the front, Show.
  UIBase& ShowUI(UIName name, int showTopIndex = kKeepTopBar, int rootIdx = 0);
  template <class T>
  T* ShowUI(UIName name, int showTopIndex = kKeepTopBar, int rootIdx = 0) {
    return dynamic_cast<T*>(&ShowUI(name, showTopIndex, rootIdx));
  }
  // Loads and lists it without showing it: to fill it before.
  UIBase& GetUI(UIName name, int rootIdx = 0);
  template <class T>
  T* GetUI(UIName name, int rootIdx = 0) {
    return dynamic_cast<T*>(&GetUI(name, rootIdx));
  }
  UIBase* GetUIActive(UIName name) const;  // never loads
  template <class T>
  T* GetUIActive(UIName name) const {
    return dynamic_cast<T*>(GetUIActive(name));
  }
  bool inFight() const;             // one goes on: nothing may cover it
  bool InFront(UIName name) const;  // it would take a tap in the middle of the screen
  void HideUI(UIName name);
  void HideAll();
  void Back();                  // Escape, or the phone's own button
  void RefreshUI();             // by itself, at the end of each frame in which something changed
  void GiveUp(UIBase& screen);  // its template lacks something that it can't do without
  inline static Event<> onGiveUp;
  void RemoveActiveUI(UIName name);
  void ShowTop(int showTopIndex);
  void SetTopUI(bool hasTopUI);
  void ShowToast(const std::string& text);  // a text or its key

  // For buttons: shows it, or tells that it isn't there yet.
  void Open(UIName name, int showTopIndex = kKeepTopBar, int rootIdx = 0);
  static bool IsBuilt(UIName name);  // false: a button to it shows a padlock

  void onCreate() override;
  void onStart() override;
  void onFrame(float) override;
  void onLateFrame(float) override;

 private:
  UIBase& LoadUI(UIName name, int rootIdx);
  void list(UIBase& screen);
  void hideScreens();
  Routine checkOnline();

  bool holdsBack() const;

  std::vector<Ref<UIBase>> listScreenActive;  // in the order in which they were opened
  std::map<UIName, Ref<UIBase>> cacheScreen;
  double badgesAt = 0;   // when they were looked at
  bool stale = true;     // something that isn't a setting changed
  uint64_t drawnAt = 0;  // how often settings had changed when the screens were drawn anew
};
