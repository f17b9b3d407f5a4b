// Tweens for what only the user interface has. On real time with .realTime(), as the kit's own are.
#pragma once
#include "engine/core/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

Tween slideTo(Rect& rect, vec2 at, float seconds);
Tween slideXTo(Rect& rect, float x, float seconds);
Tween slideYTo(Rect& rect, float y, float seconds);
Tween fadeTo(Element& element, float alpha, float seconds);
Tween fadeTo(Group& group, float alpha, float seconds);
Tween fillTo(Image& image, float amount, float seconds);
// Counts from one number to another; text: how a number is written, plain unless told.
Tween countTo(Label& label, int64_t from, int64_t to, float seconds, std::function<std::string(int64_t)> text = {});
