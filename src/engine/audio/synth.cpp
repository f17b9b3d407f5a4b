#include "engine/audio/synth.h"

#include <iterator>
#include <span>

namespace {
constexpr int kBlock = 32;                         // samples between two looks at glides and envelopes
constexpr float kPeak = 0.5f, kMusicPeak = 0.95f;  // many sounds play at once, but one song, and at half its volume
constexpr float kLoudness = 0.18f;                 // of a sound whose volume is 1

// Follows from the place alone, so that a loop meets the same noise each time round.
float noiseAt(uint32_t seed, uint32_t i) {
  uint32_t x = (i + seed * 0x9e3779b9u) * 0x85ebca6bu;
  x = (x ^ (x >> 15)) * 0x2c1b3c6du;
  x = (x ^ (x >> 12)) * 0x297a2d39u;
  return float(int32_t(x ^ (x >> 15))) / 2147483648.0f;
}

// A state variable filter, as A. Simper derived it for trapezoidal integration: stable however fast it is swept.
struct Filter {
  float g = 0, k = 1, a = 0, s1 = 0, s2 = 0;
  float low = 0, band = 0, high = 0;

  void set(float hz, float resonance) {
    g = std::tan(kPi * std::clamp(hz, 10.0f, kSampleRate * 0.45f) / kSampleRate);
    k = 1.4f - 1.3f * resonance;
    a = 1 / (1 + g * (g + k));
  }
  void run(float x) {
    high = (x - (g + k) * s1 - s2) * a;
    band = g * high + s1;
    low = g * band + s2;
    s1 = g * high + band;
    s2 = g * band + low;
  }
};

// Rounds the corner that a saw or square has at the start of a cycle; a plain one sounds shrill.
float corner(float phase, float step) {
  if (phase < step) return phase = phase / step, phase + phase - phase * phase - 1;
  if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
  return 0;
}
float waveAt(Wave wave, float phase, float step) {
  switch (wave) {
    case Wave::sine:
      return std::sin(2 * kPi * phase);
    case Wave::triangle:
      return 1 - 4 * std::abs(phase - 0.5f);
    case Wave::saw:
      return 2 * phase - 1 - corner(phase, step);
    case Wave::square: {
      float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
      return (phase < 0.5f ? 1 : -1) + corner(phase, step) - corner(half, step);
    }
    case Wave::noise:
      break;
  }
  return 0;
}

// Fast at first, as what is struck or fired falls.
float glide(vec2 from, float time, float seconds) {
  if (from.x == from.y || time >= seconds) return from.y;
  float x = time / seconds;
  return from.x * std::pow(from.y / from.x, x * (2 - x));
}
float fall(float x) {
  constexpr float end = 0.0067379f;  // e^-5
  return x >= 1 ? 0 : (std::exp(-5 * x) - end) / (1 - end);
}

class NotePlayer {
 public:
  // The samples go around the end when `wraps`; else they end there. `tint` moves the filters: noise has no other pitch.
  NotePlayer(const SoundLayer& layer, std::vector<float>& out, bool wraps, uint32_t seed, float tint = 1)
      : l(layer), out(out), wraps(wraps), seed(seed), tint(tint) {}

  void play(int start, float seconds, float pitch, float volume) {
    held = l.hold > 0 ? l.hold : seconds;
    ringsOut = l.sustain == 0 && l.hold == 0;
    float length = ringsOut ? l.attack + l.decay : held + l.release;
    reset(pitch, volume);
    int count = int((length + 0.01f) * kSampleRate);  // the filters ring a little longer
    if (!wraps) count = std::min(count, int(out.size()) - start);
    for (int i = 0; i < count; i += kBlock) {
      prepare(float(i) / kSampleRate);
      float level = envelope(float(i) / kSampleRate), step = (envelope(float(i + kBlock) / kSampleRate) - level) / kBlock;
      for (int j = i; j < std::min(i + kBlock, count); ++j, level += step) out[size_t(start + j) % out.size()] += sample(start + j, level);
    }
  }
  // A hum without start or end: all that turns in it fits the loop a whole number of times. The first round only settles the filters.
  void hum(float pitch) {
    drone = true;
    reset(pitch, 1);
    int size = int(out.size());
    for (int i = 0; i < 2 * size; i += kBlock) {
      prepare(float(i % size) / kSampleRate);
      for (int j = i; j < i + kBlock; ++j) {
        float value = sample(j % size, 1);
        if (j >= size) out[j - size] += value;
      }
    }
  }

