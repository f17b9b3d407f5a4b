/*
 * Looks up a sound's data by path, reads its JSON recipe, brings the values within bounds and
 * renders the samples. Handles point into one table, so equal paths share one entry, and naming a
 * sound reads no file: the first call of read() does, for instance through length(). The file's
 * ending decides between a music and an effect recipe; Checker goes over it before the length is
 * worked out. render() uses only what read() has stored and returns nothing if neither recipe is
 * there.
 */
#include "engine/audio/sound.h"

#include "engine/audio/sound_data.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"

ENUM(Wave, sine, triangle, square, saw, noise)
RECORD(SoundLayer, wave, volume, at, pitch, slide, vibrato, fm, detune, attack, decay, sustain, release, hold, lowpass, highpass, bandpass,
       sweep, resonance, drive, echo, room, pan, notes, beat)
RECORD(SoundRecipe, length, volume, vary, loop, layers)
RECORD(MusicRecipe, tempo, steps, volume, instruments, patterns, song)

// --- what a recipe may say ---------------------------------------------------------------------------------------------------------------
namespace {
// Reports a value that is out of bounds and also replaces it, so that the synth can go on with the
// recipe. The lower limits above zero matter there: glide() divides by the first pitch, envelope()
// by attack, decay and release.
class Checker {
 public:
  explicit Checker(Reader& reader) : reader(reader) {}

  // The place stays on the reader's stack only while call runs, so nested calls build up a path
  // such as layers, [0], pitch for a problem reported within.
  template <class Call>
  void inside(const std::string& place, Call call) {
    reader.place.push_back(place);
    call();
    reader.place.pop_back();
  }
  void limit(const char* field, float& value, float least, float most) {
    if (value >= least && value <= most) return;
    inside(field, [&] { reader.problem("must be " + text(least) + " to " + text(most)); });
    // A NaN fails both comparisons above and one here, so it ends up as the least value.
    value = value > most ? most : least;
  }
  void limit(const char* field, vec2& value, float least, float most) {
    vec2 before = value;
    value = glm::clamp(value, least, most);
    if (before != value) inside(field, [&] { reader.problem("must be " + text(least) + " to " + text(most)); });
  }
  // Only a pair of two zeros counts as none. {0, 500} becomes {20, 500}, since a glide can't start
  // from 0.
  void range(const char* field, vec2& value) {  // of a filter: may be none
    if (value != vec2(0)) limit(field, value, 20, 20000);
  }
  // One bad word empties the whole text. The layer of an effect then sounds as if it had no notes,
  // and a part in a pattern adds no steps.
  void notes(std::string& words) {
    std::vector<Note> notes;
    std::string wrong;
    if (readNotes(words, notes, wrong) >= 0) return;
    reader.problem("\"" + wrong + "\" is no note; C4, A#3 and C4+E4 are, and - . x |");
    words.clear();
  }
  void layer(SoundLayer& l) {
    limit("volume", l.volume, 0, 10);
    limit("at", l.at, 0, 60);
    limit("pitch", l.pitch, 10, 15000);
    limit("slide", l.slide, 0, 60);
    limit("vibrato", l.vibrato, 0, 100);
    limit("fm", l.fm, 0, 50);
    limit("detune", l.detune, -1200, 1200);
    limit("attack", l.attack, 0.001f, 60);  // none at all would click
    limit("decay", l.decay, 0.001f, 60);
    limit("sustain", l.sustain, 0, 1);
    limit("release", l.release, 0.001f, 60);
    limit("hold", l.hold, 0, 60);
    range("lowpass", l.lowpass);
    range("highpass", l.highpass);
    range("bandpass", l.bandpass);
    limit("sweep", l.sweep, 0, 60);
    limit("resonance", l.resonance, 0, 1);
    limit("drive", l.drive, 0, 50);
    limit("echo", l.echo, 0, 5);
    limit("room", l.room, 0, 2);
    limit("pan", l.pan, -1, 1);
    limit("beat", l.beat, 0.01f, 10);
    // The line above allows both numbers up to 5, which suits the seconds. The share has to stay
    // below 1 for echoes to die away: at 0.9 they come back at 0.9, 0.81, 0.73.
    if (l.echo.y > 0.9f) inside("echo", [&] { reader.problem("the second number must be at most 0.9"), l.echo.y = 0.9f; });
    inside("notes", [&] { notes(l.notes); });
  }
  void sound(SoundRecipe& recipe) {
    limit("length", recipe.length, 0.02f, 60);
    limit("volume", recipe.volume, 0, 1);
    limit("vary", recipe.vary, 0, 0.5f);
    if (recipe.layers.empty()) reader.problem("a sound needs layers");
    for (size_t i = 0; i < recipe.layers.size(); ++i)
      inside("layers", [&] { inside("[" + std::to_string(i) + "]", [&] { layer(recipe.layers[i]); }); });
  }
  void music(MusicRecipe& recipe) {
    limit("tempo", recipe.tempo, 20, 400);
    limit("volume", recipe.volume, 0, 1);
    // A whole number, which limit() can't take by reference; a wrong one becomes the default 2,
    // not the nearest bound.
    if (recipe.steps < 1 || recipe.steps > 16) inside("steps", [&] { reader.problem("must be 1 to 16"), recipe.steps = 2; });
    for (auto& [name, instrument] : recipe.instruments)
      inside("instruments", [&] {
        inside(name, [&] {
          if (!instrument.notes.empty()) reader.problem("an instrument's notes are written in the patterns");
          layer(instrument);
        });
      });
    for (auto& [name, pattern] : recipe.patterns)
      for (auto& [instrument, part] : pattern)
        inside("patterns", [&] {
          inside(name, [&] {
            known(recipe.instruments, "instrument", instrument);
            inside(instrument, [&] { notes(part); });
          });
        });
    // Words are split at spaces, then at +, so "intro verse+drums" looks up intro, verse and
    // drums. An unknown name is only reported; partsOf() passes over it.
    inside("song", [&] {
      std::istringstream words(recipe.song);
      for (std::string word, name; words >> word;)
        for (std::istringstream names(word); std::getline(names, name, '+');) known(recipe.patterns, "pattern", name);
    });
    // Comes last because notes() may have emptied parts above, and those no longer count.
    if (countSteps(recipe) == 0) reader.problem("there is nothing to play");
  }

