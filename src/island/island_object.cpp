/*
 * Builds an island's houses from its data and shows how far they are built, turns an island under
 * the finger and steers missiles onto houses. SpawnIsland gives the ground alone; Init adds the
 * houses and must run before calls that go by idxHouseActive. Init splits the player's progress
 * into finished houses, one in progress and untouched ones, and hands the points to the houses,
 * which turn them into a share that sets colour height and effect positions. Missiles aim by that
 * same height measure and report through onDone when they burst.
 */
#include "island/island_object.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/stage/solids.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointing.h"

COMPONENT(ComponentFill, Component, bulleye, fx_explode, fx_fire, fx_fill, alive)
COMPONENT(IslandObject, Component, fx_shield, people)
COMPONENT(RotationObject, Component, dragSpeed, stopSpeed)
COMPONENT(Missile, Component)

// --- a house -----------------------------------------------------------------------------------------------------------------------------
void ComponentFill::onCreate() { solid = get<Solid>(); }
// A negative value is stored as 0 points, but the unfilled part takes the kUnreached colour, so a
// house out of reach looks different from one that was just begun.
void ComponentFill::SetFill(int points) {
  static const Color kUnreached = Color::hex(0xa4b1c9);
  solid->unfilled = points < 0 ? kUnreached : Solid().unfilled;
  pointValue = std::clamp(points, 0, data.require);
  UpdateFill(float(pointValue) / float(data.require));
}
// Leaves pointValue alone, so a caller can run the colour up step by step while complete() and
// GetPointRemain() keep their answers.
void ComponentFill::UpdateFill(float share) {
  solid->fill = share;
  if (alive) alive->setActive(share >= 1);
  fx_fill->setPosition(GetPosProgress(share));
}
// The height is measured in the house's own space and then carried into the world, so the point
// stays right while the island turns.
vec3 ComponentFill::GetPosProgress(float share) const { return object->toWorld3({0, solid->height() * share, 0}); }
void ComponentFill::PlayFxFill(bool isPlay) {
  fx_fill->setPosition(GetPosProgress());
  fx_fill->setActive(isPlay);
}
void ComponentFill::ShowBulleye(bool isShow) {
  constexpr float kAbove = 1;
  bulleye->setLocalPosition(vec3(0, solid->height() + kAbove, 0));
  bulleye->setActive(isShow);
}
void ComponentFill::hit() {
  static constexpr Color kSoot = Color::hex(0x8a7a78);
  fx_explode->setActive(true);
  shakeScale(*object, 0.18f, 0.5f);
  tween(*solid, 0.3f, [solid = solid.get()](float t) { solid->tint = mix(Color(), kSoot, t); });
  later("Fire", 0.2f, [this] { fx_fire->setActive(true); });
}

// --- an island ---------------------------------------------------------------------------------------------------------------------------
void IslandObject::Init(const DataIsland& shown, int userIslandId, int userIslandProgress) {
  data = shown;
  SetShield(false);
  // Starting at houses.size() makes a second Init for the same island refresh the houses instead
  // of doubling them. Places are numbered from 1, houses from 0.
  for (size_t i = houses.size(); i < data.dataComponent.size(); ++i) {
    Object* place = object->child("Place" + std::to_string(i + 1));
    Object& house = instantiate(Template::named("ComponentIsland/" + data.dataComponent[i].loadPath), place);
    house.setLocalPosition(vec3(0));
    houses.push_back(Ref(house.get<ComponentFill>()));
    houses.back()->data = data.dataComponent[i];
  }
  if (gardens.empty()) findGardens();
  // With houses that cost 1000 and 1200, a progress of 1500 gives index 1 and 500 points: house 0
  // is full, house 1 shows 500 of 1200 and later ones get -1.
  HouseInProgress at = islands::houseInProgress(data, userIslandProgress);
  int finishedHouses = data.Id < userIslandId ? int(houses.size()) : data.Id == userIslandId ? at.index : 0;
  for (int i = 0; i < int(people->children().size()); ++i) people->children()[i]->setActive(i < finishedHouses);
  // On a finished island at.index equals the number of houses, so it is capped to keep
  // curComponentFill() inside the list.
  idxHouseActive = std::min(at.index, int(houses.size()) - 1);
  for (int i = 0; i < int(houses.size()); ++i) {
    ComponentFill& house = *houses[i];
    bool finished = data.Id < userIslandId || (data.Id == userIslandId && i < at.index);
    bool begun = data.Id == userIslandId && i == at.index;
    house.SetFill(finished ? house.data.require : begun ? at.points : -1);
    for (const Ref<Solid>& plant : gardens[size_t(i)]) plant->fill = finished ? 1 : 0;
  }
}
// Sorts the plants by their nearest house, so the houses must already hang in their places. It
// looks at direct children of the island and passes over the people and solids without an outline.
void IslandObject::findGardens() {
  constexpr float kLand = 8.3f;  // what lies further out is the sea's
  gardens.resize(houses.size());
  for (Object* thing : object->children()) {
    Solid* solid = thing->get<Solid>();
    vec3 at = thing->localPosition();
    if (!solid || thing == people.get() || glm::length(vec2(at.x, at.z)) > kLand || !solid->outline) continue;
    // The house itself sits at zero inside its place, so the place's position is the one to
    // compare.
    auto distance = [&](const Ref<ComponentFill>& house) { return glm::length(house->object->parent()->localPosition() - at); };
    gardens[size_t(std::ranges::min_element(houses, {}, distance) - houses.begin())].push_back(Ref(solid));
  }
}
void IslandObject::bloom(const ComponentFill& house) {
  // The house is recognised by its address, so it must be an element of this island's own list.
  // For other houses the inner loop runs over an empty list.
  for (size_t i = 0; i < houses.size(); ++i)
    for (const Ref<Solid>& plant : houses[i].get() == &house ? gardens[i] : std::vector<Ref<Solid>>()) {
      tween(*plant, 0.9f, [plant = plant.get()](float t) { plant->fill = t; });
      shakeScale(*plant->object, 0.15f, 0.5f);
    }
}
void IslandObject::SetShield(bool active) { fx_shield->setActive(active); }
void IslandObject::ShowBulleye(bool isShow) {
  for (int i = 0; i <= idxHouseActive; ++i) houses[i]->ShowBulleye(isShow);
}
void IslandObject::ShowSmoke(bool isShow) {
  for (size_t i = 0; i < houses.size(); ++i) {
    houses[i]->fx_fire->setPosition(houses[i]->GetPosProgress());
    houses[i]->fx_fire->setActive(isShow && int(i) == idxHouseActive);
  }
}
// The island comes back without houses; the caller still has to call Init.
IslandObject& SpawnIsland(const DataIsland& data, Object& parent, vec3 at) {
  Object& island = instantiate(Template::named("Island/" + data.loadPath), &parent);
  island.setLocalPosition(at);
  return *island.get<IslandObject>();
}

