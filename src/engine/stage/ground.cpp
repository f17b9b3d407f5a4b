/*
 * Turns a few points into a smooth edge, and makes from it the collider, the filled body and the
 * strip along the edge. build makes the line, its lengths and its pieces; edge calls it while
 * there is no line yet, but a later change of points shows only after rebuild. The body is cut
 * when first drawn, and again when look or light differ from those it was cut with. Line, pieces
 * and body are kept around the object, and draw brings them into the world.
 */
#include "engine/stage/ground.h"

#include "engine/draw/painter.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"
#include "engine/stage/stage.h"

RECORD(GroundLook, fill, fillSize, fillColor, deepColor, deepAt, edge, edgeHeight, edgeAbove, edgeColor)
RECORD(GroundPoint, at, before, after, corner)
COMPONENT(Ground, Drawable, points, look, light, depth, closed, beyond)

namespace {
constexpr float kSection = 0.5f;  // units between two points of the edge, at most
constexpr size_t kPiece = 24;     // sections that are left out or drawn together

float cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }

// Cuts ears off until nothing is left. The points go round clockwise.
std::vector<int> trianglesOf(const std::vector<vec2>& line) {
  std::vector<int> left(line.size()), triangles;
  // Turned round to run counterclockwise, so that a corner that bulges out has a positive cross
  // product in isEar.
  for (size_t i = 0; i < left.size(); ++i) left[i] = int(left.size() - 1 - i);
  auto isEar = [&](int a, int b, int c) {
    if (cross(line[b] - line[a], line[c] - line[b]) <= 0) return false;
    for (int p : left)
      if (p != a && p != b && p != c && cross(line[b] - line[a], line[p] - line[a]) >= 0 &&
          cross(line[c] - line[b], line[p] - line[b]) >= 0 && cross(line[a] - line[c], line[p] - line[c]) >= 0)
        return false;
    return true;
  };
  while (left.size() > 2) {
    size_t n = left.size(), ear = 0;
    while (ear < n && !isEar(left[ear], left[(ear + 1) % n], left[(ear + 2) % n])) ++ear;
    if (ear == n) break;  // it crosses itself
    triangles.insert(triangles.end(), {left[ear], left[(ear + 1) % n], left[(ear + 2) % n]});
    left.erase(left.begin() + (ear + 1) % n);
  }
  return triangles;
}
}  // namespace

void Ground::build() const {
  line.clear(), along.clear(), pieces.clear(), body.clear();
  box = {};
  size_t n = points.size();
  if (n < 2) return;

  // Its handles, or ones that lead from the neighbour before to the one after, a third of the way long.
  auto handle = [&](size_t i, int side) {
    const GroundPoint& p = points[i];
    // One handle set by hand makes both count as written, so the other may be 0 on purpose.
    if (p.before != vec2(0) || p.after != vec2(0)) return side < 0 ? p.before : p.after;
    if (p.corner || (!closed && (i == 0 || i == n - 1))) return vec2(0);
    vec2 last = points[(i + n - 1) % n].at, next = points[(i + 1) % n].at;
    vec2 way = next - last;
    if (way == vec2(0)) return way;
    return glm::normalize(way) * (glm::distance(p.at, side < 0 ? last : next) / 3 * side);
  };
  auto add = [&](vec2 p) {
    // Points this close are dropped, so that neighbours always lie far enough apart to give a
    // direction.
    if (!line.empty() && glm::distance(line.back(), p) < 0.01f) return;
    along.push_back(line.empty() ? 0 : along.back() + glm::distance(line.back(), p));
    line.push_back(p);
  };
  add(points[0].at);
  // An open edge has one stretch fewer than it has points; a closed one goes on from the last to
  // the first, so its line ends where it began.
  for (size_t i = 0; i + (closed ? 0 : 1) < n; ++i) {
    vec2 a = points[i].at, b = a + handle(i, 1), d = points[(i + 1) % n].at, c = d + handle((i + 1) % n, -1);
    bool straight = b == a && c == d;
    // The way over both handles is never shorter than the curve: three legs of 1 unit give 6
    // steps, so sections of at most 0.5 on average.
    int steps = straight ? 1 : int(std::ceil((glm::distance(a, b) + glm::distance(b, c) + glm::distance(c, d)) / kSection));
    for (int k = 1; k <= steps; ++k) {
      float t = float(k) / steps, s = 1 - t;
      add(a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t));
    }
  }
  if (line.size() < 2) return;

  box = {line[0], line[0]};
  // Neighbouring pieces share a point: 50 points make 0 to 24, 24 to 48 and 48 to 49.
  for (size_t first = 0; first + 1 < line.size(); first += kPiece) {
    Piece piece{first, std::min(first + kPiece, line.size() - 1), {line[first], line[first]}};
    for (size_t i = piece.first; i <= piece.last; ++i) piece.box = {glm::min(piece.box.min, line[i]), glm::max(piece.box.max, line[i])};
    box = {glm::min(box.min, piece.box.min), glm::max(box.max, piece.box.max)};
    pieces.push_back(piece);
  }
}

