// The service layer's own screens and popups: an older way beside UIManager. There is a stack of each, on a canvas that stays when the
// scene changes. Each one is a template that bears its class's name, and is inactive until it is shown:
//   PopupManager::Instance().get<HouseAd>().Show();  // assets/Popup/HouseAd.json
#pragma once
#include "base/lasting_singletons.h"
#include "base/singleton.h"
#include "engine/core/need.h"
#include "engine/core/routine.h"

// What both have in common. They come and go with clips of the ClipPlayer beside them, if it has any.
class StackedUI : public Component {
 public:
  using Callback = std::function<void()>;

  std::string showClip, hideClip;
  bool isCache = false;  // it stays, hidden, when it is done with; else it is destroyed

  bool isShowed() const { return showed; }

 protected:
  float length(const std::string& clip) const;  // 0 without one, and in a frozen game, where it would never end
  float play(const std::string& clip);          // gives its length
  void leave();

  bool showed = false;
  int turn = 0;  // of showing and hiding: the next one ends what the last one still waits for
  Callback showCompleted, hideCompleted;
};
template <class T>
T& stackedOn(Object& canvas, const char* folder) {  // the one that is there, or a new one
  for (Object* child : canvas.children())
    if (T* found = child->get<T>()) return *found;
  return need<T>(instantiate(Template::named(folder + componentType(typeid(T)).name), &canvas));
}

// --- screens: one at a time, and below it those that it came from
class BaseScreen : public StackedUI {
 public:
  void Show(bool animate = false, Callback shown = {}, Callback hidden = {});
  void Hide(Callback hidden = {});    // stays on the stack
  void Finish(Callback hidden = {});  // leaves it, and the one below is shown again

  virtual void onEnableControl() {}  // also when the last popup over it has gone
  virtual void onDisableControl() {}

  void onStart() override;  // one that stands in a scene shows itself

 private:
  Routine come();
  Routine go(bool finish);
  bool animated = false, comesBackAnimated = false;
};
class ScreenManager : public T_SingletonDDOL<ScreenManager> {
 public:
  static ScreenManager& Instance();  // with its canvas, from Prefabs/ScreenManager, when there is none
  static ScreenManager* IfExists() { return T_SingletonDDOL<ScreenManager>::Instance(); }
  BaseScreen* currentScreen();
  template <class T>
  T& get() {
    return stackedOn<T>(*object, "Prefabs/");
  }

 private:
  friend class BaseScreen;
  std::vector<Ref<BaseScreen>> screenStacks;  // the last one is shown
};

// --- popups: a new one sends those before it away, or lies over them
class BasePopup : public StackedUI {
 public:
  void Show(Callback shown = {}, Callback hidden = {}, bool overlay = false);
  void Hide(Callback hidden = {});
  virtual void OnCloseClick() { Hide(); }

  void onDestroy() override;

 protected:
  virtual void OnShowFinish() {}

 private:
  Routine come(float wait);
  Routine go();
};
class PopupManager : public T_Singleton<PopupManager> {
 public:
  Ref<Object> transparent;  // dims all that lies behind the topmost popup

  static PopupManager& Instance();  // with its canvas, from Popup/PopupManager, when there is none
  static PopupManager* IfExists() { return T_Singleton<PopupManager>::Instance(); }
  template <class T>
  T& get() {
    return stackedOn<T>(*object, "Popup/");
  }
  bool SequenceHidePopup(BasePopup::Callback hidden = {});  // hides the topmost one; whether there are others

  void onCreate() override;

 private:
  friend class BasePopup;
  void take(BasePopup& popup);
  void dim();
  std::vector<Ref<BasePopup>> popupStacks;  // the last one lies on top
};