 private:
  void reset(float pitch, float v) {
    scale = pitch;
    volume = v;
    phase = twin = bend = 0;
    low = high = band = {};
  }
  double whole(double hz) const {
    double seconds = double(out.size()) / kSampleRate;
    return drone && hz > 0 ? std::max(1.0, std::round(hz * seconds)) / seconds : hz;
  }
  float envelope(float t) const {
    if (t < 0) return 0;
    float level = t < l.attack ? t / l.attack : l.sustain + (1 - l.sustain) * fall((t - l.attack) / l.decay);
    if (!ringsOut && t > held) level *= fall((t - held) / l.release);
    return level;
  }
  void prepare(float t) {
    double hz = whole(drone ? l.pitch.y * scale : glide(l.pitch, t, l.slide) * scale);
    double wobble = l.vibrato.x > 0 ? 1 + 0.0578 * l.vibrato.y * std::sin(2 * kPi * whole(l.vibrato.x) * t) : 1;
    step = hz * wobble / kSampleRate;
    twinStep = whole(hz * std::exp2(l.detune / 1200)) * wobble / kSampleRate;
    bendStep = whole(hz * l.fm.x) * wobble / kSampleRate;
    auto set = [&](Filter& filter, vec2 range) {
      if (range.y > 0) filter.set((drone ? range.y : glide(range, t, l.sweep)) * tint, l.resonance);
    };
    set(low, l.lowpass);
    set(high, l.highpass);
    set(band, l.bandpass);
  }
  static void turn(double& phase, double step) {
    phase += step;
    phase -= std::floor(phase);
  }
  float oscillate(float level) {
    double shift = 0;
    if (l.fm.y > 0) {
      shift = l.fm.y * level * std::sin(2 * kPi * float(bend)) / (2 * kPi);
      turn(bend, bendStep);
    }
    auto at = [&](double p) { return waveAt(l.wave, float(p + shift - std::floor(p + shift)), float(step)); };
    float value = at(phase);
    turn(phase, step);
    if (l.detune != 0) {
      value = (value + at(twin)) * 0.5f;
      turn(twin, twinStep);
    }
    return value;
  }
  float sample(int i, float level) {
    float value = (l.wave == Wave::noise ? noiseAt(seed, uint32_t(i)) : oscillate(level)) * level;
    if (l.drive > 0) value = std::tanh(value * l.drive) / std::tanh(l.drive);
    if (l.lowpass.y > 0) low.run(value), value = low.low;
    if (l.highpass.y > 0) high.run(value), value = high.high;
    if (l.bandpass.y > 0) band.run(value), value = band.band * band.k;
    return value * volume;
  }

  const SoundLayer& l;
  std::vector<float>& out;
  bool wraps, drone = false, ringsOut = true;
  uint32_t seed;
  float tint, scale = 1, volume = 1, held = 0;
  double phase = 0, twin = 0, bend = 0, step = 0, twinStep = 0, bendStep = 0;
  Filter low, high, band;
};

void playNotes(NotePlayer& player, const SoundLayer& layer, const std::vector<Note>& notes, double samplesPerStep, int offset, float pitch,
               int stepsPerBeat) {
  for (const Note& note : notes) {
    float accent = note.step % stepsPerBeat == 0 ? 1 : note.step * 2 % stepsPerBeat == 0 ? 0.85f : 0.7f;
    float seconds = float(note.steps * samplesPerStep / kSampleRate);
    float own = note.pitch > 0 ? note.pitch / layer.pitch.y : 1;
    player.play(offset + int(std::lround(note.step * samplesPerStep)), seconds, own * pitch, accent);
  }
}

void addEcho(std::vector<float>& sound, vec2 echo, bool wraps) {
  int delay = int(echo.x * kSampleRate), size = int(sound.size());
  if (delay <= 0 || delay >= size || echo.y <= 0) return;
  if (!wraps) {
    for (int i = delay; i < size; ++i) sound[i] += echo.y * sound[i - delay];
    return;
  }
  std::vector<float> dry = sound;
  for (int round = 0; round < 3; ++round)  // what came around the end comes back too
    for (int i = 0; i < size; ++i) sound[i] = dry[i] + echo.y * sound[i < delay ? i - delay + size : i - delay];
}

// What both ears hear, and what the room is told.
struct Stage {
  Stage(size_t size) : left(size), right(size), sent(size) {}

