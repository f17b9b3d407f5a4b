/*
 * Renders the game's sounds and music and measures the samples themselves: loudness, length,
 * peaks, and the joints where a click would be heard. A loop is judged by how its end meets its
 * start, a single sound by how near to silence it begins and ends. The last test reads faulty
 * recipes and expects a message that names the place, while the rest still plays.
 */
#include "engine/audio/sound.h"

#include <gtest/gtest.h>

#include <numeric>

#include "engine/audio/sound_data.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"

// In dB, as broadcasters measure it (ITU-R BS.1770): the loudest stretch of so many seconds.
static double loudness(const Samples& both, float seconds) {
  constexpr double kShelf[] = {1.53084, -2.65098, 1.16902, -1.66365, 0.71255}, kLow[] = {1, -2, 1, -1.98917, 0.9892};  // b0 b1 b2 a1 a2
  // One longer than the samples and beginning with 0, so after the summing below any stretch is
  // the difference of two entries.
  std::vector<double> sums{0};
  for (size_t i = 0; i < both.size(); ++i) sums.push_back(0);
  for (size_t side : {0, 1}) {
    // Two values for each of the two filters, fresh for each side so that left doesn't leak into
    // right.
    double state[4] = {};
    // A second-order filter that carries its past in z. Each z is written after the output y is
    // known, and z[0] takes the old z[1], so the order matters.
    auto filter = [&](const double(&c)[5], double* z, double x) {
      double y = c[0] * x + z[0];
      z[0] = c[1] * x - c[3] * y + z[1];
      z[1] = c[2] * x - c[4] * y;
      return y;
    };
    for (size_t i = side; i < both.size(); i += 2) {
      double heard = filter(kLow, state + 2, filter(kShelf, state, both[i] / 32768.0));
      sums[i + 1] = heard * heard;
    }
  }
  std::partial_sum(sums.begin(), sums.end(), sums.begin());
  // Counts the samples of both sides, hence the 2. A sound shorter than the stretch is measured as
  // a whole.
  size_t window = std::min(both.size(), 2 * size_t(seconds * kSampleRate));
  double most = 0;
  for (size_t i = window; i < sums.size(); ++i) most = std::max(most, sums[i] - sums[i - window]);
  // The sums hold squares, so it is 10 times the logarithm and not 20.
  return 10 * std::log10(most / double(window));
}

// A mistake in any of them is a logged error, on which tests fail.
TEST(SoundTest, EverySoundOfTheGameIsAsLoudAsItSaysAndStartsAndEndsWithoutAClick) {
  std::vector<std::string> paths = assetsIn("", ".sound.json"), music = assetsIn("", ".music.json");
  paths.insert(paths.end(), music.begin(), music.end());
  ASSERT_GT(paths.size(), 20u);
  for (const std::string& path : paths) {
    SCOPED_TRACE(path);
    SoundData data;
    data.path = path;
    data.read();
    bool loops = data.music || (data.recipe && data.recipe->loop);
    std::vector<Samples> takes = data.render();
    // The recipe's volume in dB, taken off the measured loudness: a volume of 0.5 is about -6, so
    // such an effect may measure from -22.5 to -15.5.
    double volume = 20 * std::log10(data.music ? data.music->volume : data.recipe->volume);
    EXPECT_NEAR(loudness(takes[0], data.music ? 3 : 0.1f) - volume, data.music ? -15 : -13, 3.5);
    for (const Samples& take : takes) {
      EXPECT_NEAR(float(take.size() / 2) / kSampleRate, data.length, 0.001f);
      int peak = 0, step = 0;
      for (size_t i = 0; i < take.size(); ++i) {
        peak = std::max(peak, std::abs(int(take[i])));
        // Left and right alternate, so the sample before on the same side is two back.
        if (i > 1) step = std::max(step, std::abs(take[i] - take[i - 2]));
      }
      EXPECT_LE(peak, data.music ? 31200 : 16423);  // many sounds play at once, but one song
      EXPECT_GT(peak, 1500);
      if (loops) {
        // The jump from the last left sample to the first may be half the largest step inside,
        // plus 10. More would be heard as a click at each turn.
        EXPECT_LE(std::abs(take.front() - take[take.size() - 2]), step / 2 + 10);
      } else {
        EXPECT_LE(std::abs(int(take.front())), 100);
        EXPECT_LE(std::abs(int(take.back())), 10);
      }
    }
  }
}

