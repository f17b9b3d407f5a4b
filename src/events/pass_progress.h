// The bar of the tank pass's level, on every screen that has one. What has come since is seen to come, level by level.
#pragma once
#include "engine/core/object.h"
#include "events/tank_pass.h"

class Image;
class Label;

class PassProgress : public Component {
 public:
  Ref<Label> level, points;
  Ref<Object> passed;  // tells of levels that were
  Ref<Image> fill, icon;
  float delay = 0.1f;  // before what has come is seen

  void show(const EventData& pass);
  void showFrom(const EventData& pass, const tankPass::Progress& before);
  void onDisable() override;

 private:
  void put(float height);
  void draw(float height);
  void tell(int now);
  int pass = 0, last = 0, told = 0;
  float shown = 0, goal = 0;  // levels
};
