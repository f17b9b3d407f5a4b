#include "engine/stage/solids.h"

#include "engine/draw/painter.h"
#include "engine/stage/stage.h"

ENUM(Shape, box, cylinder, cone, roof, outline)
RECORD(SolidPart, shape, at, size, turn, top, sides, color, points)
COMPONENT(Solid, Component, parts, fill, unfilled, tint)
COMPONENT(Diorama, CameraBase, eye, angle, sky)

void drawSky(Painter& painter, const Gradient& sky, const Box& view);

namespace {
constexpr float kNear = 0.1f;
const vec3 kLight = glm::normalize(vec3(-0.45f, 0.9f, 0.5f));  // from the upper left, behind the viewer

using Face = std::vector<vec3>;  // counterclockwise, seen from outside

// --- shapes ------------------------------------------------------------------------------------------------------------------------------
Face upright(const Face& lower, const Face& upper, size_t i) {
  size_t next = (i + 1) % lower.size();
  return {lower[i], lower[next], upper[next], upper[i]};
}
std::vector<Face> facesOf(const SolidPart& part) {
  vec3 s = part.size;
  if (part.shape == Shape::roof) {  // its ridge runs from left to right
    vec3 a{-s.x / 2, 0, s.z / 2}, b{s.x / 2, 0, s.z / 2}, c{s.x / 2, 0, -s.z / 2}, d{-s.x / 2, 0, -s.z / 2};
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
    if (twice > 0) std::reverse(lower.begin(), lower.end());
  } else {
    for (int i = 0; i < std::max(3, part.sides); ++i) {
      float angle = (i + 0.5f) * 2 * kPi / std::max(3, part.sides);
      lower.push_back({std::cos(angle) / 2, 0, -std::sin(angle) / 2});
    }
  }
  Face upper = lower;
  float narrow = part.shape == Shape::cone ? 0.0f : part.top;
  for (vec3& p : lower) p *= s;
  for (vec3& p : upper) p = vec3(p.x * narrow, 1, p.z * narrow) * s;

  std::vector<Face> faces;
  for (size_t i = 0; i < lower.size(); ++i) {
    Face side = upright(lower, upper, i);
    if (narrow == 0) side.pop_back();
    faces.push_back(side);
  }
  if (narrow > 0) faces.push_back(upper);
  faces.emplace_back(lower.rbegin(), lower.rend());
  return faces;
}
vec3 normalOf(const Face& face) {
  vec3 normal = glm::cross(face[1] - face[0], face[2] - face[0]);
  return normal / std::max(1e-9f, glm::length(normal));
}
mat4 placeOf(const SolidPart& part) {
  float c = std::cos(radians(part.turn)), s = std::sin(radians(part.turn));
  return {vec4(c, 0, -s, 0), vec4(0, 1, 0, 0), vec4(s, 0, c, 0), vec4(part.at, 1)};
}
// What lies on the side of the plane that the normal points away from.
Face cut(const Face& face, vec3 on, vec3 normal) {
  Face kept;
  for (size_t i = 0; i < face.size(); ++i) {
    vec3 a = face[i], b = face[(i + 1) % face.size()];
    float da = glm::dot(a - on, normal), db = glm::dot(b - on, normal);
    if (da <= 0) kept.push_back(a);
    if ((da < 0 && db > 0) || (da > 0 && db < 0)) kept.push_back(a + (b - a) * (da / (da - db)));
  }
  return kept;
}

// --- the eye -----------------------------------------------------------------------------------------------------------------------------
struct View {
  mat4 toEye, fromEye;
  Box area;
  float focal;  // pixels of a unit at distance 1

