// The few widgets of the kit that need code of their own. Their looks are the templates in assets/Kit/.
#pragma once
#include "engine/core/tween.h"
#include "engine/draw/picture.h"

class Button;
class Image;
class Label;
class Rect;

// An icon and an amount that counts to its new value. The plus is there when somebody listens to it.
class Counter final : public Component {
 public:
  int64_t amount = 0;
  Ref<Label> number;
  Ref<Button> plus;
  std::function<std::string(int64_t)> text;  // how a number is written; plain unless told

  void set(int64_t amount, bool atOnce = false);
  void onCreate() override { set(amount, true); }

 private:
  Tween motion;
};

enum class Rank { grey, green, blue, violet, orange, red };

// An icon and an amount in the colour of its rank.
class RewardCell final : public Component {
 public:
  Rank rank = Rank::grey;
  Ref<Image> icon;
  Ref<Label> amount;

  void set(Picture icon, const std::string& amount, Rank rank);
  void onCreate() override;
};

// Steps to something good, a mark for each; those that are done are lit.
class Pips final : public Component {
 public:
  int count = 10, done = 0;

  void show(int done);
  Object& mark(int index) const;
  void onStart() override { show(done); }
};

// On what stretches over its parent: shows all in it larger where there is more room than it needs. So a popup isn't lost on a tablet, and
// a list has larger cards there.
class Enlarge final : public Component {
 public:
  vec2 needs{0, 0};
  Ref<Rect> frame;  // its width comes on top

  void onEnable() override { onLateFrame(0); }
  void onLateFrame(float) override;
};

// Lets its object pop in whenever it becomes active. In a list, one after another.
class Appear final : public Component {
 public:
  float from = 0.8f;  // scale
  vec2 way{0, 0};     // where it comes from
  float seconds = 0.18f, delay = 0;
  float inTurn = 0;  // further delay for each sibling before it

  // What it grows to, while it does. Copied too, or a copy made in between would stay as small and as pale.
  std::optional<vec2> fullScale;
  float fullAlpha = 1;

  void finish();  // at once

  void onEnable() override;
  void onDisable() override { finish(); }

 private:
  void show(float t);
  Tween motion;
};
