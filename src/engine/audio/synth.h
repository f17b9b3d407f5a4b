// Turns recipes into samples. The same recipe always gives the same samples. Safe on any thread.
#pragma once
#include "engine/audio/recipe.h"

constexpr int kSampleRate = 44100;
using Samples = std::vector<int16_t>;  // left and right by turns

Samples renderSound(const SoundRecipe& recipe, float pitch = 1);
Samples renderMusic(const MusicRecipe& recipe);

struct Note {
  int step, steps;  // when it starts and how long it lasts
  float pitch;      // Hz; 0: the layer's own
};
// Reads "C4+E4+G4 - . x | A#3"; returns the number of steps, or -1 with the word that is no note in `wrong`.
int readNotes(const std::string& text, std::vector<Note>& notes, std::string& wrong);
int countSteps(const MusicRecipe& recipe);