  View(const Diorama& d, const mat4& eye) : area(d.area()), focal(area.size().y / 2 / std::tan(radians(d.angle) / 2)) {
    vec3 x = glm::normalize(vec3(eye[0])), y = glm::normalize(vec3(eye[1])), z = glm::normalize(vec3(eye[2]));
    fromEye = {vec4(x, 0), vec4(y, 0), vec4(z, 0), eye[3]};
    toEye = glm::inverse(fromEye);
  }
  vec3 place() const { return fromEye[3]; }
  float distance(vec3 p) const { return -(toEye * vec4(p, 1)).z; }
  vec2 operator()(vec3 p) const {
    vec4 seen = toEye * vec4(p, 1);
    return area.centre() + vec2(seen) * (focal / std::max(kNear, -seen.z));
  }
  vec3 ray(vec2 pixel) const { return vec3(fromEye * vec4((pixel - area.centre()) / focal, -1, 0)); }
};
mat4 eyePlace(const Diorama& d) { return d.eye ? d.eye->world() : d.object->world(); }

// --- what is drawn, from back to front ---------------------------------------------------------------------------------------------------
struct Piece {
  const Solid* solid = nullptr;
  Drawable* drawable = nullptr;
  Color color;
  mat4 place;  // of the object
  std::vector<Face> faces;
  std::vector<vec3> normals;
  std::vector<vec3> points;  // all of its corners
  Box shown;
  float distance = 0;
  bool done = false, visiting = false;
};

// A wall of one that all of the other lies beyond tells which of them is nearer.
// 1: a hides b; -1: b hides a; 0: a's walls can't tell.
int hides(const Piece& a, const Piece& b, vec3 eye) {
  for (size_t i = 0; i < a.faces.size(); ++i) {
    vec3 on = a.faces[i][0], normal = a.normals[i];
    bool beyond = std::all_of(b.points.begin(), b.points.end(), [&](vec3 p) { return glm::dot(p - on, normal) > -1e-3f; });
    if (beyond) return glm::dot(eye - on, normal) > 0 ? -1 : 1;
  }
  return 0;
}
bool isBehind(const Piece& a, const Piece& b, vec3 eye) {
  if (!a.shown.overlaps(b.shown)) return false;
  if (int told = hides(b, a, eye)) return told > 0;
  if (int told = hides(a, b, eye)) return told < 0;
  return a.distance > b.distance;
}
void inOrder(std::vector<Piece>& pieces, size_t i, vec3 eye, std::vector<Piece*>& order) {
  Piece& piece = pieces[i];
  if (piece.done || piece.visiting) return;
  piece.visiting = true;
  for (size_t k = 0; k < pieces.size(); ++k)
    if (k != i && !pieces[k].done && !pieces[k].visiting && isBehind(pieces[k], piece, eye)) inOrder(pieces, k, eye, order);
  piece.done = true;
  order.push_back(&piece);
}

void gather(const Object& object, const mat4& parent, const View& view, LayerMask sees, std::vector<Piece>& pieces) {
  if (!object.activeInTree()) return;
  mat4 place = parent * shownInParent(object);
  auto add = [&](Piece piece) {
    piece.shown = {view(piece.points[0]), view(piece.points[0])};
    vec3 middle{0};
    for (vec3 p : piece.points) {
      if (view.distance(p) < kNear) return;  // beside or behind the eye
      piece.shown = {glm::min(piece.shown.min, view(p)), glm::max(piece.shown.max, view(p))};
      middle += p / float(piece.points.size());
    }
    piece.distance = view.distance(middle);
    if (piece.drawable || piece.shown.overlaps(view.area)) pieces.push_back(std::move(piece));
  };
  for (Component* c : object.components()) {
    if (!c->running() || !sees.has(object.layer)) continue;
    if (c->type->drawable) {
      Piece piece;
      piece.drawable = static_cast<Drawable*>(c);
      piece.place = place;
      piece.points = {place[3]};
      add(piece);
    } else if (auto* solid = dynamic_cast<Solid*>(c)) {
      for (const SolidPart& part : solid->parts) {
        Piece piece;
        piece.solid = solid;
        piece.color = part.color * solid->tint;
        piece.place = place;
        piece.faces = facesOf(part);
        mat4 world = place * placeOf(part);
        for (Face& face : piece.faces) {
          for (vec3& p : face) piece.points.push_back(p = world * vec4(p, 1));
          piece.normals.push_back(normalOf(face));
        }
        add(std::move(piece));
      }
    }
  }
  for (const Object* child : object.children()) gather(*child, place, view, sees, pieces);
}

// The outer line around some points, moved outwards with round corners.
std::vector<vec2> hull(std::vector<vec2> points, float wider) {
  std::sort(points.begin(), points.end(), [](vec2 a, vec2 b) { return std::pair(a.x, a.y) < std::pair(b.x, b.y); });
  std::vector<vec2> line;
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
    line.pop_back();
  };
  side(points.begin(), points.end());
  side(points.rbegin(), points.rend());
  std::vector<vec2> wide;
  for (size_t i = 0; i < line.size(); ++i) {
    vec2 a = line[(i + line.size() - 1) % line.size()], b = line[i], c = line[(i + 1) % line.size()];
    if (a == b || b == c) continue;
    vec2 in = glm::normalize(b - a), out = glm::normalize(c - b);
    float from = std::atan2(-in.x, in.y), turn = std::atan2(in.x * out.y - in.y * out.x, glm::dot(in, out));
    int steps = 1 + int(std::abs(turn) / 0.5f);
    for (int k = 0; k <= steps; ++k) wide.push_back(b + vec2(std::cos(from + turn * k / steps), std::sin(from + turn * k / steps)) * wider);
  }
  return wide;
}

Color lit(Color color, vec3 normal) {
  float light = std::max(0.0f, glm::dot(normal, kLight));
  Color shade = color * Color{0.7f, 0.63f, 0.74f, 1};
  return light < 0.8f ? mix(shade, color, light / 0.8f) : mix(color, {1, 1, 1, color.a}, (light - 0.8f) * 0.9f);
}

