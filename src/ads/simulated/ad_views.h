// What the ads of our own network look like on the screen.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/core/time.h"

class Button;
class Image;
class Label;
class Rect;

// One that fills the screen. The game stands still and silent below it, as it does on a phone.
class AdView : public Component {
 public:
  float length = 3;        // seconds, of real time
  float lingers = 1;       // then it may be closed, and goes by itself after so many more
  bool mayBeLeft = false;  // closed at any time; but it counts as seen only at its end
  Ref<Image> progress;
  Ref<Label> left;
  Ref<Button> close, picture;
  std::function<void(bool seen)> onEnd;

  void end(bool seen);
  void onCreate() override;
  void onFrame(float) override;
  void onEnable() override;
  void onDisable() override;
  void onAppPause(bool paused) override;

 private:
  double began = 0;
  Freeze freeze;
  bool away = false;
};

// A strip at an edge of the screen, or a sheet on it. A collapsible one begins as a sheet for which the game waits, and folds into a strip.
class AdBanner : public Component {
 public:
  Ref<Rect> strip;
  Ref<Object> sheet;  // what is folded away
  Ref<Button> fold, picture;
  float unfoldedFor = 8;  // seconds of real time
  Event<> folded;

  // Where: 0 top, 1 bottom, 2 middle, 3 top. The width counts in points, 320 for a usual strip; offsets are shares of the screen.
  void put(int where, float width, vec2 offset);
  bool isUnfolded() const;
  void keepFolded();
  void onCreate() override;
  void onFrame(float) override;
  void onEnable() override;
  void onDisable() override;

  static float heightAtTop();  // that banners take there now

 private:
  double began = 0;
  float height = 0, taken = 0;  // at the top: what it needs, and has while it shows
  void takeTop(bool takes);
  Freeze freeze;
};

// Keeps what lies at the top of the screen below a banner while one is there.
class BelowBanner : public Component {
 public:
  void onFrame(float) override;

 private:
  float moved = 0;
};
