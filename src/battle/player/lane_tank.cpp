// How a tank of the lane battle differs from the player's: it takes a side, and a driver steers it.
#include "battle/battle.h"
#include "battle/player/ai_character.h"
#include "battle/player/player_controller.h"
#include "battle/player/power_guns.h"
#include "battle/units/aid.h"
#include "battle/units/castle.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

// Once it looks out of the gate. Whoever comes with another one may be pushed back behind the castle first.
static Routine showBar(PlayerController& tank, float from) {
  constexpr float kInCastle = 1.5f;
  co_await seconds(kInCastle);
  // Multiplying by the direction makes progress positive for both sides: facing left from 30, a
  // tank at 29.5 gives -0.5 * -1 = 0.5.
  co_await until([&tank, from] { return (tank.object->position().x - from) * float(tank.dicMove) > 0; });
  // The tank may have died or the battle ended during the wait, and then the bar stays hidden.
  tank.healthBar->setActive(!tank.isDeath && battle.gameState() == GameState::PLAYING);
}

// Sets a tank up for its side from its record. Figures and side are written before setUp, and the
// driver is made last. Place the tank before calling this: both the wait for the health bar and
// the driver's retreat measure from where it stands now.
void PlayerController::Initialized(int team, const DataTankInfor& which, const std::string& layer, LayerMask cLayer, LayerMask targetLayer,
                                   int facing, bool useAI, float protection) {
  constexpr float kSeenFromAfar = 1.45f, kBlind = 2;       // the last: right before it
  constexpr uint32_t kLeft = 0x6fd04a, kRight = 0xf0604c;  // as the castles' roofs
  tankInfor = which;
  tankData = &PlayerTank::ofRecord(which.tankType);
  damage = tankData->GetDamage(which.levelTank, which.evolveLevel);
  // At least 1, whatever the record gives.
  maxHealth = std::max(1, tankData->GetHp(which.levelTank, which.evolveLevel));
  moveSpeed = tankData->GetSpeed(moveSpeed);
  moterSpeed = tankData->GetMoterSpeed(moterSpeed);
  // Width and centre together make the search box run from kBlind to the full sight. With a sight
  // of 12 it is 10 wide around 7, so it covers 2 to 12 ahead.
  m_boundDetect.x = tankData->statsCM.sees - kBlind;
  m_offsetPivot.x = (tankData->statsCM.sees + kBlind) / 2;
  spawnCD = protection;
  layerAttack = targetLayer;
  takeSide(team, layerNumber(layer), cLayer, facing);
  InitCBAttack();
  gradient = Color::hex(team == 0 ? kLeft : kRight);
  for (PowerGun* gun : powerGuns()) {
    if (!gun) continue;
    gun->dicMove = facing;
    // The driver calls firePower once in a physics step, so the guns are given that step as their
    // time.
    gun->each = kStepTime;
    // Holds a Ref and not a bare this, since a shot may report after its tank is gone.
    gun->cbResult1 = [tank = Ref<PlayerController>(this)](bool struck, vec2 at) {
      if (tank) tank->OnCBProjectile(struck, at);
    };
  }
  if (flameGun) flameGun->layerTarget = unitsAmong(cLayer);
  setUp();
  if (healthBar) {
    healthBar->setScale(vec2(healthBar->scale()) * kSeenFromAfar);
    healthBar->setActive(false);
    run(showBar(*this, object->position().x));
  }
  // The sign needs a health bar, a child named Kind below it and a record that states a kind;
  // otherwise it is left as it is.
  if (Object* kind = healthBar ? healthBar->findChild("Kind") : nullptr; kind && tankData->statsCM.kind != LaneKind::none) {
    kind->get<Sprite>()->picture = pictureOf(tankData->statsCM.kind);
    kind->setActive(true);
  }
  // A tank that is set up again loses its former driver first, or two would steer it. Without
  // useAI it gets no new one.
  if (m_aiCharacter) destroy(*m_aiCharacter->object);
  if (useAI) m_aiCharacter = &AICharacter::m_fac_character(*this);
}

// Returns the nearest tank or castle in the box that can take damage from this side, or null when
// there is none.
Component* PlayerController::FindEnemy() const {
  Component* nearest = nullptr;
  float least = INFINITY;
  for (Collider* found : overlapBox(object->position() + ahead(m_offsetPivot), m_boundDetect, 0, layerAttack)) {
    Component* who = found->object->getInParents<PlayerController>();
    if (!who) who = found->object->getInParents<Castle>();
    if (!who || !as<CanTakeDamage>(who)->CheckCanTakeDamage(object->layer)) continue;
    // Measured sideways to the nearest point, so a wide castle counts from its near wall: one that
    // reaches from 30 to 36 is 10 away from a tank at 20, not 13.
    float away = std::abs(found->closestPoint(object->position()).x - object->position().x);
    if (away < least) least = away, nearest = who;
  }
  return nearest;
}

// Shots of the power guns and the drones report here. A tank without a driver ignores them.
void PlayerController::OnCBProjectile(bool struck, vec2 at) {
  if (m_aiCharacter) m_aiCharacter->OnCbProjectile(struck, at);
}
