// ./play --scene Workshop: prototypes, one at a time, before the player's tank. Each is a template in assets/Prototypes/Workshop/, and
// stands in the list of the scene.
#pragma once
#include "engine/core/template.h"

// What can be asked of a prototype: a button each. And its present state, which stands above it.
struct Deed {
  std::string name;
  std::function<void()> act;
};
class Exhibit {
 public:
  virtual ~Exhibit() = default;
  virtual std::vector<Deed> deeds() { return {}; }
  virtual std::string state() const { return ""; }
};

// Whoever is an enemy comes as in a wave, with a strength that lets one watch him.
Object& bring(const Template& unit, vec2 place, Object& parent);
