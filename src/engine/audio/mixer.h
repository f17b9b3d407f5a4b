// What plays sounds. Whoever makes a sound owns a SoundSource: the game has one each for music, effects, jingles and the engine's hum, and
// a unit with a sound of its own, as a laser's, has one as a member. A source that is destroyed falls silent.
//   music.loop = true;
//   music.setClip(Sound::named("Sounds/battle"));
//   if (!music.isPlaying()) music.play();
//   effects.playOnce(Sound::named("Sounds/coin"));
#pragma once
#include "engine/audio/sound.h"

class SoundSource {
 public:
  SoundSource();
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;

  bool loop = false;         // for the next play()
  bool goesOn = false;       // as music does. Other loops aren't heard while the game is frozen, and begin again after it
  void setClip(Sound clip);  // another one ends what the old one plays
  Sound clip() const { return clip_; }
  void setVolume(float volume);  // 0 to 1, at once
  float volume() const { return volume_; }

  void play();                                  // the clip, from its start
  void playOnce(Sound sound, float share = 1);  // on top of whatever plays here; share of the source's volume
  void stop();                                  // all of it
  bool isPlaying() const;

 private:
  friend class Mixer;
  struct Voice {
    Sound sound;
    float share;
    bool isClip, loops;
    double end;         // by the mixer's time
    uint32_t play = 0;  // the mixer's number for it once it is heard
    int channel = -1;
    bool waits = true;  // for the sound to be made, or for the app or the game to go on
  };
  void stop(bool (*which)(const Voice&));

  Sound clip_;
  float volume_ = 1;
  std::vector<Voice> voices;
};

// The device behind all sources. Until it is opened, and when there is none, everything behaves alike in silence: no sound is made, and
// isPlaying follows the clock and the lengths that the recipes tell.
class Mixer {
 public:
  Mixer();
  bool open();  // false, with a line in the log, when there is no device
  void close();

  void pause(bool paused);  // with the app: sounds go on where they were
  bool loopsOff = false;    // those that a pause silences, for as long as the player wants no sound

  std::function<double()> clock;  // in seconds; real time unless told otherwise

 private:
  friend class SoundSource;
  using Voice = SoundSource::Voice;

  double now() const;
  void followGame();  // each frame
  void add(SoundSource& source, Voice voice);
  void make(SoundData& data);
  void finish(SoundData& data);
  void startWaiting();
  bool silenced(const SoundSource& source, const Voice& voice) const { return loopsSilent_ && voice.loops && !source.goesOn; }
  void start(const SoundSource& source, Voice& voice);
  void end(const Voice& voice);
  bool heard(const Voice& voice) const;  // its channel may have gone to another one
  void applyVolume(const SoundSource& source, const Voice& voice);

  std::vector<SoundSource*> sources;
  std::vector<SoundData*> made;    // or being made
  std::vector<uint32_t> channels;  // the plays on them
  uint32_t plays = 0;
  bool open_ = false, paused_ = false, loopsSilent_ = false;
  double pausedAt_ = 0, lost_ = 0;  // time that passed in pauses doesn't count
};
Mixer& mixer();
