/*
 * Checks that Color::hex takes red from the highest byte and adds full alpha.
 */
#include <gtest/gtest.h>

TEST(Basics, ColorFromHex) { EXPECT_EQ(Color::hex(0xff0000), (Color{1, 0, 0, 1})); }
