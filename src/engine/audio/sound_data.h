// What stands behind a Sound: its recipe, and for the mixer the samples that are made of it.
#pragma once
#include <array>
#include <optional>
#include <thread>

#include "engine/audio/recipe.h"
#include "engine/audio/synth.h"
#include "engine/core/type.h"

struct Mix_Chunk;

struct SoundData {
  std::string path;
  bool known = false;  // the recipe was read, or found missing
  float length = 0;
  std::optional<SoundRecipe> recipe;
  std::optional<MusicRecipe> music;

  // Made on a thread of its own, so that no frame waits: the plain one, and others a little higher and lower, more of what is
  // short and often heard.
  enum { none, making, ready } state = none;
  std::thread maker;
  std::vector<Samples> takes;
  std::vector<Mix_Chunk*> chunks;
  int lastTake = 0;
  double lastStart = -1;

  void read();                                           // once
  void read(const Json& json, const std::string& file);  // under assets/; its ending tells what it is
  std::vector<Samples> render() const;
};