void RotationObject::onFrame(float time) {
  constexpr float kSway = 0.25f, kMost = 240;
  const Pointer* finger = input().pointer();
  bool dragging = !held && finger && finger->held && !pointerOnUi();
  // In the frame of the press neither branch runs: drawn still holds an old position, and using it
  // would make the island jump.
  if (dragging && !finger->pressed) {
    // The way is taken as a share of the screen's width, so half a screen turns the island by 65
    // degrees at the default dragSpeed, whatever the resolution.
    float moved = (finger->at.x - drawn) / (canvasSize().x * pixelsPerUnit()) * dragSpeed;
    object->setLocalRotation(glm::angleAxis(glm::radians(moved), vec3(0, 1, 0)) * object->localRotation());
    speed = time > 0 ? std::clamp(moved / time, -kMost, kMost) : 0;
  } else if (!dragging) {
    // An exponential decay doesn't depend on the frame rate. With the default stopSpeed, less than
    // 1% of the speed is left after one second.
    speed *= std::exp(-time * stopSpeed * 3);
    float sway = held ? 0 : std::cos(float(gameTime()) * kSway) * 2;  // degrees a second: never quite at rest
    object->setLocalRotation(glm::angleAxis(glm::radians((speed + sway) * time), vec3(0, 1, 0)) * object->localRotation());
  }
  if (finger) drawn = finger->at.x;
}

// --- a missile ---------------------------------------------------------------------------------------------------------------------------
void Missile::Init(ComponentFill& house, float shieldRadius) {
  Random& chance = looksRandom();
  target = &house;
  speed = chance.range(13.0f, 15.0f);
  deviation = chance.range(0.9f, 1.4f);
  shield = shieldRadius;
}
// Climbs and sinks about its line, less and less as it comes near, and turns only so fast.
void Missile::onStep(float step) {
  constexpr float kNear = 1.2f, kFar = 20, kSway = 7, kTurn = 95;
  // The target is missing before Init and after a burst; in both cases the missile has nothing
  // left to do.
  if (!target) return destroy(*object);
  time += step;
  vec3 at = object->position3(), goal = target->GetPosProgress(0.6f);
  vec3 way = goal - at;
  // 1 from a distance of 20 on, falling to 0 at 1.2. It fades the sway out and lets the missile
  // turn faster as it closes in.
  float distance = glm::length(way), away = std::clamp((distance - kNear) / (kFar - kNear), 0.0f, 1.0f);
  // Tested before the house is, so a house inside the shield can't be reached while the radius is
  // above zero.
  if (shield > 0 && glm::length(at - target->getInParents<IslandObject>()->object->position3()) < shield)
    return burst("Island/burst-shield");
  if (distance < kNear) return burst("Island/burst");
  way.y += std::cos(time * deviation * 4) * kSway * away;
  quat towards = glm::quatLookAt(glm::normalize(way), vec3(0, 1, 0));
  quat now = object->localRotation();
  // A quaternion and its negative are the same rotation, hence abs; min keeps a rounding error
  // above 1 from turning acos into NaN.
  float angle = glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(now, towards)))));
  // From 142.5 degrees a second far away to 285 close by. If 30 degrees are missing and 3 are
  // allowed, slerp goes a tenth of the way.
  float most = kTurn * step * (2 - away) * 1.5f;
  now = angle > most ? glm::slerp(now, towards, most / angle) : towards;
  object->setLocalRotation(now);
  object->setPosition(at + now * vec3(0, 0, -1) * speed * step);
}
void Missile::burst(const char* effect) {
  Object& flash = instantiate(Template::named(effect), object->parent());
  flash.setPosition(object->position3());
  target = nullptr;
  object->setActive(false);
  // onDone is emptied before it is called, so it can't run twice, and by then the missile is
  // already switched off.
  if (onDone) std::exchange(onDone, {})();
}
