/*
 * Finds for a piece of text the first font in the chain that has its first letter, measures it
 * there and draws it at a wanted size. symbolFor() does the first two once per text and hands out
 * a number, by which symbol(), kerning() and drawLetter() find the result. A font may be open
 * twice: at one large size for measuring, and again for drawing, where the size changes from call
 * to call. The tables are filled without a lock, so calls must not overlap.
 */
#include "engine/draw/fonts.h"

#include <SDL2/SDL_ttf.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/core/utf8.h"

namespace {
constexpr int kMeasured = 256;  // pixels: large enough that rounding doesn't show

struct Font {
  std::string file;
  bool thickened = false;  // it has no bold face
  TTF_Font* measure = nullptr;
  TTF_Font* draw = nullptr;
  int size = 0, outline = 0;  // of draw, as set last
  bool tried = false;
};

TTF_Font* open(const Font& font, int size) {
  TTF_Font* opened = TTF_OpenFont(font.file.c_str(), size);
  if (!opened) return nullptr;
  if (font.thickened) TTF_SetFontStyle(opened, TTF_STYLE_BOLD);
  // How letters join is told for each script.
  struct Script {
    const char *font, *name;
  };
  for (const Script& script : {Script{"SansArabic", "Arab"},
                               {"SansHebrew", "Hebr"},
                               {"SansDevanagari", "Deva"},
                               {"SansBengali", "Beng"},
                               {"SansTamil-", "Taml"},
                               {"SansTelugu", "Telu"},
                               {"SansThai", "Thai"},
                               {"SansKhmer", "Khmr"},
                               {"SansMyanmar", "Mymr"}})
    if (font.file.find(script.font) != font.file.npos) TTF_SetFontScriptName(opened, script.name);
  if (font.file.find("SansArabic") != font.file.npos || font.file.find("SansHebrew") != font.file.npos)
    TTF_SetFontDirection(opened, TTF_DIRECTION_RTL);
  // Measuring wants widths that scale evenly, so hinting, which shifts outlines towards whole
  // pixels, is off at that size.
  TTF_SetFontHinting(opened, size == kMeasured ? TTF_HINTING_NONE : TTF_HINTING_LIGHT);
  return opened;
}

// The text font, Thai, Chinese, Japanese and Korean, then whatever else is there, for the names of players from anywhere.
std::vector<Font> findFonts() {
  const std::string folder = "/usr/share/fonts/truetype/", noto = folder + "noto/NotoSans";
  std::vector<Font> fonts = {{noto + "-Bold.ttf"},
                             {noto + "Thai-Bold.ttf"},
                             {folder + "droid/DroidSansFallbackFull.ttf", true},
                             {folder + "wqy/wqy-microhei.ttc", true}};  // the last one has Korean
  std::vector<std::string> others;
  std::error_code error;
  // With the error code, a folder that isn't there yields no entries instead of an exception.
  for (auto& entry : std::filesystem::directory_iterator(folder + "noto", error)) {
    std::string file = entry.path().string();
    if (file.starts_with(noto) && file.ends_with("-Bold.ttf") && file != fonts[0].file && file != fonts[1].file) others.push_back(file);
  }
  // The order within a folder isn't defined, and the earlier font wins a letter that several have.
  std::sort(others.begin(), others.end());
  for (const std::string& file : others) fonts.push_back({file});
  for (const char* plain : {"Symbols2", "Math"}) fonts.push_back({noto + plain + "-Regular.ttf", true});
  return fonts;
}

std::vector<Font>& fonts() {
  static auto& all = *new std::vector<Font>(TTF_Init() == 0 ? findFonts() : std::vector<Font>());  // until the process ends
  return all;
}
TTF_Font* measuring(Font& font) {
  // A font is opened for measuring once, and a failure is logged once; later calls return what
  // came of it, null included.
  if (std::exchange(font.tried, true)) return font.measure;
  font.measure = open(font, kMeasured);
  if (!font.measure) logWarning("the font " + font.file + " can't be read; the next one takes its place");
  return font.measure;
}
Font* firstFont() {
  for (Font& font : fonts())
    if (measuring(font)) return &font;
  static bool told = false;
  if (!std::exchange(told, true)) logError("there is no font: texts stay invisible");
  return nullptr;
}

char32_t firstLetter(std::string_view text) {
  size_t at = 0;
  return readLetter(text, at);
}

int widthOf(TTF_Font* font, const std::string& text) {
  int width = 0;
  TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
  return width;
}

Symbol makeSymbol(std::string_view text) {
  Symbol made{std::string(text), -1, 0.5f};
  char32_t c = firstLetter(text);
  for (size_t i = 0; i < fonts().size() && made.font < 0; ++i)
    if (TTF_Font* font = measuring(fonts()[i]); font && TTF_GlyphIsProvided32(font, c)) made.font = int(i);
  if (made.font < 0) {
    // Other texts that no font has become a copy of the symbol for "?". That one must stop here,
    // or it would look for itself for ever; it then stays without a font, half a text size wide.
    if (text == "?" || !firstFont()) return made;
    return symbol(symbolFor("?"));
  }
  TTF_Font* font = fonts()[made.font].measure;
  int advance = 0;
  TTF_GlyphMetrics32(font, c, nullptr, nullptr, nullptr, nullptr, &advance);
  // Marks over a letter take no room; letters that join do.
  bool joined = letterAfter(text, 0) < text.size() && c >= 0x590 && !(c >= 0xe00 && c < 0xf00);
  made.advance = float(joined ? widthOf(font, made.text) : advance) / kMeasured;
  return made;
}

// Held by pointer, so that references from symbol() stay valid while the list grows.
std::vector<std::unique_ptr<Symbol>> symbols;
}  // namespace

