// Chance. A Random gives the same numbers on every machine for the same seed; copying one copies what it will give next.
// There is one for what happens and one for looks and sounds, so that an effect never changes a battle.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

class Random {
 public:
  explicit Random(uint64_t seed = 1);

  uint64_t next();
  int range(int a, int b);        // a up to b - 1; an empty range gives a
  float range(float a, float b);  // both ends included
  bool chance(float share) { return float(next() >> 40) < share * 0x1000000; }

  template <class List>
  auto& pick(List& list) {
    if (std::size(list) == 0) throw std::logic_error("nothing to pick from");
    return list[range(0, int(std::size(list)))];
  }
  template <class List>
  void shuffle(List& list) {
    for (int i = int(std::size(list)); i > 1; --i) std::swap(list[i - 1], list[range(0, i)]);
  }

  bool operator==(const Random&) const = default;

 private:
  uint64_t a, b;
};

Random& playRandom();   // what happens: levels, damage, rewards
Random& looksRandom();  // effects and sounds

// New ones come from a generator of their own: who seeds the play again, as a replay does, never sees an old id twice.
std::string newGuid();

void seedRandom(uint64_t seed);  // everything above follows from it; without a call, each run differs
