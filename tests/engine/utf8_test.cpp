/*
 * Checks that trimmed() drops blank and invisible characters at the ends, not inside.
 */
#include "engine/core/utf8.h"

#include <gtest/gtest.h>

TEST(Utf8, TrimsWhatCantBeSeen) {
  for (auto [text, left] :
       {std::pair{"  Ada  B ", "Ada  B"}, {"đảo\u00a0", "đảo"}, {"    ", ""}, {"\u3000\u200b\u3164\u2800", ""}, {"", ""}})
    EXPECT_EQ(trimmed(text), left);
}
