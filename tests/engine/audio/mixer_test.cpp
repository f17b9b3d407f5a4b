/*
 * Checks that sources play, stop and wait as the game expects, with an audio device and without.
 * Without one the mixer goes by its clock, which the fixture replaces with a number that tests
 * move forward. With SDL's dummy driver, the channels of SDL_mixer show what is really heard.
 * Sounds are rendered beside the frames, so those tests wait for a state instead of asking at
 * once.
 */
#include "engine/audio/mixer.h"

#include <SDL_mixer.h>

#include <thread>

#include "tests/engine/world_fixture.h"

class MixerTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    mixer().clock = [this] { return time; };
  }
  void TearDown() override {
    mixer().close();
    // The clock above refers to this fixture, so it is taken away before the fixture goes.
    mixer().clock = realTime;
    WorldTest::TearDown();
  }
  // Sounds are made beside the frames.
  bool waitFor(const std::function<bool()>& condition) {
    // Gives up after 5000 rounds of 2 milliseconds, at least ten seconds. The sleep gives the
    // rendering real time, which frames alone don't.
    for (int i = 0; i < 5000 && !condition(); ++i) {
      frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return condition();
  }

  double time = 100;
  Sound coin = Sound::named("Sounds/coin"), menu = Sound::named("Sounds/menu"), battle = Sound::named("Sounds/battle");
};

TEST_F(MixerTest, WithoutADeviceSoundsLastAsLongAsTheyWould) {
  SoundSource source;
  source.playOnce(coin);
  // A hundredth before the end it still plays. Ten seconds of pause don't count, and 0.02 more
  // bring it a hundredth past the end.
  time += coin.length() - 0.01;
  EXPECT_TRUE(source.isPlaying());
  mixer().pause(true);
  time += 10;
  EXPECT_TRUE(source.isPlaying());
  mixer().pause(false);
  EXPECT_TRUE(source.isPlaying());
  time += 0.02;
  EXPECT_FALSE(source.isPlaying());

  source.loop = true;
  source.setClip(coin);
  EXPECT_FALSE(source.isPlaying());
  source.play();
  time += 1000;
  EXPECT_TRUE(source.isPlaying());
  source.stop();
  EXPECT_FALSE(source.isPlaying());
}

TEST_F(MixerTest, AnotherClipEndsTheOldOneAndTheSameOneDoesNot) {
  SoundSource music;
  music.loop = true;
  music.setClip(menu);
  music.play();
  music.setClip(menu);
  EXPECT_TRUE(music.isPlaying());
  music.setClip(battle);
  EXPECT_FALSE(music.isPlaying());
}

TEST_F(MixerTest, ADeviceHearsWhatPlaysAndNothingElse) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(mixer().open());
  auto heard = [](int n) { return [n] { return Mix_Playing(-1) == n; }; };
  auto used = [](int channel) { return [channel] { return Mix_GetChunk(channel) != nullptr; }; };  // also after its sound has ended
  SoundSource effects;
  {
    SoundSource hum;
    hum.loop = true;
    hum.setClip(Sound::named("Sounds/engine-loop"));
    hum.play();
    EXPECT_TRUE(waitFor(heard(1)));
    effects.playOnce(coin);
    effects.playOnce(coin);  // at once: heard as one
    // The hum has channel 0 and the coin 1. A second coin would have taken channel 2, which must
    // stay unused.
    EXPECT_TRUE(waitFor(used(1)));
    EXPECT_FALSE(used(2)());
    hum.setClip(coin);
    EXPECT_TRUE(waitFor(heard(0)));
    hum.play();
    EXPECT_TRUE(waitFor(heard(1)));
  }
  // The hum went out of scope while it played, and its end must silence it.
  EXPECT_TRUE(waitFor(heard(0)));
  effects.setClip(menu);
  effects.play();
  mixer().close();  // while the music is being made
  frames(2);
  EXPECT_TRUE(effects.isPlaying());
}

TEST_F(MixerTest, AFrozenGameDoesNotHumButItsMusicGoesOn) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(mixer().open());
  auto heard = [](int n) { return [n] { return Mix_Playing(-1) == n; }; };
  SoundSource hum, left, late, music;
  for (SoundSource* each : {&hum, &left, &late, &music}) each->loop = true;
  for (SoundSource* each : {&hum, &left, &late}) each->setClip(Sound::named("Sounds/engine-loop"));
  music.goesOn = true;
  music.setClip(coin);
  for (SoundSource* each : {&hum, &left, &music}) each->play();
  EXPECT_TRUE(waitFor(heard(3)));

  Freeze pause;
  pause.hold();
  // Just the music goes on. The hum falls silent but still says that it plays.
  EXPECT_TRUE(waitFor(heard(1)));
  EXPECT_TRUE(hum.isPlaying()) << "nobody begins it anew meanwhile";
  left.stop();
  late.play();
  mixer().pause(true);  // the app goes and comes back
  mixer().pause(false);
  frames(3);
  // Coming back from the app's pause must not wake what the freeze holds. The loop begun during
  // the freeze waits as well.
  EXPECT_TRUE(heard(1)());
  pause.release();
  EXPECT_TRUE(waitFor(heard(3))) << "all but the one that was stopped";

  mixer().loopsOff = true;
  // The music loops too, but goesOn keeps it out of this, so one of three is left.
  EXPECT_TRUE(waitFor(heard(1)));
  mixer().loopsOff = false;
  EXPECT_TRUE(waitFor(heard(3)));
}
