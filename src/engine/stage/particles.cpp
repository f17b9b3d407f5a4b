/*
 * Plays effects made of particle layers without stepping them frame by frame. play and stop only
 * note game times, from which length works out when the last particle ends and finishLater when
 * the object goes. While the effect is in view, draw has emit make the particles that fell due
 * since the time in made, and drawOne computes each one's place from its age. So made and madeAt
 * must move forward together, and births are reckoned in seconds since started.
 */
#include "engine/stage/particles.h"

#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/draw/painter.h"
#include "engine/stage/stage.h"

RECORD(ParticleLayer, pictures, delay, burst, rate, life, speed, angle, spread, at, area, gravity, drag, size, sizeOverLife, color, turn,
       spin, alongWay, stretch, additive, inWorld)
RECORD(Effect, duration, loop, layers)
COMPONENT(Particles, Drawable, effect, tint, scale, playOnEnable, destroyWhenDone)

static float among(vec2 range) { return looksRandom().range(range.x, range.y); }

// --- when it plays -----------------------------------------------------------------------------------------------------------------------
void Particles::play() {
  started = gameTime();
  stopped = made = -1;
  finishLater();
}
void Particles::stop() {
  if (started < 0 || stopped >= 0) return;
  stopped = gameTime();
  finishLater();
}
void Particles::clear() {
  alive.clear();
  started = -1;
}
float Particles::time() const { return started < 0 ? 0 : float(gameTime() - started); }
bool Particles::isPlaying() const { return started >= 0 && time() < length(); }

// A layer with a rate ends its longest life after the last birth: with a duration of 2, a stop at
// 0.5 and a life.y of 1, that is at 1.5. A layer with only a burst, outside a loop, ends at its
// delay plus life.y.
float Particles::length() const {
  if (effect->loop && stopped < 0) return INFINITY;
  float end = effect->loop ? INFINITY : effect->duration, length = 0;
  if (stopped >= 0) end = std::min(end, float(stopped - started));
  for (const ParticleLayer& layer : effect->layers) {
    if (stopped >= 0 && layer.delay > end) continue;
    bool goesOn = layer.rate > 0 || effect->loop;
    length = std::max(length, layer.life.y + (goesOn ? std::max(layer.delay, end) : layer.delay));
  }
  return length;
}
void Particles::finishLater() {
  if (!destroyWhenDone) return;
  // play and stop both change the end, so the earlier appointment must go first.
  cancel("finish");
  if (float left = length() - time(); left < INFINITY) later("finish", left, [this] { destroy(*object); });
}
void Particles::onEnable() {
  if (playOnEnable) play();
}
void Particles::onDisable() {
  bool begun = started >= 0;
  clear();
  if (begun && destroyWhenDone) destroy(*object);  // now: its delayed end is off as well
}

static const Object& plainEffect() {
  static const Object* plain = [] {
    auto* object = new Object("Effect");
    auto& particles = object->add<Particles>();
    // The copy gets its effect and scale only afterwards, so play is called by hand once both are
    // set.
    particles.playOnEnable = false;
    particles.destroyWhenDone = true;
    return object;
  }();
  return *plain;
}
static Particles& play(Object& object, std::string_view effect, float scale) {
  auto& particles = *object.get<Particles>();
  particles.effect = Preset<Effect>::named(effect);
  particles.scale = scale;
  particles.play();
  return particles;
}
Particles& playEffect(std::string_view effect, vec2 at, float angle, float scale) {
  return play(instantiate(plainEffect(), at, angle), effect, scale);
}
Particles& playEffect(std::string_view effect, Object& on, vec2 local, float angle, float scale) {
  Object& object = instantiate(plainEffect(), &on);
  object.setLocalPosition(local);
  object.setLocalAngle(angle);
  return play(object, effect, scale);
}

// --- what is seen of it: made and moved only when somebody looks, each particle's place being a formula of its age -----------------------
Particles::Particle Particles::make(const ParticleLayer& layer, const mat4& place) const {
  Particle p;
  float way = radians(layer.angle + among({-0.5f, 0.5f}) * layer.spread), around = among({0, 2 * kPi});
  // The root spreads the starts evenly over the ellipse: a quarter of them fall within half the
  // radius, which holds a quarter of the area.
  p.at = (layer.at + vec2(std::cos(around), std::sin(around)) * std::sqrt(among({0, 1})) * layer.area) * scale;
  p.speed = vec2(std::cos(way), std::sin(way)) * among(layer.speed) * scale;
  p.size = among(layer.size) * scale;
  p.turn = among(layer.turn);
  p.spin = among(layer.spin);
  p.life = among(layer.life);
  if (!layer.pictures.empty()) p.picture = looksRandom().pick(layer.pictures);
  if (layer.inWorld) {
    Affine world(place);
    p.at = world(p.at);
    p.speed = world.x * p.speed.x + world.y * p.speed.y;
    p.size *= world.scale();
    p.turn += degrees(std::atan2(-world.y.x, world.y.y));  // a mirrored object doesn't turn pictures upside down
  }
  return p;
}

