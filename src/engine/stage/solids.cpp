/*
 * Shows solids built of simple parts as flat polygons, with nothing but the drawing order to hide
 * what lies behind. Solid::bodies turns the parts into bodies with shared points, faces and edges,
 * and keeps them until the parts change. Diorama::draw has gather put each body or drawable into a
 * Piece as the eye sees it; isBehind compares these, inOrder lines them up and drawSolid paints
 * those that hides does not rule out. Walls and screen points must be there before the sorting,
 * and every line before the drawing. The questions about points at the end use the same View.
 */
#include "engine/stage/solids.h"

#include "engine/draw/painter.h"
#include "engine/stage/stage.h"

ENUM(Shape, box, cylinder, cone, roof, outline)
RECORD(SolidPart, shape, at, size, turn, top, sides, color, points)
COMPONENT(Solid, Component, parts, fill, unfilled, tint, outline, ground)
COMPONENT(Diorama, CameraBase, eye, angle, sky)

void drawSky(Painter& painter, const Gradient& sky, const Box& view, Color light);

namespace {
// Points nearer to the eye than this count as behind it. It also keeps divisions by the depth away
// from zero.
constexpr float kNear = 0.1f;
const vec3 kLight = glm::normalize(vec3(-0.45f, 0.9f, 0.5f));  // from the upper left, behind the viewer

using Face = std::vector<vec3>;  // counterclockwise, seen from outside

// --- shapes ------------------------------------------------------------------------------------------------------------------------------
Face upright(const Face& lower, const Face& upper, size_t i) {
  // The order matters: corners 1 and 2 are the side's right edge, which drawSides relies on when
  // it gives the two edges their own light.
  size_t next = (i + 1) % lower.size();
  return {lower[i], lower[next], upper[next], upper[i]};
}
// Faces in the part's own space, standing on y = 0. But for the roof, the sides come first, side i
// between corners i and i + 1 of the outline, then the top if there is one, then the bottom.
// drawSides needs the sides in front to find their neighbours.
std::vector<Face> facesOf(const SolidPart& part) {
  vec3 s = part.size;
  if (part.shape == Shape::roof) {  // its ridge runs from left to right
    vec3 a{-s.x / 2, 0, s.z / 2}, b{s.x / 2, 0, s.z / 2}, c{s.x / 2, 0, -s.z / 2}, d{-s.x / 2, 0, -s.z / 2};
    // top shortens the ridge: with a width of 4 and a top of 0.5 it runs from -1 to 1, and with a
    // top of 1 the ends stand upright.
    vec3 left{-s.x / 2 * part.top, s.y, 0}, right{s.x / 2 * part.top, s.y, 0};
    return {{a, b, right, left}, {c, d, left, right}, {b, c, right}, {d, a, left}, {d, c, b, a}};
  }
  Face lower;
  if (part.shape == Shape::box) {
    lower = {{-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}, {-0.5f, 0, -0.5f}};
  } else if (part.shape == Shape::outline) {
    for (vec2 p : part.points) lower.push_back({p.x, 0, p.y});
    float twice = 0;
    for (size_t i = 0; i < lower.size(); ++i) {
      const vec3 &a = lower[i], &b = lower[(i + 1) % lower.size()];
      twice += a.x * b.z - b.x * a.z;
    }
    // A positive sum means that the points run the other way round than the box above, and every
    // side would face inwards.
    if (twice > 0) std::reverse(lower.begin(), lower.end());
  } else {
    for (int i = 0; i < std::max(3, part.sides); ++i) {
      // The half step puts the corners of a four-sided one at 45, 135, 225 and 315 degrees, so
      // that a flat side faces the front. Fewer than three sides count as three.
      float angle = (i + 0.5f) * 2 * kPi / std::max(3, part.sides);
      lower.push_back({std::cos(angle) / 2, 0, -std::sin(angle) / 2});
    }
  }
  Face upper = lower;
  // A cone ends in a point whatever its top says.
  float narrow = part.shape == Shape::cone ? 0.0f : part.top;
  for (vec3& p : lower) p *= s;
  for (vec3& p : upper) p = vec3(p.x * narrow, 1, p.z * narrow) * s;

  std::vector<Face> faces;
  for (size_t i = 0; i < lower.size(); ++i) {
    Face side = upright(lower, upper, i);
    // Both upper corners have fallen on the tip, so one goes and the side is a triangle. For the
    // same reason there is no top face below.
    if (narrow == 0) side.pop_back();
    faces.push_back(side);
  }
  if (narrow > 0) faces.push_back(upper);
  // Backwards, as the bottom is seen from below.
  faces.emplace_back(lower.rbegin(), lower.rend());
  return faces;
}
vec3 normalOf(const Face& face) {
  // Taken from the first three corners, so the face has to be flat. A face without area gets a
  // zero normal and no division by zero.
  vec3 normal = glm::cross(face[1] - face[0], face[2] - face[0]);
  return normal / std::max(1e-9f, glm::length(normal));
}
mat4 placeOf(const SolidPart& part) {
  // Turns around the upright axis and moves, but never scales, so normals keep their length. A
  // turn of 90 brings the x axis to -z, counterclockwise from above.
  float c = std::cos(radians(part.turn)), s = std::sin(radians(part.turn));
  return {vec4(c, 0, -s, 0), vec4(0, 1, 0, 0), vec4(s, 0, c, 0), vec4(part.at, 1)};
}
}  // namespace

