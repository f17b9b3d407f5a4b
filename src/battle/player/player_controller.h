// The player's tank: made from the template of the chosen tank, with the stats that the player has earned for it. The controls drive it.
// A revive makes a new one, so nobody keeps a plain pointer to it. In the lane battle all tanks of both sides are of this kind: a driver
// steers them, and a dead one is gone.
#pragma once
#include "battle/units/base_tank.h"
#include "data/tanks.h"
#include "engine/core/event.h"

class AICharacter;
class FlameGunAttack;
class HelperSkills;
class PowerGun;
class ThunderAttack;

class PlayerController;
inline Event<PlayerController&> onPlayerStep;  // of his own tank, as long as it fights: the level goes with it
inline Event<> onPlayerDeath;

class PlayerController : public BaseTank {
 public:
  vec2 autoAttackBound{20, 8}, offsetAutoAttack{10, 2};  // where auto fire looks for enemies
  LayerMask layerAttack;
  std::vector<std::string> inGameHideSlot;  // of the skeleton: real wheels roll in the battle
  float offsetUp = 2;                       // how far above its middle enemies aim
  float autoSkillRange = 10;
  bool autoSkill = false;
  Ref<Particles> FXStun;
  std::vector<Ref<Line>> OtherLrs;  // further tracks
  Ref<ThunderAttack> thunder;
  Ref<FlameGunAttack> flameGun;
  Ref<HelperSkills> helperSkills;

  static Template prefab(const Tank& tank, int evolveLevel);  // an evolved one may have another

  inline static float distanceMove = 0;  // seconds driven to the right in this run: they bring the waves

  DataTankInfor tankInfor;
  Tank* tankData = nullptr;
  bool isHoldShoot = false;

  void Initialized() override;
  // For the lane: cLayer is what its shots strike, targetLayer whom it fights; dicMove 1 faces right, -1 left; spawnCD seconds nothing
  // hurts it.
  void Initialized(int teamId, const DataTankInfor& tankInfor, const std::string& layerName, LayerMask cLayer, LayerMask targetLayer,
                   int dicMove, bool useAI, float spawnCD);
  Component* FindEnemy() const;  // the nearest tank or castle in the search box; none where there is none
  vec2 aimAtRest() const { return vec2(GunPoint->localPosition()) - vec2(0, 0.3f); }  // a little down, at what comes along the ground
  void OnHealing(int healPercent);
  void TakeStun() override;
  void StopStun() override;
  void TakeHypnosis() override;
  void EndHypnosis() override;
  void OnCBProjectile(bool struck, vec2 at) override;
  bool CheckCanTakeDamage(int) const override { return !isDeath && spawnCD <= 0; }
  bool givesWay() const override { return BaseTank::givesWay() && spawnCD <= 0; }
  bool hearsBlows() const override;  // the player sits in it, and no shield keeps them off
  void TakeDamage(int damage, vec2 direc, float knockBack) override;
  void TakeDamgeFlame(int damage) override;
  void UpdateHealth(int damage, float t1, float t2) override;
  void Death(bool destroyOndeath) override;
  void GunRecoil() override;
  void MotorMovement() override;

  // Weapons (player_weapons.cpp).
  void FindBossAttack();  // fires by itself at enemies ahead, where the controls say so
  void OnHoldAttack();
  void OnEndAttack();
  float BulletReloadRate() const;  // of the fire button's dial
  void SpecialSkill() override;
  bool hasSpecialSkill() const { return !specialSkillConfig.empty(); }
  bool hasAutoSkill() const { return !autoSkillCf.empty(); }
  float SpecialSKillReloadRate() const;
  float AutoSKillReloadRate() const;
  void OnAutoSkill();
  void firePower(PowerGun& gun, bool held);
  std::array<PowerGun*, 2> powerGuns() const;  // none where the tank has none
  void OnEvent(const std::string& event, float left) override;
  float GetDelayRate() const override;

  void onFrame(float) override;
  void onStep(float) override;

 private:
  void InitStats();
  void setUp();
  struct Reload {
    double last = 0;
    float delay = 0;
    float rate() const;
  };
  void SetPowerGuns();
  void firePower(bool held);
  void start(SkillConfig& skill, Reload& reload, Running& clearing, int evLevel);

  int withDefence(int damage) const;

  float defence = 0;  // the share of all damage that research keeps off
  bool isLockHealthBar = false;
  std::shared_ptr<SkillConfig> currentSpecialSkill;
  Reload special, automatic;
  Running clearTrackSpecialRoutine, clearTrackAutoRoutine;

 public:
  vec2 m_boundDetect{16, 10}, m_offsetPivot{10, 2};  // on the lane: where its driver looks for somebody to stop for
  Ref<AICharacter> m_aiCharacter;
};