  void add(const std::vector<float>& sound, const SoundLayer& layer) {
    float angle = (layer.pan + 1) * kPi / 4, toLeft = layer.volume * std::cos(angle) * kRoot,
          toRight = layer.volume * std::sin(angle) * kRoot;
    for (size_t i = 0; i < sound.size(); ++i) {
      left[i] += sound[i] * toLeft;
      right[i] += sound[i] * toRight;
    }
    if (layer.room <= 0) return;
    for (size_t i = 0; i < sound.size(); ++i) sent[i] += sound[i] * layer.volume * layer.room;
    hasRoom = true;
  }
  // Eight echoes feed each other and get darker with each round; every other one is heard on the left. Loops are run twice, so that what
  // rings at their end is heard at their start.
  void addRoom(bool wraps) {
    if (!hasRoom) return;
    constexpr int kDelays[] = {1259, 1447, 1693, 1907, 2179, 2417, 2719, 3037};  // samples
    constexpr float kSeconds = 1.3f;                                             // until it is 60 dB lower
    std::vector<float> lines[8];
    float keeps[8], dark[8] = {}, heard[8];
    size_t places[8] = {};
    for (int k = 0; k < 8; ++k) lines[k].assign(kDelays[k], 0), keeps[k] = std::pow(10.0f, -3 * kDelays[k] / (kSeconds * kSampleRate));
    for (int round = wraps ? 0 : 1; round < 2; ++round)
      for (size_t i = 0; i < sent.size(); ++i) {
        float sum = 0;
        for (int k = 0; k < 8; ++k) {
          dark[k] += 0.45f * (lines[k][places[k]] - dark[k]);
          heard[k] = dark[k] * keeps[k];
          sum += heard[k];
        }
        for (int k = 0; k < 8; ++k) {
          lines[k][places[k]] = sent[i] + heard[k] - sum / 4;
          if (++places[k] == lines[k].size()) places[k] = 0;
        }
        if (round == 0) continue;
        left[i] += 0.5f * (heard[0] - heard[2] + heard[4] - heard[6]);
        right[i] += 0.5f * (heard[1] - heard[3] + heard[5] - heard[7]);
      }
  }

  std::vector<float> left, right;

 private:
  static constexpr float kRoot = 1.41421356f;  // in the middle, both ears hear all of it
  std::vector<float> sent;
  bool hasRoom = false;
};

// Lets through what is above the given pitch, gently. Loops are run twice, so that their end meets their start.
std::vector<float> above(float hz, const std::vector<float>& sound, bool wraps) {
  float keep = 1 - 2 * kPi * hz / kSampleRate, last = 0, value = 0;
  std::vector<float> out(sound.size());
  for (int round = wraps ? 0 : 1; round < 2; ++round)
    for (size_t i = 0; i < sound.size(); ++i) {
      value = keep * value + sound[i] - last;
      last = sound[i];
      out[i] = value;
    }
  return out;
}

// How loud it seems at its loudest, on speakers that have little bass: the ear adds up a tenth of a second, and music is judged as a whole.
float loudness(const Stage& stage, bool wraps, float seconds) {
  std::vector<float> left = above(150, stage.left, wraps), right = above(150, stage.right, wraps);
  size_t window = size_t(seconds * kSampleRate), hop = window / 4;
  double most = 0;
  for (size_t from = 0; from == 0 || from + window <= left.size(); from += hop) {
    double sum = 0;
    for (size_t i = from; i < std::min(left.size(), from + window); ++i) sum += left[i] * left[i] + right[i] * right[i];
    most = std::max(most, sum / double(2 * window));
  }
  return float(std::sqrt(most));
}

float soften(float x, float most) {  // bends what would be too loud
  float knee = 0.6f * most, over = std::abs(x) - knee;
  return over <= 0 ? x : std::copysign(knee + (most - knee) * std::tanh(over / (most - knee)), x);
}

// Rounds off the end and brings the sound to its level, so that equal volumes seem equally loud, whatever they are made of.
Samples finish(Stage& stage, float volume, bool wraps, float judged, float most) {
  stage.addRoom(wraps);
  float peak = 1e-6f;
  for (std::vector<float>* side : {&stage.left, &stage.right}) {
    std::vector<float>& sound = *side = above(20, *side, wraps);
    if (!wraps) {
      size_t end = std::min(sound.size() / 4, size_t(0.03f * kSampleRate));
      for (size_t i = 0; i < end; ++i) {
        float x = float(i) / float(end);
        sound[sound.size() - 1 - i] *= x * x * (3 - 2 * x);
      }
    }
    for (float s : sound) peak = std::max(peak, std::abs(s));
  }
  float gain = volume * std::min(kLoudness / std::max(1e-6f, loudness(stage, wraps, judged)), 2.5f * most / peak);
  Samples samples(2 * stage.left.size());
  auto sample = [&](float value) { return int16_t(std::lround(soften(value * gain, most) * 32767)); };
  for (size_t i = 0; i < stage.left.size(); ++i) {
    samples[2 * i] = sample(stage.left[i]);
    samples[2 * i + 1] = sample(stage.right[i]);
  }
  return samples;
}

float notePitch(const std::string& name) {  // 0 when it is none
  static constexpr int kSemitones[] = {9, 11, 0, 2, 4, 5, 7};
  if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return 0;
  size_t at = 1;
  int semitone = kSemitones[name[0] - 'A'];
  if (name[at] == '#')
    ++semitone, ++at;
  else if (name[at] == 'b')
    --semitone, ++at;
  if (at + 1 != name.size() || name[at] < '0' || name[at] > '8') return 0;
  return 440 * std::exp2(float(semitone - 9 + 12 * (name[at] - '4')) / 12);
}
}  // namespace

