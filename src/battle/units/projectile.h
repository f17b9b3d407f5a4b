// A shot in flight. An attack makes it from a template and arms it with Init. Each frame it looks for a target in a small box; where it
// strikes it hurts, bursts, and may hurt one more with its splash. Shots can be shot down themselves when their template allows it.
#pragma once
#include "battle/units/contracts.h"
#include "engine/audio/mixer.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/stage/particles.h"

class BaseTank;
class Body;
class Collider;
class Sprite;

class Projectile : public Component, public CanTakeDamage {
 public:
  Ref<Sprite> sprBullet;
  float LifeTime = 4;                         // seconds in flight, and again after it struck
  bool isAutoMove = true;                     // flies where it was aimed, and turns to where it flies
  vec2 sizeDetect{0.8f, 0.3f}, offset{0, 0};  // of the box in which it looks for targets
  LayerMask layerTarget;
  bool canRotateFX = true, setParentFX = true;  // the hit effect is turned, and stays when the shot is gone
  Ref<Object> sprExplosion;                     // a disc that grows and fades; its first child has the picture
  Ref<Particles> FXExplosion;
  Preset<Effect> hitGround, hitMetal;  // what flies off the thing that it strikes
  float explosionRadius = 1, explosionDuration = 0.25f;
  bool isShaking = true, dealExplosionDmg = true;
  float shakeDuration = 0.25f, shakeStreng = 0.25f;
  bool canDestroysByOther = false, isShield = false;  // a shield swallows the shots that touch it
  Ref<Object> MissleBullet;                           // a further look
  Sound subAudioSource, subAudioClip;                 // while it flies, and when it strikes
  Ref<BaseTank> Source;                               // who fired it, and which way that one faces, where the attack tells
  int dirMove = 0;
  bool isRifleBullet = false, isPlaySFX = true;
  int8_t sideLayer = 0;                // of the side that fired it, in the lane battle; 0: it keeps its template's
  std::vector<Sound> listSoundImpact;  // one of them

  // Shot in a direction whose length is part of the speed; or only armed, for those that are thrown or steered.
  virtual void Init(vec2 direc, int damage, float bulletSpeed, LayerMask layerTarget, int myLayer, HitCallback report);
  virtual void Init(int damage, LayerMask layerTarget, int myLayer, HitCallback report);

  void Moving();
  bool flying() const { return active; }
  void DestroysOtherProjectile(Projectile& other);

  bool CheckCanTakeDamage(int) const override { return canDestroysByOther; }
  void TakeDamage(int, vec2, float) override { putOut(); }
  void TakeDamgeFlame(int) override { putOut(); }

  void onCreate() override;
  void onFrame(float time) override;
  void onDisable() override;

 protected:
  virtual void Colision();
  virtual void Oncolision(Collider& col);
  virtual void PlayFX(Collider* col);
  virtual void PlaySFX(Collider* col);
  void Explosding(CanTakeDamage* struck);
  void invokeCbResult1(bool isOnTarget, vec2 point) const;

  Ref<Body> rbBullet;
  HitCallback cbResult1;
  vec2 vel{0, 0};
  float speed = 0, angle = 0;
  int damage = 0;
  bool active = false, exploding = false;

  void arm();
  void stop();  // it struck: its body rests and its look is gone
  void shake() const;
  void takeSide(int layer);
  Running life;  // ends in its destruction

 private:
  void splash(CanTakeDamage* struck);
  void putOut();
  SoundSource flight;
};

// Where a thrown thing will be, point by point.
std::vector<vec2> Plot(const Body& body, vec2 pos, vec2 velocity, int steps);
