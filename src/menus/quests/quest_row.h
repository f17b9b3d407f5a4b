// A quest as a row of Prefabs/UI/QuestRow: what is to be done, how far the player is, what it brings.
#pragma once
#include "data/gift_data.h"
#include "engine/core/object.h"
#include "engine/draw/picture.h"

class Button;
class Image;
class Label;
class RewardListUI;

struct ShownQuest {
  std::string description;  // a text's key
  int progress = 0, require = 1, points = 0;
  Gifts gifts;
  bool open = true;             // not claimed yet
  std::function<void()> claim;  // marks it, and grants

  // Of a timed event's, whose texts come from the server.
  std::string text{};
  Picture picture{};
  std::function<void()> go{};  // to where it is done
  bool over = false;           // nothing counts for it any more

  bool ready() const { return open && progress >= require; }
};
class QuestRow : public Component {
 public:
  Part<RewardListUI> gifts;
  Part<Label> about, count, number;
  Part<Image> fill, picture;
  Part<Object> points, ready, done;
  Part<Button> claim, go;

  void show(const ShownQuest& quest, Component& listener);
};

// What can be claimed first, what was claimed last.
void sortQuests(std::vector<ShownQuest>& quests);

// A chest for points, on a bar: locked, ready or opened. Tapped before its time it tells what it holds.
class QuestChest : public Component {
 public:
  Part<Label> number;
  Part<Object> glow, done;

  void show(int require, bool reached, bool open, const Gifts& gifts, Object& preview, std::function<void()> claim, Component& listener);
};
