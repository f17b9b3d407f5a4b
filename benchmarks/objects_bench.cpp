/*
 * Times how a small tree of objects is instantiated from a prototype and destroyed, with the frame
 * that follows: three objects and four components, one of which holds a reference to a child.
 */
#include <benchmark/benchmark.h>

#include "engine/core/template.h"
#include "engine/core/world.h"

namespace {
class Piece : public Component {
 public:
  float a = 1, b = 2, c = 3;
  int d = 4;
  Ref<Object> tip;
};
COMPONENT(Piece, Component, a, b, c, d, tip)
}  // namespace

static void InstantiateTree(benchmark::State& state) {
  Object shot("Shot");
  auto *a = new Object("Tip"), *b = new Object("Glow");
  a->setParent(&shot, false);
  b->setParent(&shot, false);
  shot.add<Piece>().tip = a;
  shot.add<Piece>();
  a->add<Piece>();
  b->add<Piece>();
  for (auto _ : state) {
    destroy(instantiate(shot, {1, 2}, 30));
    world().frame();
  }
}
BENCHMARK(InstantiateTree);
