/*
 * Puts one prototype at a time before the player in a survival game. At the start the menu is
 * filled and a run begins; a press in the menu replaces the last prototype with a new one, placed
 * by bring(), and turns its deeds into buttons. Each frame the sign takes its present state. The
 * presses and the sign first look whether shown still holds something, as a prototype can be
 * destroyed in play.
 */
#include "prototypes/workshop/workshop.h"

#include "battle/hud/gameplay_ui.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/aid.h"
#include "enemies/bosses/boss_base.h"
#include "engine/ui/button.h"
#include "engine/ui/follow.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "ui/ui_manager.h"

struct Shown {
  std::string name, about;
  Template unit;
  vec2 at{14, 1};  // from the player, and above the ground there
};
RECORD(Shown, name, about, unit, at)

class Workshop : public Component {
 public:
  std::vector<Shown> exhibits;
  Ref<CopyList> menu, buttons;
  Ref<Label> about, sign;  // the latter above what is shown

  void onStart() override;
  void onFrame(float) override;

 private:
  void begin();
  void show(const Shown& next);
  Ref<Object> shown;
};
COMPONENT(Workshop, Component, exhibits, menu, buttons, about, sign)

static void label(Object& button, const std::string& name, std::function<void()> press) {
  button.getInChildren<Label>()->text = name;
  // Without this, a button filled a second time would do its old deed along with the new one.
  button.get<Button>()->click.clear();
  button.get<Button>()->click.listen(button, std::move(press));
}

void Workshop::onStart() {
  menu->show(int(exhibits.size()),
             [this](Object& button, int i) { label(button, exhibits[size_t(i)].name, [this, i] { show(exhibits[size_t(i)]); }); });
  begin();
}
// A run without waves, whose player can't lose.
void Workshop::begin() {
  GameManager::Instance()->PlayMode(GameMode::SURVIVAL, 1, false);
  LevelData& map = *LevelManager::Instance()->currentMap;
  map.spawnEnemy->spawnState = SpawnState::End;
  map.planeHealer = {};
}

void Workshop::show(const Shown& next) {
  constexpr int kMuch = 1 << 29;
  constexpr float kAbove = 15;
  GameState state = battle.gameState();
  if (state == GameState::PAUSE) return;
  if (shown) destroy(*shown);
  if (state != GameState::PLAYING) begin();  // somebody went home
  PlayerController& player = *battle.Player;
  // Set at each showing, since begin() may just have started another run.
  player.maxHealth = player.currentHealth = kMuch;

  // With the player at (2, 0) and at = {14, 1} the ray starts at (16, 15). Ground at height 3
  // gives the place (16, 4); without ground it is (16, 1), counted from the player's own height.
  vec2 ahead = player.object->position() + vec2(next.at.x, kAbove);
  RayHit ground = groundBelow(ahead);
  vec2 place = (ground ? ground.point : ahead - vec2(0, kAbove)) + vec2(0, next.at.y);
  shown = &bring(next.unit, place, *mapObject());
  if (auto* hud = UIManager::Instance()->GetUIActive<GameplayUI>(UIName::GAMEPLAY)) hud->ActiveHpBoss(shown->get<BossBase>());

  sign->get<FollowWorld>()->target = shown;
  about->text = next.about;
  auto exhibit = shown->getInChildren<Exhibit>();
  std::vector<Deed> deeds = exhibit ? exhibit->deeds() : std::vector<Deed>{};
  buttons->show(int(deeds.size()), [&](Object& button, int i) {
    // The press keeps its own copy of act, because deeds is gone once show() returns.
    label(button, deeds[size_t(i)].name, [this, act = deeds[size_t(i)].act] {
      if (shown) act();  // it may have been shot meanwhile
    });
  });
}

void Workshop::onFrame(float) {
  auto exhibit = shown ? shown->getInChildren<Exhibit>() : nullptr;
  sign->text = exhibit ? exhibit->state() : "";
}

Object& bring(const Template& unit, vec2 place, Object& parent) {
  constexpr int kHealth = 3000, kDamage = 50;
  Object& made = instantiate(unit, place, 0, &parent);
  // Only an enemy is entered in the map's list and given health and damage, so a current map must
  // exist by then. Anything else is just placed.
  if (auto enemy = made.get<BaseEnemy>()) {
    LevelManager::Instance()->currentMap->AddToList(dynamic_cast<Component&>(*enemy), TypeEnemy::NONE);
    enemy->InitializedStarts(kHealth, kDamage, EWaveType::Main);
  }
  return made;
}