TEST(SoundTest, AHumGoesOnWhereItEndedWhateverItsPitch) {
  SoundRecipe recipe;
  recipe.length = 0.5f;
  recipe.loop = true;
  recipe.layers.resize(2);
  // Half a second holds 50.65 waves of this pitch and 1.65 turns of the vibrato, so the end
  // doesn't meet the start by itself.
  recipe.layers[0].pitch = vec2(101.3f);
  recipe.layers[0].vibrato = {3.3f, 0.5f};
  recipe.layers[0].lowpass = vec2(300);
  recipe.layers[1].wave = Wave::noise;
  recipe.layers[1].lowpass = vec2(200);
  Samples both = renderSound(recipe, 1.04f), samples;
  for (size_t i = 0; i < both.size(); i += 2) samples.push_back(both[i]);
  // Where it turns sharply, it clicks: the bend at the seam is no sharper than elsewhere.
  size_t n = samples.size();
  // How far the middle of three samples lies off a straight line, doubled. The indices wrap
  // around, so n - 2 and n - 1 look across the seam.
  auto bend = [&](size_t i) { return std::abs(samples[i % n] - 2 * samples[(i + 1) % n] + samples[(i + 2) % n]); };
  int most = 0;
  for (size_t i = 0; i + 2 < n; ++i) most = std::max(most, bend(i));
  EXPECT_LE(bend(n - 2), most);
  EXPECT_LE(bend(n - 1), most);
  // Rendering again gives the same samples, even with noise in it.
  EXPECT_EQ(both, renderSound(recipe, 1.04f));
}

TEST(SoundTest, AMistakeInARecipeNamesItsPlace) {
  struct Case {
    const char *file, *text, *message;
  };
  for (const Case& c : {
           Case{"a.sound.json", R"({"layers": [{}, {"atack": 1}]})",
                "a.sound.json: layers[1]: SoundLayer has no field \"atack\"; did you mean \"attack\"?"},
           Case{"a.sound.json", R"({"layers": [{"wave": "sinus"}]})", "layers[0].wave: unknown name \"sinus\"; did you mean \"sine\"?"},
           Case{"a.sound.json", R"({"layers": [{"pitch": 0}]})", "layers[0].pitch: must be 10 to 15000"},
           Case{"a.sound.json", R"({"layers": [{"notes": "C4 H4"}]})", "layers[0].notes: \"H4\" is no note"},
           Case{"a.sound.json", R"({"length": 1})", "a sound needs layers"},
           Case{"a.music.json", R"({"instruments": {"lead": {}}, "patterns": {"a": {"lead": "x", "leed": "x"}}, "song": "a"})",
                "patterns.a: there is no instrument \"leed\"; did you mean \"lead\"?"},
           Case{"a.music.json", R"({"instruments": {"lead": {}}, "patterns": {"verse": {"lead": "x"}}, "song": "verse vers"})",
                "song: there is no pattern \"vers\"; did you mean \"verse\"?"},
       }) {
    SoundData data;
    data.read(parseJson(c.text, c.file), c.file);
    EXPECT_NE(takeErrors().find(c.message), std::string::npos) << c.message;
    EXPECT_FALSE(data.render().empty());  // what could be read still plays
  }
  // An unknown name gives a sound of no length and a logged hint, not a failure.
  EXPECT_EQ(Sound::named("Sounds/coim").length(), 0);
  EXPECT_NE(takeErrors().find("did you mean \"Sounds/coin\"?"), std::string::npos);
}
