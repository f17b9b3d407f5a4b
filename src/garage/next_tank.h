// The tank that is worth saving for, and how far the player is. A tap shows it.
#pragma once
#include "engine/core/object.h"

class Image;
class Label;
struct Tank;

class NextTank : public Component {
 public:
  Ref<Image> portrait, icon, fill;
  Ref<Label> progress, elsewhere;

  void show(const Tank& tank, const std::string& wonBy);  // the text of where it is won; empty: it is for sale
};