struct SolidBody {
  SolidPart of;
  std::vector<vec3> points;             // in the object
  std::vector<std::vector<int>> faces;  // counterclockwise, seen from outside
  std::vector<vec3> normals;
  std::vector<const SolidBody*> buriedIn;  // for each face: another part that it lies in, so that nobody sees it
  vec3 middle{0};
  float reach = 0;  // from there to the furthest point
  struct Edge {     // where two faces meet: the first runs along it, the other against it
    int from, to;
    int face[2], corner[2];  // in each face, of the edge's beginning there
  };
  std::vector<Edge> edges;

  // Corners become one point only when they are exactly equal. That works as neighbouring faces
  // copy their corners from the same numbers, and join needs it to recognise an edge by its two
  // indices.
  explicit SolidBody(const SolidPart& part) : of(part) {
    mat4 place = placeOf(part);
    for (const Face& face : facesOf(part)) {
      std::vector<int>& corners = faces.emplace_back();
      for (vec3 corner : face) {
        vec3 at = place * vec4(corner, 1);
        auto known = std::find(points.begin(), points.end(), at);
        corners.push_back(int(known - points.begin()));
        if (known == points.end()) points.push_back(at);
      }
      normals.push_back(place * vec4(normalOf(face), 0));
      for (int i = 0; i < int(corners.size()); ++i) join(int(faces.size()) - 1, i, corners[i], corners[(i + 1) % corners.size()]);
    }
    buriedIn.resize(faces.size());
    for (vec3 p : points) middle += p / float(points.size());
    for (vec3 p : points) reach = std::max(reach, glm::distance(p, middle));
  }
  // Two neighbouring faces run along their common edge in opposite directions. The first call
  // stores it with face[1] at -1; when the neighbour comes with from and to swapped, its face is
  // filled in. Later code uses both faces as indices, so a shape has to be closed.
  void join(int face, int corner, int from, int to) {
    // Corners that fell on one point, as a roof's ridge with a top of 0, have no edge between
    // them.
    if (from == to) return;
    auto met = std::find_if(edges.begin(), edges.end(), [&](const Edge& e) { return e.from == to && e.to == from && e.face[1] < 0; });
    if (met == edges.end())
      edges.push_back({from, to, {face, -1}, {corner, 0}});
    else
      met->face[1] = face, met->corner[1] = corner;
  }
  // A face is buried when all its corners, moved outwards a little, lie behind every face of the
  // other body. As the space behind all those faces is convex, the whole face then lies in it.
  void buryIn(const SolidBody& other) {
    constexpr float kThin = 0.01f;
    auto holds = [&](vec3 p) {
      for (size_t i = 0; i < other.faces.size(); ++i)
        if (glm::dot(p - other.points[other.faces[i][0]], other.normals[i]) > kThin) return false;
      return true;
    };
    for (size_t i = 0; i < faces.size(); ++i) {
      // A face flush with the other's side ends up 0.02 outside, more than kThin allows, and
      // stays. One that touches the other from outside is moved 0.02 into it and is buried.
      vec3 over = normals[i] * (2 * kThin);  // or faces that lie in one plane would hide each other
      if (std::all_of(faces[i].begin(), faces[i].end(), [&](int corner) { return holds(points[corner] + over); })) buriedIn[i] = &other;
    }
  }
};
// Builds the bodies again only when a part differs from the one its body was made of, or their
// number does.
const std::vector<SolidBody>& Solid::bodies() const {
  auto isOf = [](const SolidBody& body, const SolidPart& part) { return body.of == part; };
  if (!built || !std::equal(built->begin(), built->end(), parts.begin(), parts.end(), isOf)) {
    // All bodies exist before the first is buried, because buriedIn points into this same vector;
    // adding one later could leave those pointers dangling.
    auto made = std::make_shared<std::vector<SolidBody>>(parts.begin(), parts.end());
    for (SolidBody& body : *made)
      for (const SolidBody& other : *made)
        if (&other != &body) body.buryIn(other);
    built = made;
  }
  return *built;
}

