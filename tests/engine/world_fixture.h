// An empty world, and frames to let pass in it.
#pragma once
#include <gtest/gtest.h>

#include "engine/core/template.h"
#include "engine/core/world.h"

class WorldTest : public testing::Test {
 protected:
  void SetUp() override { world().clear(); }
  void TearDown() override { world().clear(); }

  void frames(int n) {
    for (int i = 0; i < n; ++i) world().frame();
  }
  void pass(float seconds) { frames(int(std::lround(seconds * 60))); }
  Object& make(const std::string& name, Object* parent = nullptr) { return instantiate(Object(name), parent); }
};
