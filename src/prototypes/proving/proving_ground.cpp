/*
 * Builds hilly ground from a seed, sets the player's tank on it and sends enemies against it until
 * the planned number is used up. The ground has to be shaped first, since tanks are placed by its
 * height. In each step the enemies get their wishes and the camera follows; in each frame the held
 * controls become the player's wishes, which the tank itself turns into motion. A tank that dies
 * reports back here, where the tally is kept.
 */
#include "prototypes/proving/proving_ground.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/camera.h"
#include "engine/stage/ground.h"
#include "engine/stage/solids.h"
#include "engine/ui/motion.h"
#include "prototypes/proving/proving_tank.h"

COMPONENT(ProvingGround, Singleton<ProvingGround>, seed, length, enemiesAtOnce, enemiesInAll, crowd, player, enemy, ground, camera, spawn,
          healthBar, beatenText, house, music)

void ProvingGround::onCreate() {
  Singleton::onCreate();
  shapeGround();
  tank = instantiate(player, spawn->position() + vec2(0, heightAt(spawn->position().x) + 1), 0, object).get<ProvingTank>();
  if (crowd)
    for (int i = 0; i < enemiesInAll; ++i) addEnemy(spawn->position().x + 8 + 7 * i);
  musicSource.loop = musicSource.goesOn = true;
  musicSource.setVolume(0.35f);
  musicSource.setClip(music);
  musicSource.play();
}

// Hills that grow steeper the further one gets, never more than 30 degrees, with a flat place to start on.
void ProvingGround::shapeGround() {
  Random chance(seed);
  std::vector<GroundPoint>& points = ground->points;
  points = {{{-60, 14}}, {{-40, 6}}, {{-25, 0}}, {{0, 0}}, {{14, 0}}};
  for (float x = 14, y = 0; x < length;) {
    float step = chance.range(7.0f, 13.0f);
    // A slope, not an angle: about 0.196 at x = 14, growing to its limit of 0.5, about 27 degrees,
    // from x = 288 on.
    float steep = std::min(0.5f, 0.18f + x / 900);
    x += step;
    y = std::clamp(y + chance.range(-steep, steep) * step, -4.0f, 6.0f);
    points.push_back({{x, y}});
  }
  ground->rebuild();
}
float ProvingGround::heightAt(float x) const {
  vec2 at = ground->object->position();
  return at.y + ground->heightAt(x - at.x);
}

void ProvingGround::addEnemy(float x) {
  ++sent;
  enemies.push_back(instantiate(enemy, {x, heightAt(x) + 1}, 0, object).get<ProvingTank>());
}
void ProvingGround::onDeath(ProvingTank& dead) {
  shake(0.35f);
  if (!dead.enemy) return;
  ++beaten;
  beatenText->text = std::to_string(beaten) + "/" + std::to_string(enemiesInAll);
  shakeScale(*beatenText->object, 0.25f, 0.35f);
  count(*house, house->fill, float(beaten) / enemiesInAll, 0.8f, [this](float fill) { house->fill = fill; });
}

// They close in, keep their distance, and shoot at what is in front of them.
void ProvingGround::driveEnemies() {
  std::erase_if(enemies, [](Ref<ProvingTank> e) { return !e; });
  if (!tank) return;
  vec2 goal = tank->object->position();
  constexpr float kLeftBehind = 24;
  for (Ref<ProvingTank> each : enemies)
    if (!crowd && goal.x - each->object->position().x > kLeftBehind) {  // another one comes instead
      destroy(*each->object);
      // Gives its place back, so that a replacement can come and the full number can still be
      // beaten.
      --sent;
    }
  std::erase_if(enemies, [](Ref<ProvingTank> e) { return !e; });
  for (Ref<ProvingTank> each : enemies) {
    float away = each->object->position().x - goal.x;
    // Between 11 and 13, from the fraction of its own position, so that the enemies don't all stop
    // at one distance: at x = 40.25 it is 11.5. Within 2 of that an enemy stands still.
    float wanted = 11 + float(each->object->position().x - std::floor(each->object->position().x)) * 2;
    each->drive = away > wanted + 2 ? -0.55f : away < wanted - 2 ? 0.9f : 0;
    if (crowd) each->drive = int(gameTime() / 2) % 2 ? 1 : -1;  // none may come to rest
    each->fire = !crowd && away > 2 && away < 19;
  }
  bool wanted = int(enemies.size()) < enemiesAtOnce && sent < enemiesInAll && !crowd;
  if (wanted && gameTime() > nextEnemy) {
    nextEnemy = gameTime() + 1.2;
    addEnemy(std::max(goal.x, camera->object->position().x) + 26);
  }
}

void ProvingGround::onStep(float time) {
  driveEnemies();
  follow(time);
}
void ProvingGround::onFrame(float) {
  if (!tank) return;
  const Input& in = input();
  tank->drive = float(in.held(Control::right)) - float(in.held(Control::left));
  tank->aim = float(in.held(Control::up)) - float(in.held(Control::down));
  tank->fire = in.held(Control::fire);
  healthBar->amount = tank->share();
}

// The camera leads: it looks to where the tank is going, and swings there gently.
void ProvingGround::follow(float time) {
  if (!tank) return;
  // Looks 5 ahead at rest, 9 at a speed of 8 or more and 2 at -6 or less, so the wish never lies
  // to the left of the tank.
  vec2 wish{5 + std::clamp(tank->speed(), -6.0f, 8.0f) * 0.5f, 3.2f};
  lookAhead += (wish - lookAhead) * std::min(1.0f, 2.2f * time);
  vec2 goal = tank->object->position() + lookAhead;
  vec2 now = camera->object->position();
  now += (goal - now) * std::min(1.0f, 7 * time);
  // Falls to 2 percent within a second, however that second is cut into steps.
  trembling *= std::pow(0.02f, time);
  vec2 tremble{looksRandom().range(-trembling, trembling), looksRandom().range(-trembling, trembling)};
  camera->object->setPosition(now + tremble);
}
// The stronger shake wins instead of adding up, so many hits at once don't fling the camera about.
void ProvingGround::shake(float strength) { trembling = std::max(trembling, strength); }
void ProvingGround::sound(Sound sound, float share) {
  if (sound) effects.playOnce(sound, share);
}
