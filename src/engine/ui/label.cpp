/*
 * Turns a label's text and look into a laid-out block and draws it. lookNow merges what the label
 * sets itself with its named style, layOut keeps the last block until the text or that merged
 * style differs, and block, corner and paint all go through it. With hug, fitRect lays the text
 * out first and remembers the space it had, and block uses that space again instead of the fitted
 * rectangle.
 */
#include "engine/ui/label.h"

#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/draw/painter.h"
#include "engine/ui/layout.h"

ENUM(Align, left, centre, right)
ENUM(VerticalAlign, top, middle, bottom)
RECORD(TextLook, size, color, outline, outlineColor, lineSpacing)
COMPONENT(TextStyles, Component, styles)
COMPONENT(Label, Element, text, style, size, sizeRate, outline, outlineColor, align, valign, wrap, shrink, hug, spans)

static const TextLook& lookNamed(const std::string& name) {
  static const std::map<std::string, TextLook> none;
  static const auto& styles = [&]() -> const std::map<std::string, TextLook>& {
    if (!Template::exists("Kit/TextStyles")) return none;
    TextStyles* table = Template::named("Kit/TextStyles").get<TextStyles>();
    return table ? table->styles : none;
  }();
  auto found = styles.find(name);
  if (found != styles.end()) return found->second;
  static std::map<std::string, TextLook> unknown;
  // The return below adds the name to unknown, so a missing style is logged once and then gets the
  // default look. An empty table logs nothing.
  if (!unknown.count(name) && !styles.empty()) {
    std::vector<std::string> names;
    for (auto& [each, look] : styles) names.push_back(each);
    logError("there is no text style \"" + name + "\"" + closestName(name, names));
  }
  return unknown[name];
}

TextStyle Label::lookNow(vec2 room) const {
  const TextLook& look = lookNamed(style);
  TextStyle now;
  now.size = (size > 0 ? size : look.size) * sizeRate;
  // Alpha is held at 1 here and comes in as a tint in paint, so a fade does not lay the text out
  // again.
  now.color = (color.withAlpha(1) == Color{} ? look.color : color).withAlpha(1);
  now.outline = outline.value_or(look.outline);
  now.outlineColor = outlineColor.value_or(look.outlineColor);
  now.lineSpacing = look.lineSpacing;
  now.align = align;
  if (wrap) now.wrap = room.x;
  if (shrink) now.fit = glm::max(room, vec2(1));
  now.spans = spans;
  return now;
}

static bool same(const TextStyle& a, const TextStyle& b) {
  auto all = [](const TextStyle& s) {
    return std::tie(s.size, s.color, s.outline, s.outlineColor, s.align, s.wrap, s.fit, s.lineSpacing, s.spans);
  };
  return all(a) == all(b);
}
const TextBlock& Label::layOut(vec2 room) {
  TextStyle now = lookNow(room);
  // The room counts only through wrap and fit: without wrap and shrink the block outlives a change
  // of the rectangle.
  if (ready && same(now, madeAs) && text == madeOf) return made;
  made = layoutText(text, now);
  madeOf = text;
  madeAs = now;
  ready = true;
  return made;
}
const TextBlock& Label::block() { return layOut(hug && hugged != vec2(0) ? hugged : rect().fullSize()); }

void Label::fitRect(Rect& rect) {
  if (!hug) return;
  auto layout = object->parent() ? object->parent()->get<Layout>() : nullptr;
  hugged = layout ? layout->spaceFor(rect) : vec2(1e6f);
  if (wrap) hugged = {rect.fullSize().x, 1e6f};
  vec2 needed = layOut(hugged).size;
  rect.size = wrap ? vec2(rect.size.x, needed.y) : needed;
}

vec2 Label::corner() {
  const vec2 size = rect().fullSize(), spare = size - block().size;
  float x = align == Align::left ? 0 : align == Align::right ? spare.x : spare.x / 2;
  float y = valign == VerticalAlign::top ? 0 : valign == VerticalAlign::bottom ? spare.y : spare.y / 2;
  // y grows upwards. A 60 by 20 block centred in 100 by 40 leaves 40 and 20 to spare, which puts
  // the corner at -50 + 20 = -30 and 20 - 10 = 10.
  return {size.x * -0.5f + x, size.y * 0.5f - y};
}

void Label::paint(Painter& painter, const Affine& place, const Box&, Color tint) {
  if (!text.empty()) painter.text(block(), place * Affine::moved(corner()), tint.withAlpha(tint.a * color.a));
}
