// How the robot fights: after "fight" it drives to the right until an enemy is near, fires, and turns the barrel to the nearest one, or to
// a repair kit, as a player would. "fight blind" doesn't aim. It ends with the run, or with the tank; "until run won 90" and "until run
// lost 90" tell how.
#include "battle/battle.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/repair_kit.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/base_attack.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/need.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/ui/button.h"
#include "sound/audio_manager.h"
#include "ui/reward_popups.h"
#include "ui/ui_manager.h"

// Plays through the same controls as a person: it holds and releases them under the robot's own
// source, and never moves the tank itself. One object lives for one fight and destroys itself at
// the end.
class RobotFighter : public Component {
 public:
  bool aims = true;
  double since = gameTime();

  void onFrame(float) override {
    GameManager& game = *GameManager::Instance();
    if (battle.gameState() == GameState::GAMEOVER || battle.gameState() == GameState::MENU || beaten()) return stop();
    // A gift window stands in the way of the fight, so its button is pressed and nothing else is
    // done in this frame.
    if (auto* chest = UIManager::Instance()->GetUIActive<UIInGameGift>(UIName::INGAME_GIFT)) return chest->claimButton->press();
    // Drives on while nothing is near, and for short spells although an enemy is near, but not
    // towards a boss within 8 units.
    hold(Control::right, !battle.Player || !enemyNear(*battle.Player) || (movesOn() && !bossClose(*battle.Player)));
    hold(Control::fire, true);
    // Above 0 the barrel is too low and goes up, below 0 it goes down. Within one degree both are
    // let go, or it would tremble around its aim.
    float off = aims && battle.Player ? toAim(*battle.Player) : 0;
    constexpr float kCloseEnough = 1;  // degrees
    // The lesson waits until the player has moved the barrel, so up is held even when there is
    // nothing to aim at.
    bool learnsToAim = game.stepTutorial == TutorialStep::aimHint;
    hold(Control::up, off > kCloseEnough || learnsToAim);
    hold(Control::down, off < -kCloseEnough);
  }

  // False while there is no tank, so a fight that has just begun isn't taken for a lost one.
  static bool beaten() {
    auto player = battle.Player;
    return player && player->isDeath;
  }

 private:
  static void hold(Control control, bool held) { input().hold(control, Input::robot, held); }

  void stop() {
    // All four must be let go, or the tank would go on driving and firing after the fighter is
    // gone.
    for (Control control : {Control::right, Control::fire, Control::up, Control::down}) hold(control, false);
    auto player = battle.Player;
    // 100ll widens the product: a health of 30 million times 100 would not fit into 32 bits.
    logInfo("fought " + std::to_string(std::lround(gameTime() - since)) + " s, beat " + std::to_string(battle.enemyKill) + ", health " +
            (player ? std::to_string(100ll * player->currentHealth / player->maxHealth) : "?") + " %");
    destroy(*object);
  }

