// An island in a diorama, with houses that fill with colour from below as they are built.
#pragma once
#include "engine/core/object.h"
#include "engine/core/template.h"
#include "island/islands.h"

class Solid;

class ComponentFill : public Component {  // a house
 public:
  Ref<Object> bulleye;  // over the roof, while it may be chosen
  Ref<Object> fx_explode, fx_fire, fx_fill;
  Ref<Object> alive;  // what goes on in it once it is finished; not every house has some

  DataIslandComponent data;
  int pointValue = 0;  // what is built

  void SetFill(int points);      // -1: nobody builds here yet
  void UpdateFill(float share);  // only what one sees
  int GetPointRemain() const { return data.require - pointValue; }
  bool complete() const { return pointValue >= data.require; }
  vec3 GetPosProgress(float share) const;  // up to where the colour reaches
  vec3 GetPosProgress() const { return GetPosProgress(std::clamp(float(pointValue) / float(data.require), 0.0f, 1.0f)); }
  void PlayFxFill(bool isPlay);
  void ShowBulleye(bool isShow);
  void hit();  // by a missile

  void onCreate() override;

 private:
  Ref<Solid> solid;
};

class IslandObject : public Component {
 public:
  Ref<Object> fx_shield, people;
  DataIsland data;
  int idxHouseActive = 0;  // the house in progress

  // As it looks for whoever builds this island, has finished it, or has yet to reach it.
  void Init(const DataIsland& data, int userIslandId, int userIslandProgress);
  ComponentFill* curComponentFill() const { return houses.at(idxHouseActive).get(); }
  void SetShield(bool active);
  void ShowBulleye(bool isShow);           // on the houses that stand
  void ShowSmoke(bool isShow);             // over the house in progress, while a raid's damage isn't mended
  void bloom(const ComponentFill& house);  // it stands now: what grows around it gets its colours

  std::vector<Ref<ComponentFill>> houses;

 private:
  void findGardens();
  std::vector<std::vector<Ref<Solid>>> gardens;  // what stands on the island, by the nearest house
};

IslandObject& SpawnIsland(const DataIsland& data, Object& parent, vec3 at);

// Turns with the finger, and on for a while after it.
class RotationObject : public Component {
 public:
  float dragSpeed = 130, stopSpeed = 1.6f;  // degrees for the width of the screen
  bool held = false;                        // by something else
  void onFrame(float time) override;

 private:
  float speed = 0, drawn = 0;
};

// Flies to a house in a swaying line, or bursts on the shield around the island.
class Missile : public Component {
 public:
  std::function<void()> onDone;  // once

  void Init(ComponentFill& house, float shieldRadius);  // 0: no shield
  void onStep(float time) override;

 private:
  void burst(const char* effect);
  Ref<ComponentFill> target;
  float speed = 0, deviation = 0, time = 0, shield = 0;
};
