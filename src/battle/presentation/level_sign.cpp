/*
 * Lays the level's text out once when it is shown and keeps the block, so that each drawing only
 * has to place it.
 */
#include "battle/presentation/level_sign.h"

#include "engine/draw/painter.h"
#include "sdk/languages.h"

COMPONENT(LevelSign, Drawable)

void LevelSign::show(int level) {
  text = layoutText(MutilLanguage::getStringWithKey("lv_x", StateCapText::None, FormatText::F_String, {std::to_string(level)}),
                    {.size = 34, .outline = 5});
  object->setActive(true);
}
void LevelSign::draw(Painter& painter, const mat4& place) {
  constexpr float kUnits = 1 / 64.0f;  // in the measure of pictures
  // Moved by half its size before it is scaled: 128 by 32 shifts by (-1, 0.25) in the world.
  painter.text(text, Affine(place * glm::scale(mat4(1), vec3(kUnits, kUnits, 1))) * Affine::moved(vec2(-text.size.x, text.size.y) / 2.0f));
}
