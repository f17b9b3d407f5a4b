// A new player: an empty settings store, a world with the game's clock, and a fixed date.
#pragma once
#include "data/data_manager.h"
#include "engine/core/time.h"
#include "engine/state/settings.h"
#include "server/mg_time.h"
#include "tests/engine/world_fixture.h"

class PlayerTest : public WorldTest {
 protected:
  static constexpr int64_t kHour = 3'600'000, kDay = 24 * kHour;
  static constexpr int64_t kMonday = 1'798'416'000'000;  // 28 December 2026, midnight

  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    clocks().utc = kMonday + 10 * kHour;
    time = &make("Time").add<MGTime>();
  }
  void TearDown() override {
    settings().close();
    clocks() = Clocks{};
    WorldTest::TearDown();
  }

  MGTime* time = nullptr;
};
