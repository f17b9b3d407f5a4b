// The game's scene as it is, without the splash before it.
#pragma once
#include "engine/core/json.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/state/settings.h"
#include "tests/engine/world_fixture.h"
#include "ui/ui_manager.h"

class GameSceneTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    // A fixed moment, so that nothing which goes by the day depends on when the test runs.
    clocks().utc = 1'750'000'000'000;
    auto loading = loadScene("Scenes/Game");
    // The scene loads over several frames. The limit of 600 turns a scene that never gets done
    // into a failure instead of an endless loop.
    for (int i = 0; i < 600 && !loading->done; ++i) frames(1);
    ASSERT_TRUE(loading->done);
    frames(2);
  }
  void TearDown() override {
    WorldTest::TearDown();
    settings().close();
  }
  // The service layer's films, which the start scene brings.
  void addFilms() {
    // PopupShowFirstAds is a path into the children of the same text: renaming Popups or Waiting
    // means changing it too.
    constexpr const char* kSdk =
        R"({ "SDKManager": { "PopupShowFirstAds": "Popups/Waiting" }, "GameHelper": {}, "FIRhelper": {}, "children": [
      { "name": "Ads", "extends": "Ads/Ads" },
      { "name": "Popups", "Canvas": { "order": 60 }, "Rect": { "anchors": "stretch" },
        "children": [ { "name": "Waiting", "extends": "Ads/Waiting" } ] } ] })";
    // Only the pattern for instantiate(), so it can go at the end of this function.
    std::unique_ptr<Object> sdk(buildObject(parseJson(kSdk, "test"), "test", "Sdk"));
    instantiate(*sdk);
    frames(2);
  }
  void escape() {
    // Pressed for one frame and let go for the next. If it stayed held, a second escape() would be
    // no new press.
    for (bool held : {true, false}) {
      input().hold(Control::back, Input::robot, held);
      frames(1);
    }
  }
  UIManager& screens() { return *UIManager::Instance(); }
  bool shown(UIName name) {
    // Being the active screen isn't enough: an object above it that is switched off hides it too.
    UIBase* screen = screens().GetUIActive(name);
    return screen && screen->object->activeInTree();
  }
};
