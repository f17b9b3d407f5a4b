/*
 * Lets a newly opened button grow into place with a mark on it, which destroys itself when the
 * button is pressed or the mark is disabled.
 */
#include "ui/just_opened.h"

#include "engine/core/template.h"
#include "engine/core/tween.h"
#include "engine/ui/button.h"

class NewMark : public Component {
 public:
  void onStart() override {
    if (Button* button = getInParents<Button>()) button->click.listen(*this, [this] { destroy(*object); });
  }
  void onDisable() override { destroy(*object); }
};
COMPONENT(NewMark, Component)

void popIn(Object& button, int inTurn) {
  constexpr float kSmall = 0.3f, kNext = 0.12f, kGrows = 0.5f;
  constexpr int kMost = 4;
  if (button.get<Button>()) instantiate(Template::named("Prefabs/UI/NewMark"), &button).name = "New";
  button.setScale(kSmall);
  // The third button (inTurn 2) waits 0.24 s; from inTurn 4 on it stays at 0.48 s.
  scaleTo(button, 1, kGrows).delay(kNext * float(std::min(inTurn, kMost))).ease(Ease::OutBack).realTime();
}
