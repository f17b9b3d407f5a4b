/*
 * Lays out texts with layoutText() and looks at the block it returns, without opening a screen.
 * Lines are ranges of bytes in the text as it was given, with its tags. Glyphs stand in the order
 * they are drawn, from left to right, and symbol() gives back the letters of each. Most tests are
 * tables of a text and what must come of it.
 */
#include "engine/draw/text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/fonts.h"

namespace {
// Cuts each line out of the source by its range. Spaces at a line's end belong to it, the line
// break itself doesn't.
std::vector<std::string> linesOf(const std::string& text, const TextStyle& style) {
  std::vector<std::string> lines;
  for (const TextBlock::Line& line : layoutText(text, style).lines) lines.push_back(text.substr(line.from, line.to - line.from));
  return lines;
}
// Joins the glyphs as they stand from left to right, which is the order of the text only where
// nothing runs the other way.
std::string shown(const TextBlock& block) {
  std::string text;
  for (const TextBlock::Glyph& glyph : block.glyphs) text += symbol(glyph.symbol).text;
  return text;
}
}  // namespace

TEST(Text, BreaksLinesWhereTheLanguageAllows) {
  struct Case {
    std::string text, widest;  // lines may be as wide as this
    std::vector<std::string> lines;
  };
  std::vector<Case> cases = {
      {"one two three", "one two ", {"one two ", "three"}},
      {"one two three", "two", {"one ", "two ", "thre", "e"}},
      {"a\nb\n", "", {"a", "b", ""}},
      {"\n\na", "", {"", "", "a"}},
      {"", "", {""}},
      {"well-known", "well-kn", {"well-", "known"}},
      {"日本語の文。次", "日本語の文", {"日本語の", "文。次"}},  // no line begins with a full stop
      {"เกมรถถัง", "เกมร", {"เกมร", "ถถัง"}},
  };
  for (const Case& c : cases) {
    // No width means no wrapping, so that only line breaks in the text count. The half pixel keeps
    // rounding from pushing out a letter that just fits.
    float wrap = c.widest.empty() ? 0 : layoutText(c.widest, {}).size.x + 0.5f;
    // Here the widest line isn't one of whole words: with room for "thre", the word "three" fits
    // on no line and has to break within.
    if (c.widest == "two") wrap = layoutText("thre", {}).size.x + 0.5f;
    EXPECT_EQ(linesOf(c.text, {.wrap = wrap}), c.lines) << c.text;
  }
}

TEST(Text, ReadsSpansOnlyWhereTheyAreAllowed) {
  struct Case {
    std::string text, shown;
    Color color;  // of the second letter
    float size;
  };
  Color white, green = Color::hex(0x48ff45), orange = Color::hex(0xffa500);
  std::vector<Case> cases = {
      {"a<color=#48ff45>b</color>c", "abc", green, 20},
      {"a<color=orange>b", "ab", orange, 20},
      {"a<size=30>b</size>", "ab", white, 30},
      {"a<color=#48ff45><size=30>b</size></color>", "ab", green, 30},
      {"a<b>", "a<b>", white, 20},
      {"a<color=nothing>", "a<color=nothing>", white, 20},
      {"a</color>", "a</color>", white, 20},
      {"a<color=#48ff45", "a<color=#48ff45", white, 20},
  };
  for (const Case& c : cases) {
    TextBlock block = layoutText(c.text, {.size = 20, .spans = true});
    EXPECT_EQ(shown(block), c.shown);
    // Where a tag is refused, the second glyph is its "<", which must look like the rest: white
    // and of size 20.
    EXPECT_EQ(block.glyphs[1].color, c.color) << c.text;
    EXPECT_EQ(block.glyphs[1].size, c.size) << c.text;
    EXPECT_EQ(shown(layoutText(c.text, {})), c.text);  // a player may call himself so
  }
}

TEST(Text, ShrinksToFit) {
  std::string text = "The quick brown tank jumps over the lazy boss";
  // The first box limits the width of a single line, the second its height, and in the third
  // wrapped lines must fit both ways.
  for (auto [wrap, fit] : {std::pair(0.0f, vec2(200, 1000)), {0.0f, vec2(5000, 20)}, {150.0f, vec2(150, 60)}}) {
    TextBlock block = layoutText(text, {.size = 40, .wrap = wrap, .fit = fit});
    EXPECT_LT(block.shrunk, 1);
    EXPECT_LE(block.size.x, fit.x + 0.1f);
    EXPECT_LE(block.size.y, fit.y + 0.1f);
    // At least one side must fill more than 80 percent of the box, or the text shrank too far.
    EXPECT_GT(std::max(block.size.x / fit.x, block.size.y / fit.y), 0.8f) << "smaller than it needs to be";
  }
  EXPECT_EQ(layoutText(text, {.size = 40, .fit = {5000, 500}}).shrunk, 1);
}

