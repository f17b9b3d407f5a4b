#include <malloc.h>

#include "engine/core/assets.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/physics/physics.h"
#include "tests/engine/world_fixture.h"

namespace {
class MemoryTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    startPhysics();
  }
  void playEachScene() {
    for (const std::string& scene : assetsIn("Scenes", ".json")) {
      seedRandom(1);  // or one round's battlefield would be larger than the other's
      auto load = loadScene(scene);
      for (int i = 0; i < 100 && !load->done; ++i) frames(1);
      ASSERT_TRUE(load->done) << scene;
      pass(1);
    }
    world().clear();
  }
};
}  // namespace

TEST_F(MemoryTest, ScenesLeaveNothingBehind) {
  for (int i = 0; i < 3; ++i) playEachScene();  // files and lists have their size then
  size_t before = mallinfo2().uordblks;
  for (int i = 0; i < 10; ++i) playEachScene();
  EXPECT_LE(mallinfo2().uordblks, before + 20'000);
}