namespace {
// What lies on the side of the plane that the normal points away from.
Face cut(const Face& face, vec3 on, vec3 normal) {
  // Walks around the face, keeping corners on the wanted side and adding a point where an edge
  // crosses. With da = -1 and db = 3 the crossing lies at -1 / -4, a quarter of the way. A corner
  // right on the plane is kept once, since a crossing needs both distances to differ from 0.
  Face kept;
  for (size_t i = 0; i < face.size(); ++i) {
    vec3 a = face[i], b = face[(i + 1) % face.size()];
    float da = glm::dot(a - on, normal), db = glm::dot(b - on, normal);
    if (da <= 0) kept.push_back(a);
    if ((da < 0 && db > 0) || (da > 0 && db < 0)) kept.push_back(a + (b - a) * (da / (da - db)));
  }
  return kept;
}
// Twice the area of the triangle of the three points, positive when p lies on the left. Divided by
// the length of the line it is the distance from it, which simpler makes use of.
float leftOf(vec2 p, vec2 from, vec2 to) { return (to.x - from.x) * (p.y - from.y) - (to.y - from.y) * (p.x - from.x); }
bool isLeft(vec2 p, vec2 from, vec2 to) { return leftOf(p, from, to) >= 0; }
// What lies on the left of the line.
std::vector<vec2> cut(std::vector<vec2> shape, vec2 from, vec2 to) {
  if (std::all_of(shape.begin(), shape.end(), [&](vec2 p) { return isLeft(p, from, to); })) return shape;
  std::vector<vec2> kept;
  for (size_t i = 0; i < shape.size(); ++i) {
    vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
    float da = leftOf(a, from, to), db = leftOf(b, from, to);
    if (da >= 0) kept.push_back(a);
    if ((da > 0 && db < 0) || (da < 0 && db > 0)) kept.push_back(a + (b - a) * (da / (da - db)));
  }
  return kept;
}

// Whether one shape lies within the other.
bool covers(std::span<const vec2> over, std::span<const vec2> shape) {
  // `over` has to run counterclockwise. If it has hollows, only points to the left of all its
  // sides count as within, so the answer leans towards no.
  for (size_t i = 0; i < over.size(); ++i)
    for (vec2 p : shape)
      if (!isLeft(p, over[i], over[(i + 1) % over.size()])) return false;
  return true;
}

// --- the eye -----------------------------------------------------------------------------------------------------------------------------
vec3 moved(const mat4& place, vec3 p) { return vec3(place[0]) * p.x + vec3(place[1]) * p.y + vec3(place[2]) * p.z + vec3(place[3]); }
vec3 turned(const mat4& place, vec3 way) { return vec3(place[0]) * way.x + vec3(place[1]) * way.y + vec3(place[2]) * way.z; }

struct View {
  mat4 toEye, fromEye;
  Box area;
  float focal;  // pixels of a unit at distance 1

