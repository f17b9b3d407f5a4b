// A value along a way from 0 to 1: the height of a jump, the size of a particle over its life. Smooth, and never beyond its keys.
// Files write one number, a list of them at equal distances, or their places too: [[0, 0], [0.2, 1], [1, 0]].
#pragma once
#include "engine/core/type.h"

struct Curve {
  std::vector<vec2> keys;  // progress and value

  Curve() = default;
  Curve(float always) : keys{{0, always}} {}
  Curve(std::vector<vec2> keys) : keys(std::move(keys)) {}

  float at(float progress) const;  // 1 when there are no keys
  float most() const;
};

class CurveType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override;
  void write(const void* from, Json& to, JsonStyle) const override;
  void copy(void* to, const void* from) const override { *static_cast<Curve*>(to) = *static_cast<const Curve*>(from); }
};
template <>
struct TypeFor<Curve> {
  using type = CurveType;
};
