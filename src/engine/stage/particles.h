// An effect in motion: muzzle flashes, explosions, smoke, sparkles. What it looks like lies in a preset, see docs/particles.md.
//   playEffect("Effects/explosion", hitPoint);          // burns out and is gone
//   smoke->play(); smoke->stop(); if (smoke->isPlaying()) ...
// Nothing of it is worked out unless somebody looks; isPlaying is exact all the same.
#pragma once
#include "engine/draw/picture.h"
#include "engine/stage/curve.h"
#include "engine/stage/drawable.h"
#include "engine/stage/gradient.h"
#include "engine/stage/preset.h"

struct ParticleLayer {
  std::vector<Picture> pictures;  // each particle takes one
  float delay = 0;                // before its first particle
  int burst = 0;                  // so many at once ...
  float rate = 0;                 // ... and so many a second, for as long as the effect lasts
  vec2 life{0.4, 0.4};            // seconds; this and the other pairs: least and most
  vec2 speed{0, 0};               // units a second
  float angle = 90;               // where they fly, in degrees: 0 to the right, 90 up
  float spread = 360;             // degrees around that
  vec2 at{0, 0};                  // where they start, around the object ...
  vec2 area{0, 0};                // ... within so much of it, as an ellipse
  float gravity = 0;              // units a second, each second, downwards
  float drag = 0;                 // slows them: after 1 / drag seconds a third of the speed is left
  vec2 size{1, 1};                // height in units
  Curve sizeOverLife;
  Gradient color;         // over its life
  vec2 turn{0, 0};        // degrees at the start
  vec2 spin{0, 0};        // degrees a second
  bool alongWay = false;  // turned to where it flies
  float stretch = 0;      // longer by this much for each unit a second
  bool additive = false;
  bool inWorld = true;  // stays behind when the object moves on
};
struct Effect {  // assets/Effects/explosion.fx.json
  static constexpr const char* kKind = "effect";
  static constexpr const char* kEnding = ".fx.json";

  float duration = 0;  // of its rates, in seconds
  bool loop = false;   // again and again, until it is stopped
  std::vector<ParticleLayer> layers;
};

class Particles : public Drawable {
 public:
  Particles() { sorting = Sorting::effect; }

  Preset<Effect> effect;
  Color tint;
  float scale = 1;  // of sizes, ways and speeds
  bool playOnEnable = true;
  bool destroyWhenDone = false;

  void play();             // from the start; particles that still fly go on
  void stop();             // no new ones; the last ones end their life
  void clear();            // gone at once
  bool isPlaying() const;  // until its last particle is gone
  float time() const;      // since play

  void onEnable() override;
  void onDisable() override;
  void draw(Painter& painter, const mat4& place) override;

 private:
  struct Particle {
    double born;
    vec2 at, speed;  // at birth
    float life, size, turn, spin;
    Picture picture;
  };
  float length() const;  // from play to the end of its last particle
  void finishLater();
  void emit(const mat4& place);
  Particle make(const ParticleLayer& layer, const mat4& place) const;
  void drawOne(Painter& painter, const ParticleLayer& layer, const Particle& p, const mat4& place) const;

  std::vector<std::vector<Particle>> alive;  // by layer
  double started = -1, stopped = -1;         // game time; below 0: not
  double made = -1;                          // up to when particles were made, while somebody looked
  vec2 madeAt{0, 0};                         // where the object was then
};

// Plays an effect once at a place of the world, or on an object that it moves, turns and is mirrored with; then it is gone.
Particles& playEffect(std::string_view effect, vec2 at, float angle = 0, float scale = 1);
Particles& playEffect(std::string_view effect, Object& on, vec2 local = {0, 0}, float angle = 0, float scale = 1);