const std::vector<vec2>& Ground::edge() const {
  if (line.empty()) build();
  return line;
}
float Ground::heightAt(float x) const {
  const std::vector<vec2>& all = edge();
  if (all.empty()) return 0;
  // The search needs x to rise along the edge. Past the two returns below, a.x < x <= b.x holds,
  // so the slope never divides by 0.
  auto next = std::partition_point(all.begin(), all.end(), [&](vec2 p) { return p.x < x; });
  if (next == all.begin()) return all.front().y;
  if (next == all.end()) return all.back().y;
  vec2 a = next[-1], b = next[0];
  return a.y + (b.y - a.y) * (x - a.x) / (b.x - a.x);
}

void Ground::rebuild() {
  build();
  if (EdgeCollider* first = get<EdgeCollider>()) collide(*first);
}

// In several pieces: each body that touches ground looks through all the contacts of its piece.
void Ground::collide(EdgeCollider& first) {
  constexpr size_t kPiece = 24;
  std::vector<EdgeCollider*> pieces;
  for (Component* c : object->components())
    if (auto* piece = dynamic_cast<EdgeCollider*>(c)) pieces.push_back(piece);
  if (closed || line.size() < 2) {
    first.points = line;
    first.closed = closed;
    if (closed && !line.empty()) first.points.pop_back();  // the first one again
    return;
  }
  size_t used = 0;
  // Each collider takes up to 24 sections and also learns the point just outside either end: on a
  // long edge the second one gets 24 to 48, with 23 before and 49 after.
  for (size_t from = 0; from + 1 < line.size(); from += kPiece, ++used) {
    if (used == pieces.size()) pieces.push_back(&object->add<EdgeCollider>());
    EdgeCollider& piece = *pieces[used];
    size_t to = std::min(from + kPiece, line.size() - 1);
    static_cast<ColliderSettings&>(piece) = first;
    piece.points.assign(line.begin() + from, line.begin() + to + 1);
    piece.before = from > 0 ? std::optional(line[from - 1]) : std::nullopt;
    piece.after = to + 1 < line.size() ? std::optional(line[to + 1]) : std::nullopt;
  }
  // Colliders left over from a longer edge stay on the object, emptied, for a later rebuild to
  // fill.
  for (; used < pieces.size(); ++used) pieces[used]->points.clear();
}
void Ground::onCreate() { rebuild(); }

Box Ground::bounds() const {
  edge();
  float margin = look->edgeHeight;
  return {box.min - vec2(margin, margin + (closed ? 0 : depth)), box.max + margin};
}

void Ground::draw(Painter& painter, const mat4& matrix) {
  if (edge().size() < 2) return;
  Affine place(matrix);
  Box view = shownBy(painter, place);
  view = {view.min - look->edgeHeight, view.max + look->edgeHeight};
  if (body.empty() || bodyLook != look || bodyLight != light) cutBody();
  Affine before = painter.view();
  // Tiles lie around the object, so the view takes in its place; drawEdge moves its points itself
  // and needs the old view back.
  painter.setView(before * place);
  for (const Tile& tile : body)
    if (tile.box.overlaps(view)) painter.tile(look->fill, tile, look->fillSize);
  painter.setView(before);
  if (look->edge) drawEdge(painter, place, view);
}

