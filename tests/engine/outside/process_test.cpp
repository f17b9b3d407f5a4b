/*
 * Starts a sleep of 1000 seconds and checks that wait ends it after its limit.
 */
#include "engine/outside/process.h"

#include <gtest/gtest.h>

TEST(Processes, OneThatHangsIsEndedInTime) {
  Process process;
  ASSERT_TRUE(process.start("/bin/sleep", {"1000"}));
  EXPECT_TRUE(process.running());
  process.wait(0.05);
  EXPECT_FALSE(process.running());
}
