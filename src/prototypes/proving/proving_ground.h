// Uses the engine as the battle does: rolling ground, a tank that the player drives, waves of enemies of the same build, a small display,
// and a model of a house that fills with colour for each one beaten. Also the scene that benchmarks measure.
#pragma once
#include "base/singleton.h"
#include "engine/audio/mixer.h"

class Camera;
class Ground;
class Image;
class Label;
class ProvingTank;
class Solid;

class ProvingGround : public Singleton<ProvingGround> {
 public:
  int seed = 7;
  float length = 900;  // units of ground
  int enemiesAtOnce = 4, enemiesInAll = 30;
  bool crowd = false;  // all enemies at once, side by side: for measuring
  Template player, enemy;
  Ref<Ground> ground;
  Ref<Camera> camera;
  Ref<Object> spawn;
  Ref<Image> healthBar;
  Ref<Label> beatenText;
  Ref<Solid> house;
  Sound music;

  void onCreate() override;
  void onStep(float time) override;
  void onFrame(float time) override;

  void onDeath(ProvingTank& tank);
  void shake(float strength);
  void sound(Sound sound, float share);
  float heightAt(float x) const;

 private:
  void shapeGround();
  void driveEnemies();
  void addEnemy(float x);
  void follow(float time);

  Ref<ProvingTank> tank;
  std::vector<Ref<ProvingTank>> enemies;
  int sent = 0, beaten = 0;
  double nextEnemy = 0;
  vec2 lookAhead{0, 0};
  float trembling = 0;
  SoundSource effects, musicSource;
};