 private:
  static std::string text(float value) {
    std::ostringstream out;
    out << value;
    return out.str();
  }
  template <class Map>
  void known(const Map& map, const std::string& kind, const std::string& name) {
    if (map.count(name)) return;
    std::vector<std::string> names;
    for (auto& [each, value] : map) names.push_back(each);
    reader.problem("there is no " + kind + " \"" + name + "\"" + closestName(name, names));
  }
  Reader& reader;
};
}  // namespace

// --- the handle --------------------------------------------------------------------------------------------------------------------------
static std::map<std::string, SoundData, std::less<>>& sounds() {
  static auto& all = *new std::map<std::string, SoundData, std::less<>>;  // never freed: sources in static storage may still refer to it
  return all;
}

Sound Sound::named(std::string_view path) {
  Sound sound;
  if (path.empty()) return sound;
  auto at = sounds().find(path);
  if (at == sounds().end()) {
    at = sounds().try_emplace(std::string(path)).first;
    at->second.path = path;
  }
  // A map's entries stay where they are when others are added, so the pointer remains good, and
  // two handles for the same path compare equal.
  sound.data = &at->second;
  return sound;
}
bool Sound::exists(std::string_view path) { return !assetFile(path, {".sound.json", ".music.json"}).empty(); }

const std::string& Sound::path() const {
  static const std::string none;
  return data ? data->path : none;
}
float Sound::length() const {
  if (!data) return 0;
  data->read();
  return data->length;
}

void SoundData::read() {
  // Set before anything can fail, so a missing or unreadable file is tried once and the length
  // stays 0 from then on.
  if (std::exchange(known, true)) return;
  std::string file = assetFile(path, {".sound.json", ".music.json"});
  if (file.empty()) {
    std::vector<std::string> paths = assetsIn("", ".sound.json"), more = assetsIn("", ".music.json");
    paths.insert(paths.end(), more.begin(), more.end());
    return logError("there is no sound \"" + path + "\"" + closestName(path, paths));
  }
  Json json = readJsonFile(file);
  if (!json.is_null()) read(json, file.substr(assetFolder().size() + 1));
}
void SoundData::read(const Json& json, const std::string& file) {
  Reader reader(file);
  if (file.ends_with(".music.json")) {
    typeOf<MusicRecipe>().read(&music.emplace(), json, reader);
    Checker(reader).music(*music);
    // Needs the checked tempo and steps, as it divides by both. 32 steps at 120 beats a minute and
    // 2 steps a beat last 32 * 60 / 120 / 2 = 8 seconds.
    length = float(countSteps(*music)) * 60 / music->tempo / float(music->steps);
  } else {
    typeOf<SoundRecipe>().read(&recipe.emplace(), json, reader);
    Checker(reader).sound(*recipe);
    length = recipe->length;
  }
}

std::vector<Samples> SoundData::render() const {
  std::vector<Samples> made;
  if (music) made.push_back(renderMusic(*music));
  if (!recipe) return made;
  made.push_back(renderSound(*recipe));
  if (recipe->vary <= 0) return made;
  // The plain take is already in, so the first two shares always pass the size test and the last
  // two only for sounds under 0.7 seconds: 3 takes or 5. With vary at 0.04 the pitches are 1,
  // 0.96, 1.04, then 0.98 and 1.02.
  for (float share : {-1.0f, 1.0f, -0.5f, 0.5f})
    if (made.size() < 3 || length < 0.7f) made.push_back(renderSound(*recipe, 1 + share * recipe->vary));
  return made;
}