TEST(Text, AlignsLines) {
  for (auto [align, share] : {std::pair(Align::left, 0.0f), {Align::centre, 0.5f}, {Align::right, 1.0f}}) {
    TextBlock block = layoutText("wide line\ni", {.align = align, .wrap = 500});
    // A line gets its share of the room left: one 300 wide starts at 0, 100 or 200 in a width of
    // 500.
    for (const TextBlock::Line& line : block.lines) EXPECT_NEAR(line.left, (500 - line.width) * share, 0.01f);
    // Heights count upwards, so the second line has the smaller baseline.
    EXPECT_LT(block.lines[1].baseline, block.lines[0].baseline);
  }
}

// Each letter must come from a font that has it: a lacking one shows as a question mark.
TEST(Text, HasLettersForAllLanguages) {
  for (std::string text : {"Tiếng Việt Ắ Ộ ữ", "ที่ปุ่มน้ำผู้เล่น", "日本語テキスト", "한국어", "简体中文", "Русский Ελληνικά", "हिन्दी", "العربية"})
    EXPECT_EQ(shown(layoutText(text, {})), text);
  // A consonant, a vowel sign and a tone mark: three characters, one glyph.
  TextBlock thai = layoutText("ที่", {});
  EXPECT_EQ(thai.glyphs.size(), 1u) << "marks belong to their letter";
}

// What stands where, from left to right: words of Arabic and Hebrew are drawn as one.
TEST(Text, OfArabicAndHebrewRunsFromRightToLeft) {
  struct Case {
    std::string text;
    std::vector<std::string> shown;
  };
  // The first letter decides which way a line runs. Begun in Hebrew, it has its "!" at the far
  // left; begun with "a", at the far right. Names kept apart don't decide it, so the "v" stays
  // between them in the order written.
  std::vector<Case> cases = {
      {"שלום עולם!", {"!", "עולם", " ", "שלום"}},
      {"רמה (12)", {"(", "1", "2", ")", " ", "רמה"}},  // numbers don't turn, brackets do
      {"مرة ١٢", {"١", "٢", " ", "مرة"}},
      {"a שלום עולם!", {"a", " ", "עולם", " ", "שלום", "!"}},
      {keptApart("שלום עולם") + " v " + keptApart("אבא"), {"עולם", " ", "שלום", " ", "v", " ", "אבא"}},
      {"\u202eab", {"a", "b"}},  // a name can't turn what follows it
  };
  for (const Case& c : cases) {
    std::vector<std::string> letters;
    for (const TextBlock::Glyph& glyph : layoutText(c.text, {}).glyphs) letters.push_back(symbol(glyph.symbol).text);
    EXPECT_EQ(letters, c.shown) << c.text;
  }

  std::string text = "אחת <color=red>שתיים</color> שלוש";
  // Room for two words, so the third must wrap. The tags take up no width but do count in the
  // ranges, as the next check of the source shows.
  TextBlock block = layoutText(text, {.wrap = layoutText("אחת שתיים", {}).size.x + 1, .spans = true});
  ASSERT_EQ(block.lines.size(), 2u);
  EXPECT_EQ(text.substr(block.lines[1].from), "שלוש");
  for (const TextBlock::Glyph& glyph : block.glyphs) EXPECT_EQ(glyph.color == Color::hex(0xff0000), symbol(glyph.symbol).text == "שתיים");
  EXPECT_NEAR(block.lines[0].width, layoutText("אחת שתיים", {}).size.x, 0.01f) << "the space at the line's end counts";
  // The first glyph from the left is that space, as the line runs from the right. It hangs out to
  // the left of the line, so the words themselves start at the edge.
  EXPECT_LT(block.glyphs[0].at.x, 0) << "the space at the line's end doesn't stick out";
}

TEST(Text, SurvivesBrokenInput) {
  // Lengths are given where a text holds a zero byte, which would end it early. The narrow box and
  // the spans send each text through wrapping, shrinking and the search for tags as well.
  for (std::string text : {std::string("\xff\xfe"), std::string("a\xe0\x80"), std::string("\xf0\x9f\x98"), std::string("\xc0\xaf"),
                           std::string("\xed\xa0\x80"), std::string("a\0b", 3), std::string("\xf4\x90\x80\x80"), std::string("\xcc\x81"),
                           std::string(5000, '\xcc'), std::string("\x01\x02\x7f")})
    EXPECT_EQ(layoutText(text, {.wrap = 100, .fit = {50, 50}, .spans = true}).lines.back().to <= int(text.size()), true);
}
