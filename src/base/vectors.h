// Ways from one vector to another that go on over many frames.
#pragma once

float clamp01(float value);
vec3 Slerp(vec3 from, vec3 to, float t);  // along an arc around the origin, growing or shrinking evenly
// Without overshooting; velocity is kept from call to call.
vec3 SmoothDamp(vec3 now, vec3 goal, vec3& velocity, float smoothTime, float time);
vec2 Normalized(vec2 v);  // none when it is too short to have a direction
