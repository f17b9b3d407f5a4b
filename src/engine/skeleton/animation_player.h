// Plays the animations of one set on several tracks, each laid over those below it, and tells how the parts stand.
// It knows no object: every skeleton and every ClipPlayer holds one.
#pragma once
#include "engine/skeleton/animation.h"

// One animation on a track, from the call that asked for it until another has taken over.
struct TrackEntry {
  std::string name;  // empty for the empty animation
  float time = 0;    // within the animation
  float end = 0;     // the animation's length
  float timeScale = 1;
  float mix = 0;  // seconds that it takes over from what the track showed before; may be changed right after play
  bool loop = false;
  std::unique_ptr<TrackEntry> next;  // starts when this one ends; when it loops, at the end of the round

  bool finished() const { return !loop && time >= end; }

 private:
  friend class AnimationPlayer;
  const Animation* animation = nullptr;
  std::unique_ptr<TrackEntry> from;  // what it takes over from
  float mixed = 0;                   // seconds since it began to
  size_t nextEvent = 0;
  bool over = false;  // its end was told
};

class AnimationPlayer {
 public:
  void use(const AnimationSet& set, const std::string& nameForMessages);  // clears all tracks

  // None, with a warning, when there is no such animation. The entry is valid until the track moves on: read it at once.
  TrackEntry* play(std::string_view name, bool loop = false, float timeScale = 1, int track = 0, bool playAfter = false);
  void playEmpty(int track, float mix);  // fades to the tracks below; then the track is clear
  void clear(int track);
  void clearAll() { tracks.clear(); }
  TrackEntry* current(int track = 0) const;
  const Animation* find(std::string_view name) const { return set ? set->find(name) : nullptr; }
  float length(std::string_view name) const;  // 0 when there is no such animation

  // What came up on the way. The owner raises it afterwards, as listeners may well play something else.
  struct Happening {
    const std::string* name;
    bool end;    // the animation of this name is over; else an event
    float left;  // seconds until the animation that it came from is over
  };
  using Happenings = std::vector<Happening>;
  void advance(float seconds, Happenings& happenings);
  void apply(Pose& pose) const;
  bool moving() const;  // false when time changes nothing

 private:
  std::unique_ptr<TrackEntry>& track(int number);
  static void begin(std::unique_ptr<TrackEntry>& track, std::unique_ptr<TrackEntry> entry);
  static float run(TrackEntry& entry, float seconds, Happenings* happenings);
  static void applyEntry(const TrackEntry& entry, Pose& pose);

  const AnimationSet* set = nullptr;
  std::string setName;
  std::vector<std::unique_ptr<TrackEntry>> tracks;
};

// The seconds since the last frame: of game time, or of real time, which goes on while the game is frozen.
class FrameSeconds {
 public:
  float get(float gameSeconds, bool realTime);

 private:
  double last = 0;
  int64_t frame = -1;
};
