// A world with physics, and ground to drive on.
#pragma once
#include "engine/core/layers.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "tests/engine/world_fixture.h"

// Starts physics once the base set-up is done. Each call of ground() adds a separate edge with
// friction 1 on the "Ground" layer, with points relative to an object left where make puts it.
class GroundTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    startPhysics();
  }
  void ground(std::vector<vec2> points) {
    Object& object = make("Ground");
    object.layer = layerNumber("Ground");
    EdgeCollider& edge = object.add<EdgeCollider>();
    edge.friction = 1;
    edge.points = std::move(points);
  }
};
