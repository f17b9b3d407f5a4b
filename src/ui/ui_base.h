// The base of every screen and popup.
#pragma once
#include "engine/core/routine.h"
#include "ui/ui_name.h"

class Button;

class UIBase : public Component {
 public:
  UIName uiName = UIName::None;
  bool isCache = true;        // hiding keeps it; else it is destroyed
  bool onTop = false;         // above all others, whichever layer its caller names
  Ref<UIBase> previousPanel;  // shown again when this one goes
  Ref<Button> closeBtn;

  // On the first frame that the screen is active: after Show and after whatever its caller filled in. Adds listeners and first values.
  virtual void SetUp();
  virtual void Show();
  virtual void RefreshUI() {}                       // draws its content anew from what is known now. Comes by itself once that has changed
  virtual bool holdsBack() const { return false; }  // true while it lets something come that the player has already: nothing is refreshed
  virtual bool isFight() const { return false; }    // one goes on, and nothing may cover it
  virtual void Hide(bool hasShowOutAnim = false);
  virtual void Back();  // Escape, while it is the topmost: closes it where it has a close button, and leads from a tab to the home screen

  void onStart() override;
  void onDisable() override;

 private:
  Routine DelayShowOut();
  Running showingOut;
};
