// What a sound's file says: see docs/sounds.md. Read by sound.cpp, turned into samples by synth.cpp.
#pragma once
#include <map>

#include "engine/core/basics.h"

enum class Wave { sine, triangle, square, saw, noise };

// Two numbers are the values at the start and at the end of a glide.
struct SoundLayer {
  Wave wave = Wave::sine;
  float volume = 1;  // beside the other layers
  float at = 0;      // seconds until it starts

  vec2 pitch{440, 440};  // Hz
  float slide = 0.1f;    // seconds from the first pitch to the second
  vec2 vibrato{0, 0};    // times a second, semitones
  vec2 fm{0, 0};         // a second sine bends the first: its pitch as a share of the layer's, and how much. Bells and metal
  float detune = 0;      // a twin that is so many hundredths of a semitone higher

  float attack = 0.002f, decay = 0.2f, sustain = 0, release = 0.05f;  // seconds, but for sustain: 0 to 1
  float hold = 0;                                                     // seconds until the release; 0: as long as the note

  vec2 lowpass{0, 0}, highpass{0, 0}, bandpass{0, 0};  // Hz; 0: none
  float sweep = 0.1f;                                  // seconds from the first of these to the second
  float resonance = 0;                                 // 0 to 1
  float drive = 0;                                     // 0 clean, 2 warm, 8 rough
  vec2 echo{0, 0};                                     // seconds, share that comes back
  float room = 0;                                      // share that the walls or hills throw back
  float pan = 0;                                       // -1 left, 1 right

  std::string notes;  // effects only: "C5 E5 - ."; without any, the layer sounds once
  float beat = 0.1f;  // seconds a note
};

struct SoundRecipe {
  float length = 0.5f;
  float volume = 1;    // beside the other sounds; 1 has its peak at -6 dB
  float vary = 0.04f;  // each play is this much higher or lower, or neither
  bool loop = false;   // what rings on at the end goes on at the start
  std::vector<SoundLayer> layers;
};

struct MusicRecipe {
  float tempo = 120;  // beats a minute
  int steps = 2;      // notes a beat
  float volume = 1;
  std::map<std::string, SoundLayer> instruments;
  std::map<std::string, std::map<std::string, std::string>> patterns;  // notes by instrument; shorter ones start over
  std::string song;                                                    // names of patterns; those joined by + sound together
};
