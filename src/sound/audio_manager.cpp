/*
 * Sends one-shot effects through PlaySFX, which asks the sound switch, while jingles, music and
 * the engine's hum each have a source of their own. Songs start in startMusic, which first drops a
 * waiting return to the menu music and ends a fade. With music off the chosen clip is still
 * stored, so switching it on can start it.
 */
#include "sound/audio_manager.h"

#include "base/saved.h"
#include "data/config_stats.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"

COMPONENT(AudioManager, Singleton<AudioManager>, playerHit, playerExplosion, enemyExplosion, bossExplosion, laserLoop, upgradeTank,
          evolveTank, slotMachine, BossWarning, tank_move, spin, receive, pickItem, startGame, fillHouse, target, open, close, match,
          breakShield, win2, lose2, impact, win, lose, main, button, coin, levelUp, tankShoot, impactOther, impactRifleLand,
          impactRifleMetal, ingame)

constexpr float kMusicVolume = 0.5f;
static const Saved<int> sound{"sound", 1};
static const Saved<int> battleSong{"battle_song", 0};
// Built on each call, not once like the two above, so the default follows cfDefaultDisableMusic as
// it stands at that moment.
static Saved<int> music() { return {"music", ConfigStats::cfDefaultDisableMusic ? 0 : 1}; }

AudioManager& audio() {
  static AudioManager& silent = *new AudioManager;  // without an object
  AudioManager* manager = AudioManager::IfExists();
  return manager ? *manager : silent;
}

bool AudioManager::soundEnable() const { return sound != 0; }
void AudioManager::setSoundEnable(bool on) {
  sound = on ? 1 : 0;
  // PlayLoop doesn't ask the switch; loops depend on this flag of the mixer.
  mixer().loopsOff = !on;
}
bool AudioManager::musicEnable() const { return music() != 0; }
void AudioManager::setMusicEnable(bool on) {
  music() = on ? 1 : 0;
  musicAudio.setVolume(on ? kMusicVolume : 0);
  if (on && musicAudio.clip() && !musicAudio.isPlaying()) musicAudio.play();  // what was asked for meanwhile
}

void AudioManager::onCreate() {
  Singleton::onCreate();
  mixer().loopsOff = !soundEnable();
  musicAudio.loop = musicAudio.goesOn = true;
  musicAudio.setVolume(musicEnable() ? kMusicVolume : 0);
  moveSoundFx.setClip(tank_move);
  anyButtonPressed().listen(*this, [this](Button&) { PlaySFX(button); });
}

void AudioManager::PlaySFX(Sound clip) {
  if (clip && object && soundEnable()) soundFx.playOnce(clip);
}
void AudioManager::PlayLoop(SoundSource& source, Sound clip) {
  if (!object) return;
  source.loop = true;
  source.setClip(clip);
  source.play();
}
void AudioManager::PlayPlayerHit() {
  constexpr float kPause = 0.25f;
  // The pause counts from the last hit let through: of hits at 10.0, 10.1 and 10.3 the first and
  // third pass. The start value -1 lets a hit at time 0 through.
  if (gameTime() - lastPlayerHit < kPause) return;
  lastPlayerHit = gameTime();
  PlaySFX(playerHit);
}
void AudioManager::PlayShootFx(int index) {
  if (index >= 0 && index < int(tankShoot.size())) PlaySFX(tankShoot[index]);
}
void AudioManager::PlayImpactRifleLand() {
  if (!impactRifleLand.empty()) PlaySFX(looksRandom().pick(impactRifleLand));
}
void AudioManager::PlayImpactRifleMetal() {
  if (!impactRifleMetal.empty()) PlaySFX(looksRandom().pick(impactRifleMetal));
}
void AudioManager::PlayImpact(const std::vector<int>& indices) {
  if (indices.empty() || !soundEnable()) return;
  int chosen = looksRandom().pick(indices);
  if (chosen >= 0 && chosen < int(impactOther.size())) PlaySFX(impactOther[chosen]);
}

// A run's end asks for one, and soon after its screen does: they don't play over each other. The menus' music follows, or the screens
// behind a run would be silent.
void AudioManager::playJingle(Sound clip) {
  if (!object || soundFx2.isPlaying()) return;
  StopMusicBackground();
  if (soundEnable()) soundFx2.playOnce(clip);
  // With sound off there is no jingle to wait for, so the delay is 0.
  later("Menus", soundEnable() ? clip.length() : 0, [this] { PlayUIBg(); });
}
void AudioManager::StopSoundFx() { soundFx2.stop(); }

void AudioManager::startMusic(Sound clip) {
  // Otherwise the delayed PlayUIBg of a jingle would replace the song asked for now.
  cancel("Menus");
  endFade();
  musicAudio.setClip(clip);  // another one ends the old one
  if (musicEnable() && !musicAudio.isPlaying()) musicAudio.play();
}
void AudioManager::endFade() {
  fade.stop();
  musicAudio.setVolume(musicEnable() ? kMusicVolume : 0);
}
void AudioManager::PlayUIBg() { startMusic(main); }
void AudioManager::PlayGameplayBg(int index) {
  if (index >= 0 && index < int(ingame.size())) startMusic(ingame[index]);
}
void AudioManager::PlayBattleBg() {
  constexpr int kFirst = 2;
  // With 7 entries there are 4 battle songs, at 2 to 5, since 0, 1 and the last are kept out. A
  // saved 3 plays entry 5 and stores 0 for the next time; the clamp covers a number saved with a
  // longer list.
  int songs = int(ingame.size()) - kFirst - 1;
  if (songs <= 0) return;
  int chosen = std::clamp(battleSong.get(), 0, songs - 1);
  PlayGameplayBg(kFirst + chosen);
  battleSong = (chosen + 1) % songs;
}

void AudioManager::ChangeBattleBg() {
  constexpr float kFades = 1.5f;
  if (!object) return;
  endFade();
  fade = count(*this, 1, 0, kFades, [this](float share) {
    // Asked at each step, so music switched off during the fade stays at 0.
    if (musicEnable()) musicAudio.setVolume(kMusicVolume * share);
  });
  fade.realTime().onEnd([this] { PlayBattleBg(); });
}

void AudioManager::PlayMove(bool isPlayer) {
  // A hum that already plays is left alone, so repeated calls don't start it again.
  if (!isPlayer || !object || moveSoundFx.isPlaying()) return;
  moveSoundFx.setVolume(0);
  count(*this, 0, 1, 1, [this](float volume) {
    // StopMove doesn't end this tween; the test keeps its remaining steps from raising the volume
    // again.
    if (moveSoundFx.isPlaying()) moveSoundFx.setVolume(volume);
  });
  PlayLoop(moveSoundFx, moveSoundFx.clip());
}
void AudioManager::PlayMove(bool isPlayer, Sound clip) {
  if (!isPlayer) return;
  ChangeAudioMove(clip);
  PlayMove(isPlayer);
}
void AudioManager::StopMove(bool isPlayer) {
  if (!isPlayer) return;
  moveSoundFx.stop();
  moveSoundFx.setVolume(0);
}