void drawFace(Painter& painter, const View& view, const Face& face, Color color) {
  if (face.size() < 3) return;
  std::vector<vec2> points;
  for (vec3 p : face) points.push_back(view(p));
  painter.polygon(points, color);
}

void drawSolid(Painter& painter, const View& view, const Piece& piece) {
  std::vector<vec2> points;
  for (vec3 p : piece.points) points.push_back(view(p));
  const Solid& solid = *piece.solid;
  painter.polygon(hull(points, view.area.size().y / 270), kInk);
  painter.polygon(hull(points, 0), lit(solid.fill > 0 ? piece.color : solid.unfilled, kLight));  // shows in the seams between its faces
  vec3 up = glm::normalize(vec3(piece.place[1])), level = piece.place * vec4(0, solid.height() * solid.fill, 0, 1);
  for (size_t i = 0; i < piece.faces.size(); ++i) {
    const Face& face = piece.faces[i];
    if (glm::dot(view.place() - face[0], piece.normals[i]) <= 0) continue;
    if (solid.fill < 1) drawFace(painter, view, face, lit(solid.unfilled, piece.normals[i]));
    if (solid.fill > 0) drawFace(painter, view, solid.fill < 1 ? cut(face, level, up) : face, lit(piece.color, piece.normals[i]));
  }
}

// How something flat that faces the eye lies on the screen.
mat4 boardPlace(const View& view, const mat4& place) {
  vec2 at = view(place[3]);
  float pixels = view.focal / std::max(kNear, view.distance(place[3]));
  return {vec4(vec2(place[0]) * pixels, 0, 0), vec4(vec2(place[1]) * pixels, 0, 0), vec4(0, 0, 1, 0), vec4(at, 0, 1)};
}
}  // namespace

float Solid::height() const {
  float most = 0;
  for (const SolidPart& part : parts) most = std::max(most, part.at.y + part.size.y);
  return most;
}

void Diorama::draw(Painter& painter) {
  View view(*this, eye ? shownPlace(*eye) : shownPlace(*object));
  painter.setClip(view.area);
  painter.setView(Affine());
  if (!sky.keys.empty()) drawSky(painter, sky, view.area);
  std::vector<Piece> pieces;
  mat4 above = object->parent() ? shownPlace(*object->parent()) : mat4(1);
  gather(*object, above, view, sees, pieces);
  std::stable_sort(pieces.begin(), pieces.end(), [](auto& a, auto& b) { return a.distance > b.distance; });
  std::vector<Piece*> order;
  for (size_t i = 0; i < pieces.size(); ++i) inOrder(pieces, i, view.place(), order);
  for (Piece* piece : order) {
    if (piece->solid)
      drawSolid(painter, view, *piece);
    else
      piece->drawable->draw(painter, boardPlace(view, piece->place));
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
  return view.place() + view.ray(screen) * distance;
}
bool Diorama::onGround(vec2 screen, float height, vec3& world) const {
  View view(*this, eyePlace(*this));
  vec3 ray = view.ray(screen);
  float way = (height - view.place().y) / ray.y;
  if (!(way > 0) || std::isinf(way)) return false;
  world = view.place() + ray * way;
  return true;
}

// How far along the ray it goes into the part; below 0 when it misses.
static float hit(const SolidPart& part, const mat4& place, vec3 from, vec3 ray) {
  mat4 back = glm::inverse(place * placeOf(part));
  vec3 at = back * vec4(from, 1), way = back * vec4(ray, 0);
  float in = 0, out = INFINITY;
  for (const Face& face : facesOf(part)) {
    vec3 normal = normalOf(face);
    float height = glm::dot(at - face[0], normal), speed = glm::dot(way, normal);
    if (speed == 0 && height > 0) return -1;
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
  auto search = [&](auto& self, Object& o) -> void {
    if (!o.activeInTree()) return;
    auto take = [&](float distance) {
      if (distance >= kNear && distance < nearest) nearest = distance, found = &o;
    };
    for (Component* c : o.components()) {
      if (!c->running() || !layers.has(o.layer) || !sees.has(o.layer)) continue;
      if (auto* solid = dynamic_cast<Solid*>(c)) {
        for (const SolidPart& part : solid->parts) take(hit(part, o.world(), view.place(), ray));
      } else if (c->type->drawable) {
        vec2 on = glm::inverse(boardPlace(view, o.world())) * vec4(screen, 0, 1);
        if (static_cast<Drawable*>(c)->covers(on)) take(view.distance(o.position3()));
      }
    }
    for (Object* child : o.children()) self(self, *child);
  };
  search(search, *object);
  return found;
}
