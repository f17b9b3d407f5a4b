// The vocabulary that every file shares: vectors, colours, boxes. Precompiled, so it costs nothing to include.
#pragma once
#include <cmath>
#include <cstdint>
#include <functional>
#include <glm/ext/quaternion_float.hpp>
#include <glm/geometric.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float radians(float degrees) { return degrees * (kPi / 180); }
inline constexpr float degrees(float radians) { return radians * (180 / kPi); }

// A colour with straight (not premultiplied) alpha, each part 0 to 1. Files write it as "#rrggbb" or "#rrggbbaa".
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static constexpr Color hex(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }
  constexpr Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr bool operator==(const Color&) const = default;
};
constexpr Color mix(const Color& a, const Color& b, float t) {
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

inline vec2 mix(vec2 a, vec2 b, float t) { return a + (b - a) * t; }
inline float mix(float a, float b, float t) { return a + (b - a) * t; }

// An upright rectangle between two corners, y upwards.
struct Box {
  vec2 min{0, 0}, max{0, 0};

  static Box around(vec2 centre, vec2 size) { return {centre - size * 0.5f, centre + size * 0.5f}; }
  vec2 size() const { return max - min; }
  vec2 centre() const { return (min + max) * 0.5f; }
  bool contains(vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  bool overlaps(const Box& o) const { return o.min.x <= max.x && o.max.x >= min.x && o.min.y <= max.y && o.max.y >= min.y; }
  bool operator==(const Box&) const = default;
};
