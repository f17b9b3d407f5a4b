/*
 * Turns an outline into convex pieces by clipping ears and then joining neighbours again.
 * convexPieces() first drops repeated points and makes the order counter-clockwise, which
 * isConvex(), isEar() and merge() rely on; an outline that is already convex and small enough
 * comes back whole.
 */
#include "engine/physics/outline.h"

namespace {
constexpr size_t kMostPoints = 8;
using Outline = std::vector<vec2>;

float cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }
float turnAt(vec2 a, vec2 b, vec2 c) { return cross(b - a, c - b); }  // positive: to the left

bool isConvex(const Outline& o) {
  for (size_t i = 0, n = o.size(); i < n; ++i)
    if (turnAt(o[i], o[(i + 1) % n], o[(i + 2) % n]) < -1e-6f) return false;
  return true;
}

bool isEar(const Outline& o, size_t i) {
  size_t n = o.size(), before = (i + n - 1) % n, after = (i + 1) % n;
  vec2 a = o[before], b = o[i], c = o[after];
  if (turnAt(a, b, c) <= 0) return false;
  for (size_t k = 0; k < n; ++k) {
    if (k == before || k == i || k == after) continue;
    vec2 p = o[k];
    // Points on the triangle's edge block it too, but one equal to a corner doesn't, as an outline
    // may touch itself there.
    if (p != a && p != b && p != c && cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0) return false;
  }
  return true;
}

// Joins the second to the first across an edge that they share, when the result is still sound.
bool merge(Outline& a, const Outline& b) {
  for (size_t i = 0; i < a.size(); ++i)
    for (size_t k = 0; k < b.size(); ++k) {
      // Both run counter-clockwise, so a shared edge runs opposite ways in them. (0,0) (1,0) (0,1)
      // and (1,0) (1,1) (0,1) share the slant, and (1,1) goes in between: (0,0) (1,0) (1,1) (0,1).
      if (a[i] != b[(k + 1) % b.size()] || a[(i + 1) % a.size()] != b[k]) continue;
      Outline both(a.begin(), a.begin() + i + 1);
      for (size_t m = 2; m < b.size(); ++m) both.push_back(b[(k + m) % b.size()]);
      both.insert(both.end(), a.begin() + i + 1, a.end());
      if (both.size() > kMostPoints || !isConvex(both)) return false;
      a = std::move(both);
      return true;
    }
  return false;
}
}  // namespace

std::vector<std::vector<vec2>> convexPieces(std::vector<vec2> rest) {
  rest.erase(std::unique(rest.begin(), rest.end()), rest.end());
  if (rest.size() > 1 && rest.front() == rest.back()) rest.pop_back();
  float area = 0;
  for (size_t i = 0; i < rest.size(); ++i) area += cross(rest[i], rest[(i + 1) % rest.size()]);
  if (rest.size() < 3 || area == 0) return {};
  if (area < 0) std::reverse(rest.begin(), rest.end());
  if (rest.size() <= kMostPoints && isConvex(rest)) return {rest};

  std::vector<Outline> pieces;
  while (rest.size() > 3) {
    size_t i = 0, n = rest.size();
    while (i < n && !isEar(rest, i)) ++i;
    if (i == n) {  // what is left may be a flat remainder
      i = 0;
      while (i < n && std::abs(turnAt(rest[(i + n - 1) % n], rest[i], rest[(i + 1) % n])) > 1e-6f) ++i;
      // Neither an ear nor a flat corner is left, so no cut is possible and the whole outline is
      // refused.
      if (i == n) return {};
    } else {
      pieces.push_back({rest[(i + n - 1) % n], rest[i], rest[(i + 1) % n]});
    }
    rest.erase(rest.begin() + i);
  }
  pieces.push_back(rest);
  for (size_t i = 0; i < pieces.size(); ++i)
    for (size_t k = i + 1; k < pieces.size();) {
      if (merge(pieces[i], pieces[k])) {
        pieces.erase(pieces.begin() + k);
        // The grown piece may now take one that it refused before.
        k = i + 1;
      } else {
        ++k;
      }
    }
  return pieces;
}
