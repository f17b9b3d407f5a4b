// Battles in the game as it is, with its screens and films.
#pragma once
#include "ads/ads_helper.h"
#include "ads/simulated/simulated_ads.h"
#include "data/data_manager.h"
#include "engine/physics/physics.h"
#include "tests/ui/game_scene.h"

class WholeGameTest : public GameSceneTest {
 protected:
  void SetUp() override {
    startPhysics();
    GameSceneTest::SetUp();
    DataManager::TutorialControl = 1;
    addFilms();
  }
  void TearDown() override {
    adTest = AdTest::ok;
    GameSceneTest::TearDown();
  }
};
