#include "engine/audio/sound.h"

#include <gtest/gtest.h>

#include "engine/audio/sound_data.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"

// A mistake in any of them is a logged error, on which tests fail.
TEST(SoundTest, EverySoundOfTheGameIsWithinLevelAndStartsAndEndsWithoutAClick) {
  std::vector<std::string> paths = assetsIn("", ".sound.json"), music = assetsIn("", ".music.json");
  paths.insert(paths.end(), music.begin(), music.end());
  ASSERT_GT(paths.size(), 20u);
  for (const std::string& path : paths) {
    SCOPED_TRACE(path);
    SoundData data;
    data.path = path;
    data.read();
    bool loops = data.music || (data.recipe && data.recipe->loop);
    for (const Samples& take : data.render()) {
      EXPECT_NEAR(float(take.size()) / kSampleRate, data.length, 0.001f);
      int peak = 0, step = 0;
      for (size_t i = 0; i < take.size(); ++i) {
        peak = std::max(peak, std::abs(int(take[i])));
        if (i > 0) step = std::max(step, std::abs(take[i] - take[i - 1]));
      }
      EXPECT_LE(peak, 16423);  // -6 dB
      EXPECT_GT(peak, 1500);
      if (loops) {
        EXPECT_LE(std::abs(take.front() - take.back()), step / 2 + 10);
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
  recipe.layers[0].pitch = vec2(101.3f);
  recipe.layers[0].vibrato = {3.3f, 0.5f};
  recipe.layers[0].lowpass = vec2(300);
  recipe.layers[1].wave = Wave::noise;
  recipe.layers[1].lowpass = vec2(200);
  Samples samples = renderSound(recipe, 1.04f);
  // Where it turns sharply, it clicks: the bend at the seam is no sharper than elsewhere.
  size_t n = samples.size();
  auto bend = [&](size_t i) { return std::abs(samples[i % n] - 2 * samples[(i + 1) % n] + samples[(i + 2) % n]); };
  int most = 0;
  for (size_t i = 0; i + 2 < n; ++i) most = std::max(most, bend(i));
  EXPECT_LE(bend(n - 2), most);
  EXPECT_LE(bend(n - 1), most);
  EXPECT_EQ(samples, renderSound(recipe, 1.04f));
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
  EXPECT_EQ(Sound::named("Sounds/coim").length(), 0);
  EXPECT_NE(takeErrors().find("did you mean \"Sounds/coin\"?"), std::string::npos);
}