  // Half the picture's height over the tangent of half the angle: 720 pixels and 90 degrees give
  // 360, so a unit at distance 2 is 180 pixels high.
  View(const Diorama& d, const mat4& eye) : area(d.area()), focal(area.size().y / 2 / std::tan(radians(d.angle) / 2)) {
    // Without the scale of the eye's object, depths stay in units of the world. The eye looks
    // along -z, hence the minus wherever a depth is taken.
    vec3 x = glm::normalize(vec3(eye[0])), y = glm::normalize(vec3(eye[1])), z = glm::normalize(vec3(eye[2]));
    fromEye = {vec4(x, 0), vec4(y, 0), vec4(z, 0), eye[3]};
    toEye = glm::inverse(fromEye);
  }
  vec3 place() const { return fromEye[3]; }
  vec3 fromEyeTo(vec3 p) const { return moved(toEye, p); }
  vec2 onScreen(vec3 way) const { return area.centre() + vec2(way) * (focal / std::max(kNear, -way.z)); }
  float distance(vec3 p) const { return -fromEyeTo(p).z; }
  // Whether a ball lies beside the picture, or behind the eye.
  bool misses(vec3 middle, float radius) const {
    vec3 way = fromEyeTo(middle);
    // slope is how far the picture's edge moves outwards per unit of depth. With a slope of 0.5, a
    // ball at depth 10 and 6 to the side is 1 beyond the edge, measured sideways. The edge is
    // slanted, so the radius is stretched by 1.118 before it is compared: a radius of 1 still
    // shows, 0.8 doesn't.
    vec2 slope = area.size() / (2 * focal), beside = glm::abs(vec2(way)) + slope * way.z;
    return -way.z + radius < kNear || beside.x > radius * glm::length(vec2(1, slope.x)) ||
           beside.y > radius * glm::length(vec2(1, slope.y));
  }
  vec2 operator()(vec3 p) const { return onScreen(fromEyeTo(p)); }
  vec3 ray(vec2 pixel) const { return vec3(fromEye * vec4((pixel - area.centre()) / focal, -1, 0)); }
};
mat4 eyePlace(const Diorama& d) { return d.eye ? d.eye->world() : d.object->world(); }

// --- what is drawn, from back to front ---------------------------------------------------------------------------------------------------
struct Wall {  // where a face of a piece lies
  vec3 normal;
  float at;   // along it
  bool seen;  // from the eye's side
};
// One thing to be sorted: a body of a solid, or a drawable. A drawable has no body and no walls, a
// reach of 0 and its origin as its only point.
struct Piece {
  Box shown = {};
  float distance = 0, highest = 0, reach = 0;  // reach: from its middle
  bool done = false, visiting = false;
  const Solid* solid = nullptr;
  const SolidBody* body = nullptr;
  const Solid* ground = nullptr;  // that it stands on
  Drawable* drawable = nullptr;
  vec3 middle{0};
  mat4 place{1};                  // of the object
  std::vector<vec3> points = {};  // of the body, in the world
  std::vector<Wall> walls = {};
  std::vector<vec2> seen = {};  // its points, on the screen
  std::vector<vec2> line = {};  // around them
};

bool isBeyond(const Wall& wall, const Piece& piece) {
  constexpr float kTouching = 1e-3f;
  float middle = glm::dot(piece.middle, wall.normal) - wall.at;
  // The ball around the piece settles most clear cases: a middle 3 beyond the wall with a reach of
  // 2 needs no look at the points.
  if (middle >= piece.reach) return true;
  // The middle lies among the points, so if it is on the wrong side they can't all be beyond.
  // kTouching lets pieces that share a plane pass.
  return middle > -kTouching &&
         std::all_of(piece.points.begin(), piece.points.end(), [&](vec3 p) { return glm::dot(p, wall.normal) > wall.at - kTouching; });
}
// Whatever lies beyond a wall of another piece, on the eye's side, can't be hidden by it. When that holds for both, neither hides the
// other.
void compare(const Piece& piece, const Piece& other, bool& pieceFirst, bool& otherFirst) {
  for (const Wall& wall : piece.walls) {
    // Beyond a wall that the eye sees, the other piece can't be hidden by this one, so this one
    // may go first. Beyond an unseen wall it lies on the far side and can't hide this one, so it
    // may go first itself.
    bool& first = wall.seen ? pieceFirst : otherFirst;
    if (!first) first = isBeyond(wall, other);
    if (pieceFirst && otherFirst) return;
  }
}
// Whether the eye would see more of a piece if it didn't stick in the other.
bool sticksIn(const Piece& piece, const Piece& other) {
  for (size_t i = 0; i < piece.walls.size(); ++i)
    if (piece.walls[i].seen && other.body && piece.body->buriedIn[i] == other.body) return true;
  return false;
}
// Whether a must be drawn before b. Pieces apart on the screen need no order, nor do two that may
// both go first. Only when no wall separates them does it matter which sticks in the other, and
// after that which is further away.
bool isBehind(const Piece& a, const Piece& b) {
  if (!a.shown.overlaps(b.shown)) return false;
  bool aFirst = false, bFirst = false;
  compare(a, b, aFirst, bFirst);
  compare(b, a, bFirst, aFirst);
  if (aFirst || bFirst) return aFirst && !bFirst;
  return sticksIn(a, b) || (!sticksIn(b, a) && a.distance > b.distance);
}
// Puts everything behind a piece into the order before the piece itself. `visiting` breaks
// circles: if A is behind B, B behind C and C behind A, the search stops on coming back to the
// first instead of going on forever. The call order decides the rest, so the pieces should come
// furthest first.
void inOrder(const std::vector<Piece*>& pieces, Piece& piece, std::vector<Piece*>& order) {
  if (piece.done || piece.visiting) return;
  piece.visiting = true;
  for (Piece* other : pieces)
    if (!other->done && !other->visiting && isBehind(*other, piece)) inOrder(pieces, *other, order);
  piece.done = true;
  order.push_back(&piece);
}

// False when some of it lies beside or behind the eye.
bool project(Piece& piece, const View& view) {
  piece.seen.reserve(piece.points.size());
  for (vec3 p : piece.points) {
    vec3 way = view.fromEyeTo(p);
    // A single point this near drops the whole piece, as gather doesn't add it. No piece is
    // clipped at the eye.
    if (-way.z < kNear) return false;
    vec2 at = view.onScreen(way);
    piece.shown = piece.seen.empty() ? Box{at, at} : Box{glm::min(piece.shown.min, at), glm::max(piece.shown.max, at)};
    piece.seen.push_back(at);
  }
  return true;
}
// Collects the pieces of an object and its children. `ground` is a copy, so a ground solid holds
// for the components after it and for the children, but not for siblings of the object.
void gather(const Object& object, const mat4& parent, const Solid* ground, const View& view, LayerMask sees, std::vector<Piece>& pieces) {
  if (!object.activeInTree()) return;
  mat4 place = parent * shownInParent(object);
  // The largest of the three scales, so that the ball around a body is not too small under an
  // uneven one.
  float scale = std::max({glm::length(vec3(place[0])), glm::length(vec3(place[1])), glm::length(vec3(place[2]))});
  for (Component* c : object.components()) {
    if (!c->running() || !sees.has(object.layer)) continue;
    if (c->type->drawable) {
      vec3 at = place[3];
      // Its box on the screen is one point, so a drawable is compared with others by its origin,
      // whatever its size.
      Piece piece{.distance = view.distance(at), .drawable = static_cast<Drawable*>(c), .middle = at, .place = place, .points = {at}};
      if (project(piece, view)) pieces.push_back(std::move(piece));
    } else if (auto* solid = as<Solid>(c)) {
      if (solid->ground) ground = solid;
      for (const SolidBody& body : solid->bodies()) {
        vec3 middle = moved(place, body.middle);
        float reach = body.reach * scale;
        // Tested before any point is moved into the world, which spares that work for bodies out
        // of sight.
        if (view.misses(middle, reach)) continue;
        Piece piece{
            .distance = view.distance(middle), .highest = middle.y, .reach = reach, .solid = solid, .body = &body, .ground = ground};
        piece.middle = middle;
        piece.place = place;
        piece.points.reserve(body.points.size());
        for (vec3 p : body.points) piece.points.push_back(moved(place, p));
        if (!project(piece, view) || !piece.shown.overlaps(view.area)) continue;
        for (vec3 p : piece.points) piece.highest = std::max(piece.highest, p.y);
        piece.walls.reserve(body.faces.size());
        for (size_t i = 0; i < body.faces.size(); ++i) {
          vec3 normal = glm::normalize(turned(place, body.normals[i]));
          float at = glm::dot(piece.points[body.faces[i][0]], normal);
          // The eye sees a face when it is on the outer side of its plane. Sorting, the outline
          // and drawSides all go by this flag.
          piece.walls.push_back({normal, at, glm::dot(view.place(), normal) > at});
        }
        pieces.push_back(std::move(piece));
      }
    }
  }
  for (const Object* child : object.children()) gather(*child, place, ground, view, sees, pieces);
}
// Where sides that the eye sees meet others.
std::vector<vec2> lineAround(const Piece& piece) {
  // Notes for each point which one follows it along the edges between a seen and an unseen face,
  // in the direction of the seen face, which makes the line counterclockwise. With no such edge
  // the line is empty.
  static std::vector<int> next;  // keeps its memory
  next.assign(piece.points.size(), -1);
  int start = -1;
  for (const SolidBody::Edge& edge : piece.body->edges) {
    bool first = piece.walls[edge.face[0]].seen, second = piece.walls[edge.face[1]].seen;
    if (first && !second) next[start = edge.from] = edge.to;
    if (second && !first) next[start = edge.to] = edge.from;
  }
  std::vector<vec2> line;
  line.reserve(next.size());
  // Each step sets its entry to -1, so the walk ends when it is back at the start.
  for (int at = start; at >= 0 && next[at] >= 0; at = std::exchange(next[at], -1)) line.push_back(piece.seen[at]);
  return line;
}

// The outer line around some points.
std::vector<vec2> around(std::vector<vec2> points) {
  // Sorted from left to right, the points give the lower half of the line on the way there and the
  // upper half on the way back. A corner that doesn't turn left is taken out again. For the unit
  // square the halves are (0, 0), (1, 0) and (1, 1), (0, 1). There must be at least one point.
  std::sort(points.begin(), points.end(), [](vec2 a, vec2 b) { return std::pair(a.x, a.y) < std::pair(b.x, b.y); });
  std::vector<vec2> line;
  line.reserve(2 * points.size());
  auto side = [&](auto from, auto to) {
    size_t start = line.size();
    for (auto p = from; p != to; ++p) {
      while (line.size() > start + 1) {
        vec2 a = line[line.size() - 2], b = line.back();
        if ((b.x - a.x) * (p->y - a.y) - (b.y - a.y) * (p->x - a.x) > 1e-4f) break;
        line.pop_back();
      }
      line.push_back(*p);
    }
    // The last point of one half is the first of the other.
    line.pop_back();
  };
  side(points.begin(), points.end());
  side(points.rbegin(), points.rend());
  return line;
}
// The same line without the corners that stand out by fewer pixels than these.
std::vector<vec2> simpler(const std::vector<vec2>& line, float least) {
  std::vector<vec2> kept;
  kept.reserve(line.size());
  for (size_t i = 0; i < line.size(); ++i) {
    // Measured from the last corner that was kept, so that many slight bends in a row can't all
    // vanish unnoticed.
    vec2 before = kept.empty() ? line.back() : kept.back(), at = line[i], after = line[(i + 1) % line.size()];
    // A turn of a right angle or more stays, however short its sides are.
    bool sharp = glm::dot(at - before, after - at) <= 0;
    if (sharp || leftOf(at, after, before) > least * glm::distance(before, after)) kept.push_back(at);
  }
  return kept;
}
Color lit(Color color, vec3 normal) {
  float light = std::max(0.0f, glm::dot(normal, kLight));
  Color shade = color * Color{0.7f, 0.63f, 0.74f, 1};
  // Up to 0.8 the colour comes out of its shade, at 0.4 halfway. Above that it goes towards white,
  // by 0.18 at full light. Faces turned away from the light get the plain shade.
  return light < 0.8f ? mix(shade, color, light / 0.8f) : mix(color, {1, 1, 1, color.a}, (light - 0.8f) * 0.9f);
}

Box boundsOf(const std::vector<vec2>& points) {
  // Needs at least one point.
  Box box{points[0], points[0]};
  for (vec2 p : points) box = {glm::min(box.min, p), glm::max(box.max, p)};
  return box;
}
// From above, counterclockwise.
std::vector<vec2> planOf(const std::vector<vec3>& points) {
  std::vector<vec2> plan;
  plan.reserve(points.size());
  // z points towards the viewer, so without the minus the plan would be mirrored and its faces
  // would run clockwise.
  for (vec3 p : points) plan.push_back({p.x, -p.z});
  return plan;
}
// Shadows have one colour wherever they overlap, so each is drawn by itself, but for those that lie within another.
void drawShadows(Painter& painter, const View& view, const Piece& ground, const std::vector<vec3>& level, const std::vector<Piece>& pieces,
                 Color color) {
  constexpr float kSmallest = 14, kSlight = 0.8f;  // pixels
  const vec3 kSun(-0.62f, 1, 0.16f);               // lower than the light, or they would lie behind what casts them
  // The face has to be level: its first corner gives the height for all.
  float height = level[0].y;
  std::vector<vec2> rim = planOf(level);
  Box reach = boundsOf(rim);
  std::vector<std::vector<vec2>> above;  // ground that lies on this
  for (const Piece& piece : pieces)
    if (piece.solid == ground.solid && piece.highest > height + 0.2f) above.push_back(around(planOf(piece.points)));
  std::vector<std::vector<vec2>> shadows;
  for (const Piece& piece : pieces) {
    vec2 size = piece.shown.size();
    // Only solids that stand on this ground and rise above the face cast a shadow; the ground's
    // own bodies don't.
    bool casts = piece.solid && piece.ground == ground.solid && piece.solid != ground.solid && piece.highest > height;
    if (!casts || std::min(size.x, size.y) < kSmallest || !view.area.contains(piece.shown.centre())) continue;
    vec2 under(piece.middle.x, -piece.middle.z), furthest = under + vec2(-kSun.x, kSun.z) * (piece.highest - height);
    // A quick box around the whole shadow. A piece that rises 2 above the ground throws its tip
    // 1.24 to the right and 0.32 backwards; the reach on all sides covers its width.
    Box most{glm::min(under, furthest) - piece.reach, glm::max(under, furthest) + piece.reach};
    auto liesOn = [&](std::span<const vec2> shape) {
      return std::any_of(above.begin(), above.end(), [&](auto& over) { return covers(over, shape); });
    };
    if (!most.overlaps(reach) || liesOn(cornersOf({}, most))) continue;
    std::vector<vec3> cast = piece.points;
    // The sun's y is 1, so going back by the height above the ground lands right on it. Points
    // below the ground stay where they are.
    for (vec3& p : cast) p -= kSun * std::max(0.0f, p.y - height);
    std::vector<vec2> shadow = around(planOf(cast));
    if (liesOn(shadow)) continue;
    // Cut off at each side of the face in turn, or the shadow would hang over its edge.
    for (size_t i = 0; i < rim.size() && !shadow.empty(); ++i) shadow = cut(std::move(shadow), rim[i], rim[(i + 1) % rim.size()]);
    for (vec2& p : shadow) p = view({p.x, height, -p.y});
    shadow = simpler(shadow, kSlight);
    if (shadow.size() < 3 || std::any_of(shadows.begin(), shadows.end(), [&](auto& other) { return covers(other, shadow); })) continue;
    std::erase_if(shadows, [&](auto& other) { return covers(shadow, other); });
    shadows.push_back(std::move(shadow));
  }
  for (const std::vector<vec2>& shadow : shadows) painter.polygon(shadow, color);
}

float areaOf(const std::vector<vec2>& shape) {
  float twice = 0;
  for (size_t i = 0; i < shape.size(); ++i) {
    vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
    twice += a.x * b.y - a.y * b.x;
  }
  // Positive when the shape runs counterclockwise: the corners (0, 0), (3, 0), (3, 2) and (0, 2)
  // sum up to 12 and give 6.
  return twice / 2;
}

// Where its points are drawn: below an outline they reach a pixel further, as that fades in there.
const std::vector<vec2>& drawnPoints(const Piece& piece) {
  // The result may refer to this memory and holds only until the next call.
  static std::vector<vec2> points, outwards;  // both keep their memory
  if (!piece.solid->outline) return piece.seen;
  points = piece.seen;
  outwards.assign(points.size(), vec2(0));
  for (const SolidBody::Edge& edge : piece.body->edges) {
    bool first = piece.walls[edge.face[0]].seen;
    if (first == piece.walls[edge.face[1]].seen) continue;
    vec2 way = (piece.seen[edge.to] - piece.seen[edge.from]) * (first ? 1.0f : -1.0f);
    vec2 out = vec2(way.y, -way.x) / std::max(1e-3f, glm::length(way));
    outwards[edge.from] += out, outwards[edge.to] += out;
  }
  // Makes the corner lie one pixel beyond both its edges. At a right angle the directions add up
  // to (1, 1) and the factor is 1; on a straight line they add up to (2, 0) and it is 0.5. The
  // limit of 1 keeps sharp tips from shooting far out.
  for (size_t i = 0; i < points.size(); ++i) points[i] += outwards[i] * (2 / std::max(1.0f, glm::dot(outwards[i], outwards[i])));
  return points;
}

// All sides that the eye sees, in one piece. Where one ends, its colour fades within a pixel: into the next side's, or into nothing.
void drawSides(Painter& painter, const Piece& piece, Color color, bool smooth) {
  constexpr float kFade = 1, kAlike = 0.02f;
  constexpr int kUnseen = -1;
  static Tile tile;               // both keep their memory
  static std::vector<int> first;  // vertex of each face
  const SolidBody& body = *piece.body;
  std::vector<Vertex>& vertices = tile.vertices;
  tile.box = {piece.shown.min - 2 * kFade, piece.shown.max + 2 * kFade};
  vertices.clear();
  tile.indices.clear();
  first.assign(body.faces.size(), kUnseen);
  const std::vector<vec2>& points = drawnPoints(piece);
  int round = smooth ? body.of.sides : 0;  // so many faces have a light of their own at each corner
  for (int i = 0; i < int(body.faces.size()); ++i) {
    if (!piece.walls[i].seen || body.buriedIn[i]) continue;
    int count = int(body.faces[i].size()), start = first[i] = int(vertices.size());
    // The light at an edge between two sides comes from the mean of their normals, so both sides
    // get the same colour there and look round. The remainder joins the last side to the first.
    auto light = [&](int a, int b) { return lit(color, glm::normalize(piece.walls[a % round].normal + piece.walls[b % round].normal)); };
    Color left = i < round ? light(i + round - 1, i) : lit(color, piece.walls[i].normal), right = i < round ? light(i, i + 1) : left;
    for (int k = 0; k < count; ++k) vertices.push_back({points[body.faces[i][k]], {}, k == 1 || k == 2 ? right : left});
    // Takes the corners from both ends in turn: for four of them 0, 1, 3, 2, which gives the
    // triangles 0 1 3 and 1 3 2.
    auto slice = [&](int k) { return start + (k % 2 ? (k + 1) / 2 : (count - k / 2) % count); };
    for (int k = 0; k + 2 < count; ++k) tile.indices.insert(tile.indices.end(), {slice(k), slice(k + 1), slice(k + 2)});
  }
  for (const SolidBody::Edge& edge : body.edges) {
    // The fade starts from a face that was drawn; if neither was, the edge is left out.
    int near = first[edge.face[0]] != kUnseen ? 0 : 1, far = 1 - near;
    if (first[edge.face[near]] == kUnseen) continue;
    if (piece.solid->outline && !piece.walls[edge.face[far]].seen) continue;          // there lies the outline
    if (piece.walls[edge.face[far]].seen && body.buriedIn[edge.face[far]]) continue;  // what buries it covers this too
    auto vertex = [&](int side, int further) {
      return first[edge.face[side]] + (edge.corner[side] + further) % int(body.faces[edge.face[side]].size());
    };
    int a = vertex(near, 0), b = vertex(near, 1), next = int(vertices.size());
    // Faces run counterclockwise, so the right-hand side of the edge is outside.
    vec2 way = vertices[b].at - vertices[a].at, out = vec2(way.y, -way.x) * (kFade / std::max(1e-3f, glm::length(way)));
    Color beyondA = vertices[a].color.withAlpha(0), beyondB = vertices[b].color.withAlpha(0);
    if (first[edge.face[far]] != kUnseen) {
      // The other face runs against the edge, so its corner next to a is the end of the edge
      // there, not the beginning.
      beyondA = vertices[vertex(far, 1)].color, beyondB = vertices[vertex(far, 0)].color;
      vec3 step(beyondA.r - vertices[a].color.r, beyondA.g - vertices[a].color.g, beyondA.b - vertices[a].color.b);
      if (glm::dot(step, step) < kAlike * kAlike) continue;
    }
    vertices.push_back({vertices[a].at + out, {}, beyondA});
    vertices.push_back({vertices[b].at + out, {}, beyondB});
    tile.indices.insert(tile.indices.end(), {a, b, next + 1, a, next + 1, next});
  }
  painter.tile({}, tile, 1);
}

// A partly filled solid is drawn whole in its unfilled colour first, then what lies below the
// level is painted over it, face by face.
void drawSolid(Painter& painter, const View& view, const Piece& piece, const std::vector<Piece>& pieces) {
  constexpr float kSmallest = 8, kOver = 0.5f, kSlight = 0.4f;  // pixels
  const Solid& solid = *piece.solid;
  const SolidPart& part = piece.body->of;
  Color filled = part.color * solid.tint, color = solid.fill < 1 ? solid.unfilled : filled;
  bool begun = solid.fill > 0 && solid.fill < 1;
  bool isRound = (part.shape == Shape::cylinder || part.shape == Shape::cone) && part.sides >= 12;
  // The filling has one light for each face, so the sides beneath must not be smooth either while
  // it is under way.
  drawSides(painter, piece, color, isRound && !begun);
  // At a picture height of 1080 the outline is 4 wide.
  if (solid.outline) painter.outline(simpler(piece.line, kSlight), view.area.size().y / 270, kInk);
  if (!solid.ground && !begun) return;
  // The level lies across the object's own up, so it tilts with the object. A height of 3 and a
  // fill of 0.5 put it at 1.5.
  vec3 up = glm::normalize(vec3(piece.place[1])), level = piece.place * vec4(0, solid.height() * solid.fill, 0, 1);
  for (size_t i = 0; i < piece.walls.size(); ++i) {
    if (!piece.walls[i].seen || piece.body->buriedIn[i]) continue;
    std::vector<vec2> corners;
    Face whole;
    for (int corner : piece.body->faces[i]) corners.push_back(piece.seen[corner]), whole.push_back(piece.points[corner]);
    if (areaOf(corners) < kSmallest) continue;
    vec3 normal = piece.walls[i].normal;
    // Up to about 8 degrees from level. Such a face of a ground gets shadows and no filling.
    if (solid.ground && normal.y > 0.99f) {
      drawShadows(painter, view, piece, whole, pieces, lit(color, normal) * Color{0.74f, 0.77f, 0.88f, 1});
    } else if (begun) {
      corners.clear();
      for (vec3 p : cut(whole, level, up)) corners.push_back(view(p));
      painter.polygon(corners, lit(filled, normal), Blend::normal, kOver);
    }
  }
}

// Whether nothing is left of a solid once a later one is drawn. Their outlines are equally wide.
bool hides(const Piece& later, const Piece& piece) {
  // The boxes are compared first, as that is much cheaper than the lines. A solid without an
  // outline can't hide one that has it, since an outline reaches beyond the line.
  bool around = later.shown.contains(piece.shown.min) && later.shown.contains(piece.shown.max);
  return around && later.solid && later.solid->outline >= piece.solid->outline && covers(later.line, piece.line);
}

// How something flat that faces the eye lies on the screen.
mat4 boardPlace(const View& view, const mat4& place) {
  // Only the part of the axes across the world's x and y is kept, scaled to pixels: a focal of 360
  // at distance 3 makes 120 of a unit. objectAt inverts this same matrix, so both must change
  // together.
  vec2 at = view(place[3]);
  float pixels = view.focal / std::max(kNear, view.distance(place[3]));
  return {vec4(vec2(place[0]) * pixels, 0, 0), vec4(vec2(place[1]) * pixels, 0, 0), vec4(0, 0, 1, 0), vec4(at, 0, 1)};
}
}  // namespace

