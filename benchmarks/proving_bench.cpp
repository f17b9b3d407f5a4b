// The proving ground with all its tanks at once, beside Box2D alone.
#include "benchmarks/beside_box2d.h"
#include "engine/core/scene.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"

static void ProvingGround(benchmark::State& state) {
  world().clear();
  startPhysics();
  auto load = loadScene("Scenes/ProvingCrowd");
  while (!load->done && !load->failed) world().frame();
  // These frames pass before beside takes over the simulate phase, so they are not in the figures.
  for (int i = 0; i < 120; ++i) world().frame();
  BesideBox2d beside;
  int frames = 0;
  for (auto _ : state) {
    // The count goes up only in the second call, so both see the same number: 0 to 119 hold right,
    // 120 to 239 left.
    input().hold(Control::right, Input::robot, frames / 120 % 2 == 0);
    input().hold(Control::left, Input::robot, frames++ / 120 % 2 == 1);
    beside.frame(state, [] { world().frame(); });
  }
  beside.report(state);
  world().clear();
}
BENCHMARK(ProvingGround)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);