void Ground::cutBody() const {
  const GroundLook& l = *look;
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  auto add = [&](vec2 p, Color color) { vertices.push_back({p, p / l.fillSize, color * light}); };
  if (closed) {
    for (vec2 p : line) add(p, mix(l.fillColor, l.deepColor, std::clamp((box.max.y - p.y) / l.deepAt, 0.0f, 1.0f)));
    indices = trianglesOf({line.begin(), line.end() - 1});
  } else {
    float lowest = box.min.y - depth;
    size_t last = line.size() - 1, step = l.edge ? 2 : 1;  // the strip along the edge hides that it is less round
    // Steps over points but always ends on the last: with last = 5 and step = 2 it visits 0, 2, 4
    // and 5.
    for (size_t i = 0; i <= last; i += i == last ? 1 : std::min(step, last - i)) {
      vec2 top = line[i];  // down to where the tint is darkest, then on to the lower end
      // With a top of 3, deepAt 8 and lowest -1, deep is -1 and its tint only half way; the band
      // below it then has no height.
      float deep = std::max(top.y - l.deepAt, lowest);
      add(top, l.fillColor), add({top.x, deep}, mix(l.fillColor, l.deepColor, (top.y - deep) / l.deepAt)),
          add({top.x, lowest}, l.deepColor);
      int v = int(vertices.size()) - 6;
      if (v < 0) continue;
      for (int row : {0, 1}) indices.insert(indices.end(), {v + row, v + row + 1, v + row + 4, v + row, v + row + 4, v + row + 3});
    }
  }
  body = Painter::cutIntoTiles(vertices, indices);
  bodyLook = look;
  bodyLight = light;
}

void Ground::drawEdge(Painter& painter, const Affine& place, const Box& view) const {
  constexpr float kOutline = 5 / 64.0f;
  const GroundLook& l = *look;
  vec2 own = l.edge.size();
  float length = along.back() - 2 * beyond, repeat = l.edgeHeight * own.x / own.y;
  // Stretched or squeezed so that whole pictures fit: 30 units and a natural repeat of 4 make 8
  // pictures of 3.75.
  repeat = length / std::max(1.0f, std::round(length / repeat));
  auto upAt = [&](size_t i) {
    // The last point of a closed line is the first again, so the neighbours of both are the last
    // but one and the second: the two ends get the same direction.
    size_t before = i > 0 ? i - 1 : closed ? line.size() - 2 : 0, after = i + 1 < line.size() ? i + 1 : closed ? 1 : i;
    vec2 way = glm::normalize(line[after] - line[before]);
    return vec2(-way.y, way.x);
  };
  std::vector<RibbonPoint> ribbon;
  auto finish = [&] {
    if (ribbon.size() > 1) painter.ribbon(l.edge, ribbon);
    ribbon.clear();
  };
  for (const Piece& piece : pieces) {
    if (!piece.box.overlaps(view)) {
      finish();
      continue;
    }
    // A ribbon carried over from the piece before already holds the shared point.
    for (size_t i = piece.first + !ribbon.empty(); i <= piece.last; ++i) {
      vec2 up = upAt(i);
      // On a closed piece the strip shrinks as the slope steepens: an up.y of 0.8 leaves 0.6 of
      // its height, one of 0.6 or less nothing.
      float grown = closed ? std::clamp((up.y - 0.6f) * 3, 0.0f, 1.0f) : 1;
      if (grown > 0)
        ribbon.push_back({place(line[i] + up * (l.edgeAbove - l.edgeHeight * grown)), place(line[i] + up * l.edgeAbove),
                          (along[i] - beyond) / repeat, l.edgeColor * light});
      else
        finish();
    }
  }
  finish();
  if (closed) {  // the outline goes all around, the grass grows on top only
    for (size_t i = 0; i < line.size(); ++i)
      ribbon.push_back({place(line[i] - upAt(i) * (kOutline - l.edgeAbove)), place(line[i] + upAt(i) * l.edgeAbove), 0, kInk});
    drawSmooth(painter, ribbon, Blend::normal);
  }
}