float Solid::height() const {
  // In units of the object, from its y = 0; without parts it is 0.
  float most = 0;
  for (const SolidPart& part : parts) most = std::max(most, part.at.y + part.size.y);
  return most;
}

void Diorama::draw(Painter& painter) {
  View view(*this, eye ? shownPlace(*eye) : shownPlace(*object));
  painter.setClip(view.area);
  painter.setView(Affine());
  if (!sky.keys.empty()) drawSky(painter, sky, view.area, {});
  std::vector<Piece> pieces;
  mat4 above = object->parent() ? shownPlace(*object->parent()) : mat4(1);
  gather(*object, above, nullptr, view, sees, pieces);
  std::vector<Piece*> far, order, among, front;
  // From here on there are pointers into pieces, so it must not grow or be sorted itself.
  for (Piece& piece : pieces) far.push_back(&piece);
  std::stable_sort(far.begin(), far.end(), [](auto* a, auto* b) { return a->distance > b->distance; });
  for (Piece* piece : far) {
    // Solids count as ordinary objects. Drawables of the back go in at once and those of the front
    // last, both by distance alone; just the rest is compared piece by piece.
    Sorting sorting = piece->drawable ? piece->drawable->sorting : Sorting::object;
    (sorting <= Sorting::back ? order : sorting == Sorting::front ? front : among).push_back(piece);
  }
  for (Piece* piece : among) inOrder(among, *piece, order);
  order.insert(order.end(), front.begin(), front.end());
  // All lines come before the first drawing, because hides looks at pieces that are drawn later.
  for (Piece& piece : pieces)
    if (piece.solid) piece.line = lineAround(piece);
  for (size_t i = 0; i < order.size(); ++i) {
    const Piece& piece = *order[i];
    if (!piece.solid)
      piece.drawable->draw(painter, boardPlace(view, piece.place));
    else if (std::none_of(order.begin() + i + 1, order.end(), [&](const Piece* later) { return hides(*later, piece); }))
      drawSolid(painter, view, piece, pieces);
  }
}

