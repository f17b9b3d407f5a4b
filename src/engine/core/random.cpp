/*
 * Turns a seed into repeatable numbers, and keeps three generators for the program, seeded from
 * one source. They are made on first use from the system's random device, and seedRandom replaces
 * them together. Drawing from one doesn't move the others on.
 */
#include "engine/core/random.h"

#include <bit>
#include <random>

// The state is spread from the seed by splitmix64, the numbers are xoroshiro128++: both public domain, by Blackman and Vigna.
Random::Random(uint64_t seed) {
  auto spread = [&] {
    uint64_t z = (seed += 0x9e3779b97f4a7c15);
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
  };
  a = spread();
  b = spread();
}

uint64_t Random::next() {
  uint64_t result = std::rotl(a + b, 17) + a;
  b ^= a;
  a = std::rotl(a, 49) ^ b ^ (b << 21);
  b = std::rotl(b, 28);
  return result;
}

int Random::range(int from, int to) {
  if (to <= from) return from;
  // Taken in 64 bits, as the difference can exceed an int. For 3 to 13 the span is 10; upper bits
  // of 0x80000000 then scale to 5, which gives 8.
  uint64_t span = uint64_t(int64_t(to) - from);
  return int(from + int64_t(((next() >> 32) * span) >> 32));
}

float Random::range(float from, float to) {
  // 24 bits over 2^24 - 1, so that t can reach 1 and the upper end can come up.
  double t = double(next() >> 40) / 0xffffff;
  return float(from * (1 - t) + to * t);
}

namespace {
struct Generators {
  Random play, looks, ids;

  explicit Generators(uint64_t seed) {
    Random source(seed);
    play = Random(source.next());
    looks = Random(source.next());
    ids = Random(source.next());
  }
};
Generators& generators() {
  static Generators all = [] {
    std::random_device device;
    return Generators(uint64_t(device()) << 32 | device());
  }();
  return all;
}
}  // namespace

Random& playRandom() { return generators().play; }
Random& looksRandom() { return generators().looks; }
void seedRandom(uint64_t seed) { generators() = Generators(seed); }

std::string newGuid() {
  uint64_t high = generators().ids.next(), low = generators().ids.next();
  high = (high & ~0xf000ull) | 0x4000;  // version 4, "random"
  // The top two bits become 10, the standard variant: the fourth group begins with 8, 9, a or b.
  low = (low & ~(3ull << 62)) | 1ull << 63;
  char text[37];
  std::snprintf(text, sizeof text, "%08x-%04x-%04x-%04x-%012llx", unsigned(high >> 32), unsigned(high >> 16 & 0xffff),
                unsigned(high & 0xffff), unsigned(low >> 48), (unsigned long long)(low & 0xffffffffffff));
  return text;
}
