/*
 * Keeps two kinds of gun burning as long as someone calls step. A step that fires sets a short
 * count, which onFrame runs down, so a gun goes out by itself once the steps stop. Steps also
 * spend powerAttack, and an empty gun fills up again only in a step that isn't held, after a rest
 * of delayAttack. The flame gun deals its damage in onFrame while it is active; the thunder
 * strikes within step, and its onFrame only flickers the picture.
 */
#include "battle/player/power_guns.h"

#include "battle/units/aid.h"
#include "battle/units/base_tank.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"

COMPONENT(PowerGun, Component, delayTakeDame, delayAttack)
COMPONENT(FlameGunAttack, PowerGun, FirePoint, RootBarrel, VFXFlame, smooth, damageArea, layerTarget, burnFx)
COMPONENT(ThunderAttack, PowerGun, FirePoint, MidlePoint, m_LineRenderer, m_EndObject, m_SpriteList, SfxThunder)

constexpr int kBurnsOn = 2;

// Who is stunned, or sees a boss come, doesn't let go of it.
void PowerGun::onFrame(float time) {
  // After the last step fired is 2: two frames bring it to 0 and the third calls off. Standing
  // time doesn't count.
  if (time > 0) fired == 0 ? off() : void(--fired);
}
void PowerGun::hum(Sound clip) {
  // Asked again while it burns, so a loop that already plays mustn't be started anew.
  if (!sound.isPlaying()) audio().PlayLoop(sound, clip);
}

// --- flames ------------------------------------------------------------------------------------------------------------------------------
void FlameGunAttack::step(bool held) {
  double since = secondsSince(lastTimeAttack);
  if (powerAttack <= 0) {
    // Holding on keeps an empty gun empty; lastTimeAttack, last set while it fired, is where the
    // rest begins.
    if (!held && since > delayAttack) powerAttack = power;
    active = false;
    return;
  }
  fired = kBurnsOn;
  if (since > delayTakeDame) {
    active = true;
    lastTimeAttack = gameTime();
  }
  // Each step costs one frame's time, lit or not, so a power of 2 lasts two seconds of steps.
  powerAttack -= each;
}
void FlameGunAttack::onFrame(float time) {
  // Goes first, since it may clear active, and the flame should then go out in this same frame.
  PowerGun::onFrame(time);
  if (time <= 0) return;  // nothing burns while the game stands still
  if (!active) {
    if (VFXFlame->isPlaying()) VFXFlame->stop();
    sound.stop();
    // The next burst has to grow from nothing again.
    reach = 0;
    return;
  }
  if (!VFXFlame->isPlaying()) VFXFlame->play();
  hum(burnFx);
  float full = glm::length(damageArea);
  // With the defaults the diagonal is about 8.25, so at 0.1 a frame the box is full after 83
  // frames.
  reach = std::min(reach + smooth, full);
  vec2 area = damageArea * (reach / full), from = FirePoint->position(), way = glm::normalize(RootBarrel->position() - from);
  // The middle lies half the current length from FirePoint, so the near edge stays at the muzzle
  // while the box grows.
  auto found = overlapBox(from + way * area.x / 2.0f, area, degrees(std::atan2(way.y, way.x)), layerTarget);
  for (const Target& target : targetsAmong(found, object->layer)) {
    if (cbResult1) cbResult1(true, target.where->closestPoint(object->position()));
    target.who->TakeDamgeFlame(damage);
  }
}
void FlameGunAttack::onDisable() {
  active = false;
  sound.stop();
  if (cbResult1) cbResult1(false, object->position());
  // Dropped after the last report, so whoever wants more of them must set it again.
  cbResult1 = nullptr;
}

