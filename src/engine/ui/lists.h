// Lists that make their cells from one example.
#pragma once
#include "engine/core/event.h"
#include "engine/ui/rect.h"

class ScrollView;

// Copies its first child, which itself stays hidden, and hides the copies that are too many.
class CopyList final : public Component {
 public:
  void show(int count, const std::function<void(Object& item, int index)>& fill = {});
  Object& item(int index) const;
  int count() const { return count_; }
  void onCreate() override;

 private:
  int count_ = 0;
};

// On a ScrollView: has only as many cells as can be seen, and uses them again for others while it scrolls. A used cell keeps its state, so
// fill sets everything. The example is the child "Cell" of the content; it stays hidden.
class RecycleList final : public Component {
 public:
  Ref<Rect> cell;
  vec2 spacing{0, 0};
  vec4 padding{0, 0, 0, 0};  // left, bottom, right, top
  int lanes = 1;             // cells side by side

  std::function<void(Object& cell, int index)> fill;
  Event<> scrolled;

  void show(int count);  // from the start
  void refill();         // what can be seen, where it stands
  void jumpTo(int index, float seconds = 0);

  int count() const { return count_; }
  int first() const { return first_; }  // the first and the last one in sight; -1: none
  int last() const { return last_; }
  Object* at(int index) const;  // none when out of sight

  void onCreate() override;
  void onLateFrame(float) override;

 private:
  void update(bool anew = false);
  void put(Rect& rect, int index) const;
  float step() const;  // from one line to the next
  Object& newCell();

  int count_ = 0, first_ = -1, last_ = -1;
  Ref<ScrollView> view;
  std::map<int, Ref<Object>> live;
  std::vector<Ref<Object>> spare;
};
