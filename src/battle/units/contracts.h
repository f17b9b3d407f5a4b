// What the battle asks of very different things: whatever can be hit, whatever a wave brings, and whatever leaves something behind.
// They are found on the object that a collider belongs to, or on those above it:
//   if (auto* target = collider.object->getInParents<CanTakeDamage>()) ...
#pragma once

enum class EWaveType { Main, Sub, Obs };  // of a wave's main group and bosses, of its side group, and obstacles
enum class KillQuest { None, Enemy, Boss };

class CanTakeDamage {
 public:
  virtual ~CanTakeDamage() = default;

  // Ask before every hit. fromLayer: of what deals the damage.
  virtual bool CheckCanTakeDamage(int fromLayer) const = 0;
  // direction: where what hit was going. knockBack: above 0 pushes a tank backwards, below 0 forwards.
  virtual void TakeDamage(int damage, vec2 direction, float knockBack) = 0;
  virtual void TakeDamgeFlame(int damage) = 0;  // repeated small damage: no push, and the bar doesn't trail
};

class BaseEnemy {
 public:
  virtual ~BaseEnemy() = default;
  virtual EWaveType WaveType() const = 0;
  virtual void InitializedStarts(int hp, int damage, EWaveType waveType) = 0;  // by the spawner, before its first frame
  virtual float introTime() const { return 0; }                                // how long a boss is shown before the fight

  // Drones go for it: one of a wave or a boss, who has arrived and is alive. Summoned ones, obstacles and rams aren't worth it.
  virtual bool worthAShot() const { return false; }

  virtual KillQuest killQuest() const { return KillQuest::None; }  // which quests its death advances

  bool isTutorialEnemy = false;  // the first one that a new player meets
  bool reported = false;         // its death was: see enemy_death.h
};

// An enemy that leaves its share of the level's gold and chests where it dies.
class IDropItem {
 public:
  virtual ~IDropItem() = default;
  virtual bool DropItem() const { return true; }
};

// Where a shot of somebody struck, or that it didn't.
using HitCallback = std::function<void(bool onTarget, vec2 point)>;