// --- thunder -----------------------------------------------------------------------------------------------------------------------------
void ThunderAttack::step(bool held, vec2 middle, vec2 size, LayerMask targets, int damage) {
  constexpr size_t kMost = 10;
  constexpr float kBolt = 20;
  double since = secondsSince(lastTimeAttack);
  if (powerAttack <= 0) {
    if (!held && since > delayAttack) powerAttack = power;
    return off();
  }
  fired = kBurnsOn;
  // Held fire pays for each step, hit or miss; fire by itself pays further down, by what it
  // struck.
  if (held) powerAttack -= each;
  if (since <= delayTakeDame) return;
  std::vector<Ref<Component>> found;
  for (Collider* collider : overlapBox(middle, size, 0, targets, kMost))
    if (auto* who = dynamic_cast<Component*>(collider->object->getInParents<CanTakeDamage>())) found.push_back(who);
  if (found.empty() && !held) {
    powerAttack += each;
    return off();
  }
  // Nearest first, as strike expects. The sort also brings together a target that was found
  // through several colliders, and unique drops only neighbours.
  std::sort(found.begin(), found.end(), [this](auto a, auto b) { return away(*a) < away(*b); });
  found.erase(std::unique(found.begin(), found.end()), found.end());
  int struck = strike(found, held ? 20 : 17, damage);
  if (struck > 0 || held) lastTimeAttack = gameTime();
  // A held miss still shows a bolt. kBolt isn't a length in units: the bolt is 20 times as long as
  // the way from FirePoint to MidlePoint.
  if (struck == 0 && held) show({FirePoint->position(), FirePoint->position() + kBolt * (MidlePoint->position() - FirePoint->position())});
  if (struck == 0 && !held) off();
  // Three struck cost three steps' worth, and none still costs one.
  if (!held) powerAttack -= each * float(std::max(1, struck));
}
// From the tank, not the muzzle: who stands beside the barrel is struck too.
float ThunderAttack::away(const Component& other) const { return (other.object->position().x - object->position().x) * float(dicMove); }
// Each hit lets the bolt reach 7 further, up to 30: from a firstReach of 17 the limits are 17, 24,
// 30 and 30. The damage falls to 1, 0.8, 0.6 and 0.4 of its full share. Those passed over neither
// lengthen nor weaken it.
int ThunderAttack::strike(const std::vector<Ref<Component>>& found, float firstReach, int damage) {
  constexpr int kMost = 4;
  constexpr float kFarthest = 30, kFartherEach = 7, kWeakerEach = 0.2f;
  std::vector<vec2> points{FirePoint->position()};
  int struck = 0;
  for (Ref<Component> each : found) {
    if (struck == kMost) break;
    // Tested at each turn, because the blows and callbacks before it in this loop run other code
    // that may remove a target.
    auto* who = each ? dynamic_cast<CanTakeDamage*>(each.get()) : nullptr;
    if (!who || !who->CheckCanTakeDamage(object->layer) || away(*each) <= 0) continue;
    if (away(*each) >= std::min(kFarthest, firstReach + kFartherEach * float(struck))) continue;
    points.push_back(each->object->position() - vec2(0, 0.25f));
    if (cbResult1) cbResult1(true, points.back());
    who->TakeDamgeFlame(int((1 - kWeakerEach * float(struck)) * dameRate * float(damage)));
    ++struck;
  }
  if (struck) show(points);
  return struck;
}
// The list mustn't be empty, as its last point places the end; both callers give two points or
// more.
void ThunderAttack::show(const std::vector<vec2>& points) {
  m_LineRenderer->points = points;
  m_LineRenderer->object->setActive(true);
  if (m_EndObject) {
    m_EndObject->setActive(true);
    m_EndObject->setPosition(points.back());
  }
  hum(SfxThunder);
}
void ThunderAttack::off() {
  if (m_LineRenderer) m_LineRenderer->object->setActive(false);
  if (m_EndObject) m_EndObject->setActive(false);
  sound.stop();
}
void ThunderAttack::onFrame(float time) {
  PowerGun::onFrame(time);
  constexpr float kFlicker = 0.05f;
  timer -= time;
  // With fewer than two pictures there is no other one to change to.
  if (timer > 0 || m_SpriteList.size() < 2 || time <= 0) return;
  timer = kFlicker;
  int count = int(m_SpriteList.size());
  // Adding 1 to count - 1 can't lead back to the same index: of three pictures, index 2 goes on to
  // 0 or 1.
  currentIndex = (currentIndex + looksRandom().range(1, count)) % count;  // never the same one
  m_LineRenderer->texture = m_SpriteList[currentIndex];
}