int symbolFor(std::string_view text) {
  static std::map<std::string, int, std::less<>> known;
  if (auto found = known.find(text); found != known.end()) return found->second;
  auto made = std::make_unique<Symbol>(makeSymbol(text));
  // The number is taken after this, since makeSymbol() may have added the symbol for "?" in the
  // meantime.
  symbols.push_back(std::move(made));
  return known[std::string(text)] = int(symbols.size()) - 1;
}
const Symbol& symbol(int number) { return *symbols[number]; }

float kerning(int before, int after) {
  static std::unordered_map<uint64_t, float> known;
  const Symbol &a = symbol(before), &b = symbol(after);
  if (a.font != 0 || b.font != 0 || a.text == " " || b.text == " ") return 0;
  // The first number fills the upper half of the key, so AV and VA have entries of their own.
  auto [found, isNew] = known.try_emplace(uint64_t(before) << 32 | uint32_t(after), 0.0f);
  if (!isNew) return found->second;
  // The font's table of pairs can't be asked. Between two H, all else cancels out.
  TTF_Font* font = fonts()[0].measure;
  // With H 180, A 170 and V 160 wide and the pair set 20 closer: 670 + 360 - 530 - 520 = -20.
  int pair = widthOf(font, "H" + a.text + b.text + "H") + widthOf(font, "HH");
  return found->second = float(pair - widthOf(font, "H" + a.text + "H") - widthOf(font, "H" + b.text + "H")) / kMeasured;
}

float fontAscent() {
  static const float ascent = firstFont() ? float(TTF_FontAscent(firstFont()->measure)) / kMeasured : 1;
  return ascent;
}
float fontHeight() {
  static const float height = firstFont() ? float(TTF_FontHeight(firstFont()->measure)) / kMeasured : 1.3f;
  return height;
}

Letter drawLetter(int number, int size, int outline) {
  const Symbol& letter = symbol(number);
  if (letter.font < 0) return {};
  Font& font = fonts()[letter.font];
  if (!font.draw) font.draw = open(font, size), font.size = size;
  if (!font.draw) return {};
  if (std::exchange(font.size, size) != size) TTF_SetFontSize(font.draw, size);
  if (std::exchange(font.outline, outline) != outline) TTF_SetFontOutline(font.draw, outline);

  SDL_Surface* surface = TTF_RenderUTF8_Blended(font.draw, letter.text.c_str(), {255, 255, 255, 255});
  if (!surface) return {};
  auto alpha = [&](int x, int y) { return static_cast<const uint32_t*>(surface->pixels)[y * surface->pitch / 4 + x] >> 24; };
  // Begins with a box turned inside out. If no pixel has alpha, right stays -1 and the letter is
  // returned without pixels, as for a space.
  int left = surface->w, right = -1, top = surface->h, bottom = -1;
  for (int y = 0; y < surface->h; ++y)
    for (int x = 0; x < surface->w; ++x)
      if (alpha(x, y)) left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = std::max(bottom, y);

  Letter drawn;
  if (right >= 0) {
    drawn.pixels = Pixels(right - left + 1, bottom - top + 1);
    for (int y = top; y <= bottom; ++y)
      for (int x = left; x <= right; ++x) std::fill_n(drawn.pixels.at(x - left, y - top), 4, uint8_t(alpha(x, y)));
    int bearing = 0;
    TTF_GlyphMetrics32(font.draw, firstLetter(letter.text), &bearing, nullptr, nullptr, nullptr, nullptr);
    // When a letter reaches left of its origin, its surface begins there: column 0, a bearing of
    // -2 and an outline of 1 give -3.
    drawn.left = left + std::min(bearing, 0) - outline;
    // Rows count down, the result counts up: with an ascent of 20 and no outline, a lowest row of
    // 19 gives 0, right on the baseline, and 24 gives -5.
    drawn.bottom = TTF_FontAscent(font.draw) - outline - bottom - 1;  // the ascent counts the outline twice
  }
  SDL_FreeSurface(surface);
  return drawn;
}