  // Looks only to the right, at x alone: with the tank at 5 and a reach of 11, enemies between 5
  // and 16 count. Height plays no part. The current map has to exist.
  static bool enemyAhead(const PlayerController& tank, float reach, bool onlyBosses) {
    float x = tank.object->position().x;
    for (Ref<BaseTank> enemy : LevelManager::Instance()->currentMap->ListEnemy) {
      if (!enemy || enemy->isDeath || (onlyBosses && enemy->type != TypeEnemy::BOSS)) continue;
      if (enemy->object->position().x > x && enemy->object->position().x < x + reach) return true;
    }
    return false;
  }
  static bool enemyNear(const PlayerController& tank) { return enemyAhead(tank, 11, false); }
  static bool bossClose(const PlayerController& tank) { return enemyAhead(tank, 8, true); }  // nobody drives at one
  // Now and then it changes its place, or a hill could lie between the two for ever.
  bool movesOn() const {
    // A round lasts 9.5 seconds: at 17 s the rest is 7.5 and it stands, at 18 s it is 8.5 and it
    // drives.
    constexpr double kStands = 8, kDrives = 1.5;
    return std::fmod(gameTime() - since, kStands + kDrives) > kStands;
  }
  // How many degrees the barrel is too low for the nearest enemy that can be seen.
  float toAim(const PlayerController& tank) {
    vec2 from = tank.FirePoint->position();
    const Component* nearest = nullptr;
    // Passes over what is null, can't be hurt by this tank, lies behind the muzzle or is off the
    // screen. Of the others the smallest x wins, so a plane high above can come before a tank.
    auto consider = [&](const Component* enemy) {
      auto* target = dynamic_cast<const CanTakeDamage*>(enemy);
      if (!target || !target->CheckCanTakeDamage(tank.object->layer)) return;
      float x = enemy->object->position().x;
      if (x < from.x || CameraController::IsOutOfScreen(x, 0, 0)) return;
      if (!nearest || x < nearest->object->position().x) nearest = enemy;
    };
    const LevelData& map = *LevelManager::Instance()->currentMap;
    for (Ref<BaseTank> enemy : map.ListEnemy) consider(enemy.get());
    // Planes are held as BaseEnemy, which is no Component by its type, so the cast has to find the
    // object behind it.
    for (Ref<BaseEnemy> plane : map.ListPlane) consider(dynamic_cast<Component*>(plane.get()));
    // Repair kits become targets below two thirds of the health: with 300 at full, from 199 down.
    // The nearest still wins, so an enemy in front of the kit comes first.
    if (tank.currentHealth < tank.maxHealth * 2ll / 3) consider(repairKit(*map.object));
    // 0 leaves the barrel where it is.
    if (!nearest || tank.skillCf.empty()) return 0;
    const BaseAttack& gun = *tank.skillCf[0]->attackType;
    vec2 now = tank.GetDirectionAttack(0), way = need<Collider>(*nearest).box().centre() - from;
    float fall = fallOf(gun), speed = gun.speed * glm::length(now);
    // Leads the target by the time of flight: 10 units away at a speed of 20 takes half a second,
    // so an enemy coming at 2 per second is aimed at 1 unit nearer.
    if (speed > 0) way += need<Body>(*nearest).velocity() * (glm::length(way) / speed);  // where it will be
    // The angle of a throw that passes through `way`. For speed 10, fall 10 and a target 8 away at
    // the same height, the root is 10000 - 6400 = 3600, and the slope (100 - 60) / 80 = 0.5, about
    // 27 degrees. Taking the root away gives the flatter of the two arcs.
    float square = speed * speed, root = square * square - fall * (fall * way.x * way.x + 2 * way.y * square);
    // A negative root means that the target is out of reach, and without a fall the formula would
    // divide by 0: both cases aim straight at it.
    float wanted = root < 0 || fall <= 0 ? std::atan2(way.y, way.x) : std::atan2(square - std::sqrt(root), fall * way.x);
    return degrees(wanted - std::atan2(now.y, now.x));
  }
  RepairKit* repairKit(const Object& map) {
    constexpr double kLooksEach = 0.5;
    // Searching the whole map is kept to twice a second; between the searches the last find is
    // returned, which may be none.
    if (gameTime() - looked > kLooksEach) {
      looked = gameTime();
      kit = map.getInChildren<RepairKit>();
      // `asked` remembers the kit, so that the next search doesn't call Watch on it again.
      if (kit && kit->offers() && kit != asked) (asked = kit)->Watch();
    }
    return kit.get();
  }
  static float fallOf(const BaseAttack& gun) {
    // Without a bullet, or with one that has no body, the fall is 0 and toAim reckons with a
    // straight shot.
    const Body* body = gun.bullet ? gun.bullet.get<Body>() : nullptr;
    return body ? -kGravity * body->gravityScale : 0;
  }

  Ref<RepairKit> kit, asked;
  double looked = 0;
};
COMPONENT(RobotFighter, Component)

