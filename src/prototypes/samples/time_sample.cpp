// ./play --scene Time: how things happen over time.
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"

namespace {
// The traffic light runs as an endless routine, the clocks are rewritten each frame, and the bell
// counts timers that came due.
class TimeSample : public Component {
 public:
  Ref<CopyList> eases;
  Ref<Label> gameClock, realClock, calls;
  Ref<Toggle> pause, ad;
  Ref<Button> ring, cancel;
  Ref<Image> red, yellow, green;

  void onCreate() override;
  void onStart() override;
  void onFrame(float) override;

 private:
  Routine switchLamps();
  void light(Image& lamp, Color color);

  Freeze paused, adShown;  // the game stands still while any of the two is held
  int rung = 0;
};
COMPONENT(TimeSample, Component, eases, gameClock, realClock, calls, pause, ad, ring, cancel, red, yellow, green)

void TimeSample::onCreate() {
  // Each toggle holds a Freeze of its own, so switching one off doesn't lift the hold of the
  // other.
  pause->changed.listen(*this, [this](bool on) { on ? paused.hold() : paused.release(); });
  ad->changed.listen(*this, [this](bool on) { on ? adShown.hold() : adShown.release(); });
  ring->click.listen(*this, [this] { later("Ring", 2, [this] { ++rung; }); });  // several may be pending
  // The field cancel hides the method of the same name, so the call has to name Component.
  cancel->click.listen(*this, [this] { Component::cancel("Ring"); });
}

void TimeSample::onStart() {
  auto& names = enumNames(typeid(Ease));
  eases->show(int(names.size()), [&](Object& row, int i) {
    row.child("Name")->get<Label>()->text = names[i].first;
    slideXTo(*row.child("Dot")->get<Rect>(), -26, 1.8f).ease(Ease(names[i].second)).loop().backAndForth();
  });
  run(switchLamps());
}

// A routine reads like what happens, from top to bottom.
Routine TimeSample::switchLamps() {
  while (true) {
    light(*red, Color::hex(0xff5a4a));
    co_await seconds(1.5f);
    light(*yellow, Color::hex(0xffc42e));
    co_await seconds(0.5f);
    light(*green, Color::hex(0x58c24a));
    co_await seconds(1.5f);
  }
}
void TimeSample::light(Image& lamp, Color color) {
  // Graying all three comes first, because the lamp to light is one of them; the other way round
  // it would end up gray as well.
  for (Ref<Image> each : {red, yellow, green}) each->color = Color::hex(0x465577);
  lamp.color = color;
  punchPosition(*lamp.object, {0, 14}, 0.3f, 4);
}

void TimeSample::onFrame(float) {  // comes while the game is frozen, too
  auto clock = [](const char* name, double time) {
    // Cuts off instead of rounding: 12.37 gives int 12, then int(123.7) % 10 = 3, so "12.3 s".
    return name + std::to_string(int(time)) + "." + std::to_string(int(time * 10) % 10) + " s";
  };
  gameClock->text = clock("Game time  ", gameTime());
  realClock->text = clock("Real time  ", realTime());
  // The dots stay until the last waiting "Ring" has come due or was cancelled.
  calls->text = "The bell rang: " + std::to_string(rung) + (pending("Ring") ? " ..." : "");
}
}  // namespace
