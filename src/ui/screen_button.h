// Makes its button open a screen. While that screen isn't built, or none is named yet, the button shows a padlock and answers with a toast.
#pragma once
#include "ui/ui_manager.h"

class ScreenButton : public Component {
 public:
  UIName uiName = UIName::None;
  int topIdx = 0;  // what becomes of the top bar, as in UIManager::ShowUI
  int rootIdx = 0;
  std::string logFirebase;     // an event; may be empty
  Ref<Object> padlock, Badge;  // the badge shows when that screen has something new

  void RefreshUI();
  void onCreate() override;
  void onEnable() override { RefreshUI(); }
};