// --- points and what lies there ----------------------------------------------------------------------------------------------------------
vec2 Diorama::toScreen(vec3 world) const { return View(*this, eyePlace(*this))(world); }
float Diorama::pixelsPerUnit(vec3 world) const {
  View view(*this, eyePlace(*this));
  return view.focal / std::max(kNear, view.distance(world));
}
vec3 Diorama::toWorld(vec2 screen, float distance) const {
  View view(*this, eyePlace(*this));
  // distance is the depth in front of the eye, not the length of the way, which is longer towards
  // the picture's edges.
  return view.place() + view.ray(screen) * distance;
}
bool Diorama::onGround(vec2 screen, float height, vec3& world) const {
  View view(*this, eyePlace(*this));
  vec3 ray = view.ray(screen);
  float way = (height - view.place().y) / ray.y;
  // From 10 above the ground, a ray that sinks 0.5 per unit of depth meets it at 20. A level ray
  // divides by zero: infinity is caught by isinf, and the comparison is written this way round to
  // catch NaN as well. world is left alone on failure.
  if (!(way > 0) || std::isinf(way)) return false;
  world = view.place() + ray * way;
  return true;
}

// How far along the ray it goes into the part; below 0 when it misses.
static float hit(const SolidPart& part, const mat4& place, vec3 from, vec3 ray) {
  // Works in the part's own space, where its faces are simple. The ray isn't normalized there, so
  // the results still count along the ray in the world.
  mat4 back = glm::inverse(place * placeOf(part));
  vec3 at = back * vec4(from, 1), way = back * vec4(ray, 0);
  float in = 0, out = INFINITY;
  for (const Face& face : facesOf(part)) {
    vec3 normal = normalOf(face);
    float height = glm::dot(at - face[0], normal), speed = glm::dot(way, normal);
    if (speed == 0 && height > 0) return -1;
    // The ray is inside once it has passed the last plane that it enters, and until the first that
    // it leaves. A height of 3 and a speed of -0.5 mean an entry at 6. If the last entry comes
    // after the first exit, it misses.
    if (speed < 0) in = std::max(in, -height / speed);
    if (speed > 0) out = std::min(out, -height / speed);
  }
  return in <= out ? in : -1;
}

