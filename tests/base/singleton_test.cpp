#include "base/singleton.h"

#include "tests/engine/world_fixture.h"

namespace {
class Manager : public Singleton<Manager> {};
class Plain : public T_Singleton<Plain> {};
}  // namespace
COMPONENT(Manager, Singleton<Manager>)
COMPONENT(Plain, T_Singleton<Plain>)

class Singletons : public WorldTest {};

TEST_F(Singletons, TheLastOneCreatedCounts) {
  EXPECT_EQ(Manager::IfExists(), nullptr);
  EXPECT_EQ(Manager::Instance(), nullptr);
  EXPECT_NE(takeErrors(), "");
  Manager& first = make("First").add<Manager>();
  Manager& second = make("Second").add<Manager>();
  EXPECT_EQ(Manager::Instance(), &second);
  destroy(*second.object);
  frames(1);
  EXPECT_EQ(Manager::Instance(), &first) << "found again";

  EXPECT_EQ(Plain::Instance(), nullptr);
  Plain& plain = make("Plain").add<Plain>();
  EXPECT_EQ(Plain::Instance(), &plain);
  destroy(*plain.object);
  frames(1);
  EXPECT_EQ(Plain::Instance(), nullptr);
}
