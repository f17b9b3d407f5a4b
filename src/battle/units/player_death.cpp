/*
 * Makes the loose pieces once, hidden, and throws them at each explosion. OnExplosion scatters
 * them around the object, pushes them away from the blast and starts the routine that fades them
 * out. The same pieces serve again, so ResetPart first undoes what the last explosion left on
 * them.
 */
#include "battle/units/player_death.h"

#include "base/vectors.h"
#include "battle/presentation/camera_controller.h"
#include "engine/core/layers.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"
#include "sound/audio_manager.h"

COMPONENT(PlayerDeath, Component, PartClone, Body, FX_Death, FX_Flame, PointExplosion, explosionForce, subAudioExplosion)

void PlayerDeath::onCreate() {
  for (Picture piece : Body) {
    Object& part = instantiate(PartClone, object);
    part.setActive(false);
    Sprite& look = need<Sprite>(part);
    look.picture = piece;
    // Half the box is 0.4 of the picture, so a piece 1 wide collides as if 0.8 wide.
    vec2 half = look.drawnSize() * 0.4f;
    part.add<PolygonCollider>().points = {{-half.x, -half.y}, {half.x, -half.y}, {half.x, half.y}, {-half.x, half.y}};
    parts.push_back(&part);
  }
}

void PlayerDeath::ResetPart(Object& part, Random& chance) {
  part.setActive(false);  // also ends the way that it flew before
  // A fade still running would go on over the fresh colour and hide the piece at its end.
  stopTweens(need<Sprite>(part));
  part.setLocalPosition(vec2(chance.range(-0.85f, 0.85f), chance.range(-0.75f, 0.75f)));
  part.setLocalAngle(chance.range(-20.0f, 20.0f));
  // The member Body hides the engine's type of that name in here, hence the leading ::.
  need<::Body>(part).mass = chance.range(1.0f, 5.0f);
  need<Sprite>(part).color = {};
  part.layer = layerNumber("Explode");
}

void PlayerDeath::OnExplosion() {
  audio().PlaySFX(subAudioExplosion);
  CameraController::shake(0.5f, 1);
  vec2 middle = PointExplosion ? PointExplosion->position() : object->position();
  for (Ref<Particles> effect : {FX_Death, FX_Flame})
    if (effect) effect->object->setPosition(middle), effect->play();
  Random chance = playRandom();  // a copy: the pieces take part in the physics, so no picture may decide how they fly
  for (Ref<Object> part : parts) {
    ResetPart(*part, chance);
    part->setActive(true);
    // Up is added to the unit vector: a piece exactly to the right of the middle flies off at 45
    // degrees.
    vec2 way = Normalized(Normalized(part->position() - middle) + vec2(0, 1));
    need<::Body>(*part).addForce(way * explosionForce);
  }
  // An earlier routine that still waits would fade the pieces too soon.
  fading.stop();
  fading = run(IE_FadeBodyPart(2));
}
Routine PlayerDeath::IE_FadeBodyPart(float delay) {
  co_await seconds(delay);
  if (FX_Flame) FX_Flame->stop();
  for (Ref<Object> part : parts)
    if (part) fadeTo(need<Sprite>(*part), 0, 1).onEnd([part] { part->setActive(false); });
}