Object* Diorama::objectAt(vec2 screen, LayerMask layers) const {
  View view(*this, eyePlace(*this));
  vec3 ray = view.ray(screen);  // its length is 1 towards the depth, so ways along it compare with distances
  float nearest = INFINITY;
  Object* found = nullptr;
  // A lambda can't call itself by name, so it is handed itself.
  auto search = [&](auto& self, Object& o) -> void {
    if (!o.activeInTree()) return;
    auto take = [&](float distance) {
      // Rejects the -1 of a miss as well as the 0 of a part that the eye is inside. Of equally
      // near ones the first found stays.
      if (distance >= kNear && distance < nearest) nearest = distance, found = &o;
    };
    for (Component* c : o.components()) {
      if (!c->running() || !layers.has(o.layer) || !sees.has(o.layer)) continue;
      if (auto* solid = as<Solid>(c)) {
        for (const SolidPart& part : solid->parts) take(hit(part, o.world(), view.place(), ray));
      } else if (c->type->drawable) {
        // Brings the pixel back into the drawable's own plane, where covers can judge it.
        vec2 on = glm::inverse(boardPlace(view, o.world())) * vec4(screen, 0, 1);
        if (static_cast<Drawable*>(c)->covers(on)) take(view.distance(o.position3()));
      }
    }
    for (Object* child : o.children()) self(self, *child);
  };
  search(search, *object);
  return found;
}
