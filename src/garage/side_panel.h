// One of the garage's panels: evolution, skins and drones take the place of the upgrades, and the list of all tanks lies over them.
#pragma once
#include "engine/ui/button.h"

class SidePanel : public Component {
 public:
  Ref<Button> back;
  std::function<void()> closed;  // the garage shows its upgrades again

  virtual void refresh() = 0;
  void onCreate() override {
    back->click.listen(*this, [this] { close(); });
  }

 protected:
  void close() {
    if (auto action = closed) action();
  }
};
