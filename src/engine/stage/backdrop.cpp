/*
 * Paints a sky and then rows of repeating pictures over the part of the world the painter shows.
 * Backdrop::draw picks the sky and the order of the layers; drawSky spreads the colours over the
 * view's height, and drawLayer places and repeats one picture. Places follow from the view, the
 * horizon and the game time alone, so nothing is kept between frames.
 */
#include "engine/stage/backdrop.h"

#include "engine/core/time.h"
#include "engine/draw/painter.h"
#include "engine/stage/sprite.h"
#include "engine/stage/stage.h"

RECORD(BackdropLayer, picture, follow, height, bottom, drift, gap, color, below, sun)
RECORD(BackdropLook, sky, layers)
COMPONENT(Backdrop, Drawable, look, far, skyLight, light, horizon)

void drawSky(Painter& painter, const Gradient& sky, const Box& view, Color light) {
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  auto level = [&](float part, Color color) {
    float y = view.min.y + part * view.size().y;
    vertices.push_back({{view.min.x, y}, {0, 0}, color * light});
    vertices.push_back({{view.max.x, y}, {0, 0}, color * light});
    int v = int(vertices.size()) - 4;
    if (v >= 0) indices.insert(indices.end(), {v, v + 1, v + 3, v, v + 3, v + 2});
  };
  level(0, sky.at(0));
  for (const Gradient::Key& key : sky.keys)
    if (key.at > 0 && key.at < 1) level(key.at, key.color);
  level(1, sky.at(1));
  painter.triangles({}, vertices, indices);
}

// Roads lead up and down for ever: hills sink and rise a little with them, but never leave the picture or fill it.
static float rise(float eye) {
  constexpr float kUsual = 3, kMost = 3;
  // Near 3 this rises one for one, farther off it flattens towards 0 and 6: an eye at 0 gives
  // about 0.7.
  return kUsual + kMost * std::tanh((eye - kUsual) / kMost);
}
static void drawLayer(Painter& painter, const BackdropLayer& layer, const Box& view, float horizon, Color light) {
  if (!layer.picture) return;
  vec2 size = layer.picture.size(), eye = view.centre();
  size *= layer.height > 0 ? layer.height / size.y : kUnitsPerPictureUnit;
  float every = size.x + layer.gap;
  // The remainder is taken in double before the cast, so that clouds do not jerk after a long game
  // time.
  float start = eye.x * layer.follow + float(std::fmod(gameTime() * layer.drift, double(every)));
  float bottom = eye.y + layer.bottom - rise(eye.y - horizon) * (1 - layer.follow);
  // The last repeat to begin at or before the view's left side: start 5, every 4 and a left side
  // of -2 give 5 - 2 * 4 = -3.
  float first = start + std::floor((view.min.x - start) / every) * every;
  // Where two repeats meet, their outermost pixels are half transparent: leave those out.
  float rim = layer.gap > 0 ? 0 : 1 / (size.x * painter.pixelsPerUnit());
  for (float x = first; x < view.max.x; x += every)
    painter.quad(layer.picture, cornersOf(Affine(), {{x, bottom}, vec2(x, bottom) + size}), layer.color * light, Blend::normal,
                 {{rim, 0}, {1 - rim, 1}});
  if (layer.below.a > 0 && bottom > view.min.y) painter.box(Affine(), {view.min, {view.max.x, bottom}}, layer.below * light);
}

void Backdrop::draw(Painter& painter, const mat4&) {
  Box view = shownBy(painter, Affine());
  if (const Gradient& sky = far->sky.keys.empty() ? look->sky : far->sky; !sky.keys.empty()) drawSky(painter, sky, view, skyLight);
  auto sunOf = [](const BackdropLook& from) {
    auto sun = std::find_if(from.layers.begin(), from.layers.end(), [](const BackdropLayer& layer) { return layer.sun; });
    return sun != from.layers.end() ? &*sun : nullptr;
  };
  // The far sun is held back from its own layers only if the look has one to replace. It is then
  // drawn in that one's turn, so behind the look's nearer hills, and without their light.
  const BackdropLayer *sun = sunOf(*far), *replaced = sun ? sunOf(*look) : nullptr;
  for (const BackdropLayer& layer : far->layers)
    if (!replaced || &layer != sun) drawLayer(painter, layer, view, horizon, {});
  for (const BackdropLayer& layer : look->layers)
    &layer == replaced ? drawLayer(painter, *sun, view, horizon, {}) : drawLayer(painter, layer, view, horizon, light);
}
