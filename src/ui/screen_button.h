// Makes its button open a screen. A feature's button, which has a padlock, hides while its screen isn't built, and shows the padlock while
// none is named.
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
