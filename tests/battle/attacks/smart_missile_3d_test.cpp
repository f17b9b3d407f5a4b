/*
 * Flies one homing missile through an empty scene and watches whom it follows. Its target moves
 * away while another stands near, so it must report the loss and the new find in that order, and
 * finally vanish when its time is up.
 */
#include "battle/attacks/smart_missile_3d.h"

#include "tests/engine/world_fixture.h"

struct MissileInSpace : WorldTest {};

TEST_F(MissileInSpace, LetsGoOfOneAndFindsTheNext) {
  Object& scene = make("Scene");
  auto target = [&](vec3 at) -> Object& {
    Object& made = make("Target", &scene);
    made.tag = "Prey";
    made.setPosition(at);
    return made;
  };
  target({0, 0, 8});  // behind it
  Object& first = target({3, 0, -8});
  SmartMissile3D& missile = make("Missile", &scene).add<SmartMissile3D>();
  missile.m_targetTag = "Prey";
  missile.velocity = {0, 0, -4};
  std::string said;
  missile.m_onNewTargetFound.listen(missile, [&] { said += "found "; });
  missile.m_onTargetLost.listen(missile, [&] { said += "lost "; });
  pass(1);
  EXPECT_EQ(missile.m_target, &first);
  EXPECT_GT(missile.velocity.x, 0.5f);
  // Steering may turn the velocity but not change its length, which was 4 at the start.
  EXPECT_NEAR(glm::length(missile.velocity), 4, 0.01f);

  Object& second = target({1, 1, -7});
  first.setPosition(vec3(50, 0, 0));
  pass(0.2f);
  EXPECT_EQ(said, "found lost found ");
  EXPECT_EQ(missile.m_target, &second);

  Ref<Object> alive = missile.object;
  pass(4);
  EXPECT_FALSE(alive) << "its time is over";
}