void Particles::emit(const mat4& place) {
  const Effect& e = *effect;
  double now = gameTime() - started, end = e.loop ? INFINITY : e.duration, before = made - started;
  // After a gap of 0.25 seconds or more nothing is spread along the object's way; all births then
  // happen where it is now.
  vec2 here = place[3], way = made >= 0 && now - before < 0.25 ? here - madeAt : vec2(0);
  // Below zero, so that births due at 0 itself still lie after `from`.
  if (made < 0) before = -1;
  if (stopped >= 0) end = std::min(end, stopped - started);
  alive.resize(e.layers.size());
  for (size_t i = 0; i < e.layers.size(); ++i) {
    const ParticleLayer& layer = e.layers[i];
    double from = std::max(before, now - layer.life.y);  // older ones would be gone
    auto bear = [&](double at) {
      // A birth halfway between two looks happens halfway along the way, or a fast object would
      // leave clumps.
      mat4 then = place;
      if (before >= 0) then[3] -= vec4(way * float((now - at) / (now - before)), 0, 0);
      alive[i].push_back(make(layer, then));
      alive[i].back().born = started + at;
    };
    // Those that are due after `from` and until now, every so often.
    auto each = [&](double every, double last, auto call) {
      // With a delay of 0.5, every 0.25 and from 1, first is 3 and the next birth comes at 1.25;
      // the one due at 1 belonged to the call before.
      double first = std::max(0.0, std::floor((from - layer.delay) / every) + 1);
      for (double at = layer.delay + first * every; at <= now && at <= last; at += every) call(at);
    };
    // Outside a loop the period is so long that the burst comes once.
    if (layer.burst > 0)
      each(e.loop && e.duration > 0 ? e.duration : 1e9, stopped >= 0 ? end : INFINITY, [&](double at) {
        for (int n = 0; n < layer.burst; ++n) bear(at);
      });
    if (layer.rate > 0) each(1 / layer.rate, end, bear);
  }
  made = gameTime();
  madeAt = here;
}

void Particles::draw(Painter& painter, const mat4& place) {
  if (!isPlaying() && std::all_of(alive.begin(), alive.end(), [](auto& layer) { return layer.empty(); })) return;
  // A second draw at the same game time finds made up to date and bears nothing twice.
  if (started >= 0 && made < gameTime()) {
    float reach = 0;
    for (const ParticleLayer& layer : effect->layers) {
      float far = layer.speed.y * layer.life.y + std::abs(layer.gravity) * layer.life.y * layer.life.y / 2;
      reach = std::max(reach, far + layer.size.y * layer.sizeOverLife.most() + glm::length(layer.at) + glm::length(layer.area));
    }
    // Out of view made stays behind, and emit catches up at the next look.
    if (boxAround(Box::around({0, 0}, vec2(2 * reach * scale)), place).overlaps(shownBy(painter, Affine()))) emit(place);
  }
  for (size_t i = 0; i < alive.size() && i < effect->layers.size(); ++i) {
    std::erase_if(alive[i], [](const Particle& p) { return gameTime() >= p.born + p.life; });
    for (const Particle& p : alive[i]) drawOne(painter, effect->layers[i], p, place);
  }
}

void Particles::drawOne(Painter& painter, const ParticleLayer& layer, const Particle& p, const mat4& place) const {
  float age = float(gameTime() - p.born), part = age / p.life;
  vec2 fall{0, -layer.gravity * scale}, at, speed;
  // Drag pulls the speed towards steady, and the gap shrinks by exp(-drag * age); the place is the
  // integral of that. A drag of 0 can't be divided by and has its own formulas.
  if (layer.drag > 0) {
    vec2 steady = fall / layer.drag;  // what gravity and drag come to
    float left = std::exp(-layer.drag * age);
    speed = steady + (p.speed - steady) * left;
    at = p.at + steady * age + (p.speed - steady) * ((1 - left) / layer.drag);
  } else {
    speed = p.speed + fall * age;
    at = p.at + p.speed * age + fall * (age * age / 2);
  }
  float angle = layer.alongWay ? std::atan2(speed.y, speed.x) : radians(p.turn + p.spin * age);
  float height = p.size * layer.sizeOverLife.at(part);
  vec2 own = p.picture ? p.picture.size() : vec2(1), size{height * own.x / own.y, height};
  size.x *= 1 + layer.stretch * glm::length(speed) / scale;  // a large one is the same picture, only larger
  vec2 right{std::cos(angle), std::sin(angle)}, up{-right.y, right.x};
  Affine local(right, up, at);
  // Particles of an inWorld layer were put in the world by make, so place must not be applied
  // again.
  painter.quad(p.picture, cornersOf(layer.inWorld ? local : Affine(place) * local, Box::around({0, 0}, size)), tint * layer.color.at(part),
               layer.additive ? Blend::add : Blend::normal);
}
