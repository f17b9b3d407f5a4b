// A battlefield for tests: the managers of a run, ground where a test wants it, the player's tank, and something to shoot at.
#pragma once
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "engine/core/layers.h"
#include "engine/core/log.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "tests/engine/physics/ground_fixture.h"

class BattleTest : public GroundTest {
 protected:
  void SetUp() override {
    GroundTest::SetUp();
    Object& data = make("Data");
    data.add<ConfigStats>();
    data.add<DataManager>();
    instantiate(Template::named("Prefabs/Battle/Battle"));
    game = GameManager::Instance();
    battle.begin();
    takeErrors();  // managers of other rooms aren't there
  }
  void flatGround() { ground({{-500, 0}, {500, 0}}); }

  PlayerController& tank(vec2 at, const std::string& path = "Units/Tanks/Tank_1") {
    auto& made = *instantiate(Template::named(path), at).get<PlayerController>();
    battle.Player = &made;
    made.Initialized();
    return made;
  }

  GameManager* game = nullptr;
};
