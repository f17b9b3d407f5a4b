/*
 * Helpers for moving and turning vectors, without state of their own: what SmoothDamp must
 * remember between frames is the caller's velocity.
 */
#include "base/vectors.h"

float clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

vec3 Slerp(vec3 from, vec3 to, float t) {
  t = clamp01(t);
  float a = glm::length(from), b = glm::length(to);
  // A vector of almost no length has no direction to divide out, so the blend is straight.
  if (a < 1e-5f || b < 1e-5f) return glm::mix(from, to, t);
  vec3 start = from / a, end = to / b;
  float cosine = std::clamp(glm::dot(start, end), -1.0f, 1.0f);
  // Parallel or opposite directions make sin(angle) nearly zero, which would blow up the division
  // below.
  if (cosine > 0.9999f || cosine < -0.9999f) return glm::mix(from, to, t);
  float angle = std::acos(cosine);
  vec3 way = (start * std::sin((1 - t) * angle) + end * std::sin(t * angle)) / std::sin(angle);
  return way * (a + (b - a) * t);
}

vec3 SmoothDamp(vec3 now, vec3 goal, vec3& velocity, float smoothTime, float time) {
  if (time <= 0) return now;
  float omega = 2 / std::max(0.0001f, smoothTime), x = omega * time;
  float rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  vec3 away = now - goal, kept = (velocity + away * omega) * time;
  velocity = (velocity - kept * omega) * rest;
  vec3 next = goal + (away + kept) * rest;
  // Positive once the step has passed the goal: from 0 to 10, a next of 10.5 gives 10 * 0.5. It
  // then lands exactly there and stops.
  if (glm::dot(goal - now, next - goal) > 0) next = goal, velocity = {0, 0, 0};
  return next;
}

vec2 Normalized(vec2 v) {
  float length = glm::length(v);
  return length > 0.00001f ? v / length : vec2(0, 0);
}