static const bool fighterWords = [] {
  // These words are taught while the program loads, before any battle exists, so each one looks up
  // the map and the managers only when it is spoken.
  Robot::teach("fight", [](const Robot::Words& words) {
    instantiate(Object("RobotFighter")).add<RobotFighter>().aims = words.size() < 2 || words[1] != "blind";
  });
  Robot::teach("enemy", [](const Robot::Words& words) {  // "enemy Heavy": this one comes, a boss too, and no further waves
    LevelManager& levels = *LevelManager::Instance();
    // The question "run" reads this same state as a win, so a script that uses this word should
    // ask for the enemy instead.
    levels.currentMap->spawnEnemy->spawnState = SpawnState::End;
    std::string unit;
    for (const char* folder : {"Units/Air/", "Units/Bosses/", "Units/Enemies/"})
      if (unit.empty() || !Template::exists(unit)) unit = folder + words.at(1);
    Template made = Template::named(unit);
    // What is a tank comes in on the ground, anything else where planes do.
    vec2 place = made.get<BaseTank>() ? levels.GetSpawnPoint() : levels.currentMap->spawnEnemy->pointSpawnPlane();
    need<BaseEnemy>(made);  // before it stands in the world: the healer is none
    auto& enemy = need<BaseEnemy>(instantiate(made, place, 0, mapObject()));
    levels.currentMap->AddToList(dynamic_cast<Component&>(enemy), TypeEnemy::NONE);
    enemy.InitializedStarts(1500, 50, EWaveType::Main);
  });
  Robot::teach("gift", [](const Robot::Words& words) {  // "gift GOLD 100 GEM 5", with its popup
    Gifts gifts;
    // Takes the words in pairs. A last name without its amount is left out: "gift GOLD 100 GEM"
    // gives only the gold.
    for (size_t i = 1; i + 1 < words.size(); i += 2) {
      gifts.push_back({RewardType::NONE, std::stoi(words[i + 1])});
      // The name is written straight into the gift just added. An unknown one throws before
      // anything is given.
      if (!enumFromName(words[i], gifts.back().rewardType)) throw std::runtime_error("there is no reward " + words[i]);
    }
    DataManager::ReceiveGift(true, true, "robot", {}, gifts);
  });
  Robot::teachQuestion("enemy", [](const Robot::Words& words) {  // "until enemy Heavy 90": one that is alive
    const LevelData* map = LevelManager::Instance()->currentMap.get();
    auto named = [&](auto& enemy) { return enemy && dynamic_cast<Component&>(*enemy).object->name == words.at(1); };
    // Both lists are searched, as planes are kept apart from tanks; without a map the answer is
    // no.
    return map && (std::any_of(map->ListEnemy.begin(), map->ListEnemy.end(), named) ||
                   std::any_of(map->ListPlane.begin(), map->ListPlane.end(), named));
  });
  Robot::teachQuestion("wave", [](const Robot::Words& words) {  // "until wave 5 300": of those that came
    // The count is one behind the number asked for: at 4, "wave 5" is already true.
    return LevelManager::Instance()->GetWaveCount() + 1 >= std::stoi(words.at(1));
  });
  Robot::teachQuestion("chests", [](const Robot::Words& words) {  // "until chests 2 90": of a boss who returns
    return LevelManager::Instance()->chestAmount >= std::stoi(words.at(1));
  });
  Robot::teachQuestion("music", [](const Robot::Words& words) {  // "expect music battle"
    return audio().currentMusic() == Sound::named("Sounds/" + words.at(1));
  });
  Robot::teachQuestion("run", [](const Robot::Words& words) {
    LevelData* map = LevelManager::Instance()->currentMap.get();
    // Won means that no more waves come, lost that the tank is dead before that. While neither
    // holds, both questions answer no, and a script can wait on either.
    bool won = map && map->spawnEnemy->spawnState == SpawnState::End;
    return words.at(1) == "won" ? won : !won && RobotFighter::beaten();
  });
  return true;
}();