int readNotes(const std::string& text, std::vector<Note>& notes, std::string& wrong) {
  std::istringstream words(text);
  std::string word;
  int step = 0;
  size_t sounding = notes.size();  // the first of those that a "-" makes longer
  while (words >> word) {
    if (word == "|") continue;
    if (word == "-") {
      for (size_t i = sounding; i < notes.size(); ++i) ++notes[i].steps;
    } else {
      sounding = notes.size();
      std::istringstream chord(word);
      for (std::string name; word != "." && std::getline(chord, name, '+');) {
        float pitch = notePitch(name);
        if (pitch == 0 && name != "x") return wrong = word, -1;
        notes.push_back({step, 1, pitch});
      }
    }
    ++step;
  }
  return step;
}

Samples renderSound(const SoundRecipe& recipe, float pitch) {
  int size = std::max(1, int(recipe.length * kSampleRate) / kBlock) * kBlock;
  Stage stage(size);
  std::vector<float> one;
  uint32_t seed = uint32_t(pitch * 1000);  // each take has noise of its own
  for (const SoundLayer& layer : recipe.layers) {
    one.assign(size, 0);
    NotePlayer player(layer, one, recipe.loop, ++seed, pitch);
    std::vector<Note> notes;
    std::string wrong;
    int steps = readNotes(layer.notes, notes, wrong), start = int(layer.at * kSampleRate);
    if (!notes.empty()) {
      playNotes(player, layer, notes, recipe.loop ? double(size) / steps : layer.beat * kSampleRate, start, pitch, 1);
    } else if (recipe.loop) {
      player.hum(pitch);
    } else {
      player.play(start, recipe.length - layer.at - layer.release, pitch, 1);
    }
    addEcho(one, layer.echo, recipe.loop);
    stage.add(one, layer);
  }
  return finish(stage, recipe.volume, recipe.loop, 0.1f, kPeak);
}

static std::vector<std::string> wordsOf(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}
// The patterns of a song, those that sound together as one.
static std::vector<std::map<std::string, std::string>> partsOf(const MusicRecipe& recipe) {
  std::vector<std::map<std::string, std::string>> all;
  for (const std::string& word : wordsOf(recipe.song)) {
    std::istringstream names(word);
    std::map<std::string, std::string>& together = all.emplace_back();
    for (std::string name; std::getline(names, name, '+');)
      if (auto pattern = recipe.patterns.find(name); pattern != recipe.patterns.end())
        together.insert(pattern->second.begin(), pattern->second.end());
  }
  return all;
}
static int stepsOf(const std::map<std::string, std::string>& parts) {
  int most = 0;
  std::vector<Note> notes;
  std::string wrong;
  for (auto& [instrument, text] : parts) most = std::max(most, readNotes(text, notes, wrong));
  return most;
}
int countSteps(const MusicRecipe& recipe) {
  int steps = 0;
  for (auto& parts : partsOf(recipe)) steps += stepsOf(parts);
  return steps;
}

// What an instrument plays in the whole song. A part that is shorter than its pattern starts over.
static std::vector<Note> notesOf(const MusicRecipe& recipe, const std::string& instrument) {
  std::vector<Note> all;
  int at = 0;
  for (auto& parts : partsOf(recipe)) {
    int length = stepsOf(parts);
    std::vector<Note> notes;
    std::string wrong;
    auto part = parts.find(instrument);
    int steps = part == parts.end() ? 0 : readNotes(part->second, notes, wrong);
    for (int from = 0; steps > 0 && from < length; from += steps)
      for (const Note& note : notes)
        if (from + note.step < length) all.push_back({at + from + note.step, note.steps, note.pitch});
    at += length;
  }
  return all;
}

Samples renderMusic(const MusicRecipe& recipe) {
  double samplesPerStep = 60.0 / recipe.tempo / recipe.steps * kSampleRate;
  Stage stage(std::max(1, int(std::lround(countSteps(recipe) * samplesPerStep))));
  std::vector<float> one;
  uint32_t seed = 0;
  for (auto& [name, layer] : recipe.instruments) {
    one.assign(stage.left.size(), 0);
    NotePlayer player(layer, one, true, ++seed);
    playNotes(player, layer, notesOf(recipe, name), samplesPerStep, 0, 1, recipe.steps);
    addEcho(one, layer.echo, true);
    stage.add(one, layer);
  }
  return finish(stage, recipe.volume, true, 3, kMusicPeak);
}
