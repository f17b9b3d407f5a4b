// Buttons and toggles. They shrink while pressed; a disabled one takes the tap and does nothing.
#pragma once
#include "engine/core/tween.h"
#include "engine/ui/pointing.h"

class Button : public Component, public PointerTaker {
 public:
  bool interactable = true;
  bool spent = false;  // looks disabled, but a tap is answered with the reason
  float pressedScale = 0.94f;
  Color disabledTint = Color::hex(0x7d8494);

  Event<> click;  // several may listen; clear() takes all away

  virtual void press();  // as a tap does
  void clicked(const Touch&) override;
  void pressed(const Touch&) override;
  void released(const Touch&) override;
  void entered(const Touch&) override;
  void exited(const Touch&) override;
  void onDisable() override;

 private:
  void shrink(bool down);
  int fingers = 0;
  bool atRest = true;
  vec2 rest{1, 1};  // its scale when nobody presses it
  Tween motion;
};
Event<Button&>& anyButtonPressed();  // any of them, before its own listeners: for the click's sound

// A button that stays in or out. The marks are what shows then: "OnMark" and "OffMark".
class Toggle final : public Button {
 public:
  bool on = false;
  bool staysOn = false;  // a tap can't switch it off: one of several choices
  Ref<Object> onMark, offMark;

  Event<bool> changed;  // also when set by code

  void set(bool on);
  void press() override;
  void onCreate() override { show(); }

 private:
  void show();
};

// Toggles of which exactly one is on, and the pages that belong to them. Stands on the toggles' parent.
class Tabs final : public Component {
 public:
  int selected = 0;
  std::vector<Ref<Object>> pages;

  Event<int> changed;

  void select(int index);
  void onCreate() override;

 private:
  std::vector<Toggle*> toggles() const;
  void show();
};
