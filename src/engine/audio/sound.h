// A sound by its resource path: "Sounds/coin" is the recipe assets/Sounds/coin.sound.json, and "Sounds/menu" the music menu.music.json.
// The handle is small and free to copy; the recipe is read when it is first asked for. A SoundSource (mixer.h) plays it.
#pragma once
#include "engine/core/basics.h"

class Ahead;
struct SoundData;

class Sound {
 public:
  static constexpr const char* kKind = "sound";

  Sound() = default;
  static Sound named(std::string_view path);
  static bool exists(std::string_view path);

  explicit operator bool() const { return data != nullptr; }
  bool operator==(const Sound&) const = default;
  const std::string& path() const;
  float length() const;  // seconds; 0 for none
  void readAhead(Ahead&) const { length(); }

 private:
  friend class Mixer;
  SoundData* data = nullptr;
};
