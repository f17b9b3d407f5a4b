/*
 * Tests four kinds of singleton components, which differ in what they do when none exists, when a
 * second appears and when the scene ends. The first throws without an instance and lets the newest
 * count, the second gives null, the third keeps the earliest, and the last creates its own object.
 */
#include "base/singleton.h"

#include "base/lasting_singletons.h"
#include "tests/engine/world_fixture.h"

namespace {
class Manager : public Singleton<Manager> {};
class Plain : public T_Singleton<Plain> {};
class Lasting : public T_SingletonDDOL<Lasting> {};
class Ready : public TC_SingletonDDOL<Ready> {};
}  // namespace
COMPONENT(Manager, Singleton<Manager>)
COMPONENT(Plain, T_Singleton<Plain>)
COMPONENT(Lasting, T_SingletonDDOL<Lasting>)
COMPONENT(Ready, TC_SingletonDDOL<Ready>)

class Singletons : public WorldTest {};

TEST_F(Singletons, TheLastOneCreatedCounts) {
  EXPECT_EQ(Manager::IfExists(), nullptr);
  EXPECT_THROW(Manager::Instance(), std::exception);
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

TEST_F(Singletons, SomeOutliveTheScene) {
  Lasting& first = make("First").add<Lasting>();
  Ref<Lasting> second = make("Second").add<Lasting>();
  Ready& ready = Ready::Instance();
  // The second one is gone as soon as it is added, without waiting for a frame.
  EXPECT_FALSE(second);
  world().destroyRoots(false);
  frames(1);
  EXPECT_EQ(Lasting::Instance(), &first);
  EXPECT_EQ(&Ready::Instance(), &ready);
  // The object made on demand is named after its class, with "DDOL" added.
  EXPECT_EQ(ready.object->name, "ReadyDDOL");

  destroy(*first.object);
  Lasting& next = make("Next").add<Lasting>();
  EXPECT_EQ(Lasting::Instance(), &next) << "the place is free again";
}
