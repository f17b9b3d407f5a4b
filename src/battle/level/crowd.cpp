#include "battle/level/crowd.h"

#include "battle/battle.h"
#include "battle/level/level_data.h"
#include "battle/player/player_controller.h"
#include "engine/core/need.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace {
struct Unit {
  BaseTank* tank;
  float x, half, speed;
  float weight = 0;  // known when it first touches somebody
};
Unit measure(BaseTank& tank) {
  Box box = need<Collider>(tank).box();
  return {&tank, box.centre().x, box.size().x / 2, tank.velocity().x};
}
bool isBoss(const Unit& enemy) { return enemy.tank->type == TypeEnemy::BOSS || enemy.tank->type == TypeEnemy::MINI_BOSS; }
// Nobody drives in below a long gun, where it can't hit him.
Unit withGun(const Unit& enemy) {
  Unit longer = enemy;
  if (isBoss(enemy) || !enemy.tank->FirePoint) return enemy;
  float out = std::max(0.0f, enemy.x - enemy.half - enemy.tank->FirePoint->position().x) / 2;
  longer.x -= out;
  longer.half += out;
  return longer;
}
void weigh(Unit& unit) {
  if (unit.weight > 0) return;
  for (const Ref<Body>& part : unit.tank->bodies())
    if (part) unit.weight += part->mass;
}
void push(const Unit& unit, float acceleration) {
  for (const Ref<Body>& part : unit.tank->bodies())
    if (part) part->addForce({acceleration * part->mass, 0});
}

// The push grows with the depth, and eases as they part, so that nobody is thrown. Returns how much it slows the left one.
float part(Unit& left, Unit& right, float room) {
  constexpr float kStiffness = 90, kEasing = 8, kMost = 150;
  float depth = (left.half + right.half) * room - (right.x - left.x);
  if (depth <= 0) return 0;
  float force = std::clamp(kStiffness * depth - kEasing * (right.speed - left.speed), 0.0f, kMost);
  weigh(left);
  weigh(right);
  float both = left.weight + right.weight;
  push(left, -force * right.weight / both);
  push(right, force * left.weight / both);
  return force * right.weight / both;
}
// Whoever drives on against something heavy rears up. This turns his nose down again, the more, the harder he is held back.
void keepDown(BaseTank& tank, float acceleration) {
  constexpr float kBelow = 1;
  auto hull = tank.get<Body>();
  vec2 force(acceleration * hull->mass, 0), middle = tank.object->position();
  hull->addForceAt(-force, middle - vec2(0, kBelow));
  hull->addForce(force);
}

void recover(BaseTank& tank) {
  constexpr float kSeconds = 1.5f;
  tank.isPushed = false;
  tank.strength = std::min(1.0f, tank.strength + kStepTime / kSeconds);
}
// Whoever the player pushes ahead, the nearest one first, has weight: he gets on slowly, and they can neither flee nor hold him up. Bosses
// push by themselves.
void burden(Unit& player, std::vector<Unit>& ahead) {
  constexpr float kNear = 0.5f, kHeavy = 2.7f, kFlight = 0.1f;
  if (player.tank->isStun || player.tank->driving() <= 0) return;
  float end = player.x + player.half, weight = 0;
  for (Unit& enemy : ahead) {
    Unit whole = withGun(enemy);
    if (isBoss(enemy) || whole.x - whole.half > end + kNear) break;
    weigh(enemy);
    weight += enemy.weight;
    end = enemy.x + enemy.half;
    enemy.tank->strength = kFlight;
    enemy.tank->isPushed = true;
  }
  weigh(player);
  player.tank->strength = std::min(player.tank->strength, player.weight / (player.weight + kHeavy * weight));
}

template <class Tank>
std::vector<Unit> measured(const std::vector<Ref<Tank>>& tanks) {
  std::vector<Unit> units;
  for (Ref<Tank> tank : tanks)
    if (tank && tank->givesWay()) units.push_back(measure(*tank));
  std::stable_sort(units.begin(), units.end(), [](const Unit& a, const Unit& b) { return a.x < b.x; });
  return units;
}
// Whoever still drives on, to that side, passes the others: else he would push them all to one spot.
void spread(const std::vector<Unit>& units, float onwards, float room) {
  std::vector<Unit> arrived;
  std::copy_if(units.begin(), units.end(), std::back_inserter(arrived),
               [=](const Unit& u) { return u.tank->horizontalMove * onwards <= 0; });
  for (size_t i = 0; i + 1 < arrived.size(); ++i) part(arrived[i], arrived[i + 1], room);
}
}  // namespace

void keepApart(LevelData& map) {
  constexpr float kClose = 1.5f;
  constexpr float kTouch = 1, kRoom = 1.25f;  // of their width: guns and tails reach farther than what can be hit
  std::vector<Unit> units = measured(map.ListEnemy);
  spread(units, -1, kRoom);
  for (const Unit& enemy : units) recover(*enemy.tank);
  PlayerController* player = battle.Player.get();
  if (!player) return;
  player->closeUp = false;
  if (!player->givesWay()) return;
  Unit own = measure(*player);
  recover(*player);
  std::erase_if(units, [&](const Unit& enemy) { return enemy.x <= own.x; });
  burden(own, units);
  for (const Unit& enemy : units) {
    Unit whole = withGun(enemy);
    player->closeUp |= whole.x - own.x < whole.half + own.half + kClose;
    keepDown(*player, part(own, whole, kTouch));
  }
}
void keepApart(const std::vector<Ref<PlayerController>>& side) {
  constexpr float kRoom = 0.9f;
  std::vector<Unit> units = measured(side);
  if (!units.empty()) spread(units, float(units[0].tank->dicMove), kRoom);
}
