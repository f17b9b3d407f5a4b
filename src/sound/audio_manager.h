// Plays every sound of the game: music, effects, the jingles at the end of a run, and the hum of the player's engine. It owns the two
// switches that the player has. Whoever wants something to be heard says so in one line: audio().PlayCoinFx().
#pragma once
#include "base/singleton.h"
#include "engine/audio/mixer.h"
#include "engine/core/tween.h"

class AudioManager : public Singleton<AudioManager> {
 public:
  Sound playerHit, playerExplosion, enemyExplosion, bossExplosion, laserLoop, upgradeTank, evolveTank, slotMachine, BossWarning, tank_move;
  Sound spin, receive, pickItem, startGame, fillHouse, target, open, close, match, breakShield, win2, lose2, impact, win, lose, main,
      button, coin, levelUp;
  std::vector<Sound> tankShoot, impactOther, impactRifleLand, impactRifleMetal;
  std::vector<Sound> ingame;  // 0 is what the menus play, 1 the lane battle; then come the battles' songs, and at the end the bosses'

  bool soundEnable() const;
  void setSoundEnable(bool on);
  bool musicEnable() const;
  void setMusicEnable(bool on);

  // Nothing of this sounds while sound is off.
  void PlaySFX(Sound sound);
  void PlayLoop(SoundSource& source, Sound sound);  // until the source is stopped, or gone with its owner
  void PlayDeadFx(bool isPlayer) { PlaySFX(isPlayer ? playerExplosion : enemyExplosion); }
  void PlayPlayerHit();  // at most four times a second: a volley is no drum roll
  void PlayShootFx(int index);
  void PlaySpinFx() { PlaySFX(spin); }
  void PlayReceiveRewardFx() { PlaySFX(receive); }
  void PlayPickItemFx() { PlaySFX(pickItem); }
  void PlayStartGameButtonFx() { PlaySFX(startGame); }
  void PlayTargetFx() { PlaySFX(target); }
  void PlayOpenFx() { PlaySFX(open); }
  void PlayCloseFx() { PlaySFX(close); }
  void PlayMatchUserFx() { PlaySFX(match); }
  void PlayBreakShieldFx() { PlaySFX(breakShield); }
  void PlayWin2Fx() { playJingle(win2); }
  void PlayLose2Fx() { playJingle(lose2); }
  void PlayFxFillHouse() { PlaySFX(fillHouse); }
  void PlayCoinFx() { PlaySFX(coin); }
  void PlayLevelUpFx() { PlaySFX(levelUp); }
  void PlayImpactRifleLand();
  void PlayImpactRifleMetal();
  void PlayImpact() { PlaySFX(impact); }
  void PlayImpact(const std::vector<int>& indices);  // one of them at random; a negative one is a silent hit

  void PlayEndUI(bool isWin) { playJingle(isWin ? win : lose); }
  void StopSoundFx();

  Sound currentMusic() const { return musicAudio.clip(); }
  void PlayUIBg();
  void PlayGameplayBg(int index = 0);
  void PlayBattleBg();    // each battle has the next song
  void ChangeBattleBg();  // to the next song, within a long battle: the old one fades
  void PlayBossBg() { PlayGameplayBg(int(ingame.size()) - 1); }
  void StopMusicBackground() {
    endFade();
    musicAudio.stop();
    musicAudio.setClip({});
  }

  // The player's tank only: other units' calls say so and are ignored.
  void ChangeAudioMove(Sound clip) { moveSoundFx.setClip(clip); }
  void PlayMove(bool isPlayer);
  void PlayMove(bool isPlayer, Sound clip);
  void StopMove(bool isPlayer);

  void onCreate() override;
  void onAppPause(bool paused) override { mixer().pause(paused); }

 private:
  void startMusic(Sound clip);
  void endFade();
  void playJingle(Sound clip);
  SoundSource musicAudio, soundFx, soundFx2, moveSoundFx;
  Tween fade;
  double lastPlayerHit = -1;
};
AudioManager& audio();  // a silent one where a scene has none
