// The ground that one drives on: pieces join without a step, and never go while somebody stands on them.
#include "battle/level/module.h"
#include "data/records.h"
#include "engine/core/assets.h"
#include "engine/core/layers.h"
#include "tests/battle/run_fixture.h"

TEST(TerrainTest, AnyTwoPiecesFitTogether) {
  std::vector<Template> all = templatesIn("Level/Module");
  ASSERT_GE(all.size(), 5u);
  for (Template piece : all) {
    SCOPED_TRACE(piece.path());
    Object& object = const_cast<Object&>(piece.original());
    Ground& ground = *object.getInChildren<Ground>();
    Module& module = *object.get<Module>();
    module.Initialized();
    float width = module.topRight.x - module.topLeft.x;
    EXPECT_TRUE(piece == all[0] ? width >= 30 && width <= 60 : width >= 280);
    EXPECT_EQ(module.topLeft.y, module.topRight.y);
    const std::vector<vec2>& edge = ground.edge();
    for (size_t i = 1; i < edge.size(); ++i) {
      vec2 way = edge[i] - edge[i - 1];
      ASSERT_LT(std::abs(way.y / way.x), std::tan(radians(21))) << "at " << edge[i].x;
      bool shared = edge[i].x < module.topLeft.x + 2 || edge[i].x > module.topRight.x - 2;  // as far as its neighbour reaches into it
      if (shared) {
        ASSERT_EQ(edge[i].y, module.topLeft.y) << "at " << edge[i].x;
      }
    }
  }
}

// A chapter's map and its picture show the lands in which its levels are fought.
TEST_F(RunTest, EachLevelIsFoughtInTheLandThatTheMapShows) {
  const LevelManager& levels = *LevelManager::Instance();
  Json maps = readJsonFile(assetFile("Tables/map-layouts", {".json"}));
  for (int level = 1; level <= 10 * 2 * int(levels.backGround.size()); ++level) {
    int chapter = (level - 1) / Chapter::kLevels, place = (level - 1) % Chapter::kLevels;
    const Json& lands = maps.at(size_t(chapter) % maps.size()).at("lands");
    std::string_view land = levels.backGround.at(levels.landscapeOf(level)).path();
    EXPECT_EQ("Landscapes/" + lands.at(size_t(place) / 2).get<std::string>(), land) << "level " << level;
    std::string shown(Chapter::picture(chapter).path());
    EXPECT_TRUE(std::any_of(lands.begin(), lands.end(), [&](const Json& each) {
      std::string name = each.get<std::string>();
      name[0] = char(std::tolower(name[0]));
      return shown == "Chapters/" + name;
    })) << shown;
  }
}

// Two waves on flat ground for who learns to aim; after that hills make him aim from the second wave on.
TEST_F(RunTest, HillsComeSoonerAfterTheFirstLevels) {
  auto hilly = [&](int level) {
    start(GameMode::ADVENTURE, level);
    vec2 from = player().object->position();
    float highest = -100, lowest = 100;
    for (float x = 0; x < 57; ++x) {
      RayHit ground = castRay(from + vec2(x, 60), {0, -1}, 200, layerMask({"Ground"}));
      highest = std::max(highest, ground.point.y);
      lowest = std::min(lowest, ground.point.y);
    }
    return highest - lowest > 0.2f;
  };
  EXPECT_FALSE(hilly(3));
  EXPECT_TRUE(hilly(6));
}

class StreamingTest : public RunTest {
 protected:
  std::set<Module*> pieces() {
    std::vector<Module*> all = map().object->all<Module>();
    return {all.begin(), all.end()};
  }
  bool groundBelow(vec2 at) { return bool(castRay(at + vec2(0, 30), {0, -1}, 100, layerMask({"Ground"}))); }
};

// At full speed far to the right and back, with a wave at its heels.
TEST_F(StreamingTest, GroundStaysUnderAllWhoLive) {
  start(GameMode::SURVIVAL, 1);
  std::set<Module*> known = pieces();
  size_t made = 0;
  float x = player().object->position().x;
  auto drive = [&](float to) {
    constexpr float kSpeed = 24;
    for (float way = to > x ? 1 : -1; (to - x) * way > 0;) {
      x += way * kSpeed / 60;
      RayHit ground = castRay({x, 60}, {0, -1}, 200, layerMask({"Ground"}));
      ASSERT_TRUE(ground) << "at " << x;
      player().object->setPosition(ground.point + vec2(0, 1.5f));
      player().horizontalMove = way;
      frames(1);
      for (BaseTank* enemy : enemies()) {
        ASSERT_TRUE(groundBelow(enemy->object->position())) << enemy->object->position().x << " while the player is at " << x;
      }
      for (Module* piece : pieces()) made += known.insert(piece).second;
      ASSERT_LE(pieces().size(), 5u);
    }
  };
  drive(3000);
  EXPECT_FALSE(enemies().empty());
  EXPECT_LE(made, 3000 / 280 + 1u);
  drive(2000);
  EXPECT_LE(made, 4000 / 280 + 3u) << "pieces come and go";
}
