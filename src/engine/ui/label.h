// Text on a canvas. Its look comes from the table of styles in assets/Kit/TextStyles.json; what a label sets itself goes before.
#pragma once
#include "engine/draw/text.h"
#include "engine/ui/element.h"

struct TextLook {
  float size = 34;
  Color color;
  float outline = 0;
  Color outlineColor = Color::hex(0x1b2030);
  float lineSpacing = 1;
};

// The table: a template that is read and never shown.
class TextStyles final : public Component {
 public:
  std::map<std::string, TextLook> styles;
};

enum class VerticalAlign { top, middle, bottom };

class Label final : public Element {
 public:
  Label() { touchable = false; }

  std::string text;
  std::string style = "label";
  float size = 0;      // 0: the style's
  float sizeRate = 1;  // for languages that need smaller letters
  std::optional<float> outline;
  std::optional<Color> outlineColor;
  Align align = Align::centre;
  VerticalAlign valign = VerticalAlign::middle;
  bool wrap = false;   // lines break at the rectangle's width
  bool shrink = true;  // until it fits the rectangle
  bool hug = false;    // the rectangle takes the text's size, within the space that its parent has; with wrap, its height only
  bool spans = false;  // <color=...> and <size=...> mean something

  const TextBlock& block();  // as it is laid out now
  vec2 corner();             // the upper left one of the block, from the label's middle
  void paint(Painter& painter, const Affine& place, const Box& area, Color tint) override;
  void fitRect(Rect& rect) override;

 private:
  TextStyle lookNow(vec2 room) const;
  const TextBlock& layOut(vec2 room);

  vec2 hugged{0, 0};  // the space there was
  std::string madeOf;
  TextStyle madeAs;
  TextBlock made;
  bool ready = false;
};
