/*
 * Hands SDL events to screen().onEvent, as a window would, and reads what input() makes of them.
 * followWindow() has to come first, as it ties the two together. Both are shared by the whole
 * program, so each test starts with a new Input and in the end empties the handler and the input
 * again.
 */
#include "engine/input/window_input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/input/input.h"

TEST(WindowInput, FingersCountFromNought) {
  input() = Input();
  followWindow();
  auto touch = [](Uint32 type, SDL_FingerID finger) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    // The position carries the finger's number: 41 touches at 0.41 of the width. held() turns it
    // back into 41 and so tells which finger has which pointer.
    event.tfinger.x = finger / 100.0f;
    screen().onEvent(event);
  };
  auto held = [] {
    std::map<int, int> fingers;  // by their numbers, the system's
    for (const Pointer& p : input().pointers)
      if (p.held) fingers[p.id] = int(std::lround(p.at.x * 100 / screen().size().x));
    return fingers;
  };
  using Fingers = std::map<int, int>;

  // The mouse has pointer 0 but holds nothing, so the first finger may take that number.
  input().movePointer(0, {5, 5});  // a mouse that rests
  touch(SDL_FINGERDOWN, 41);
  touch(SDL_FINGERDOWN, 42);
  EXPECT_EQ(held(), (Fingers{{0, 41}, {1, 42}}));
  touch(SDL_FINGERUP, 41);
  touch(SDL_FINGERDOWN, 43);  // in the same frame, so that neither is missed
  // Finger 43 gets 2 and not 0, since 0 still has to report its release in this frame. After
  // beginFrame() it is free and goes to 44.
  EXPECT_EQ(held(), (Fingers{{1, 42}, {2, 43}}));
  EXPECT_TRUE(input().pointer(0)->released);
  input().beginFrame();
  EXPECT_EQ(input().pointer(0), nullptr);
  touch(SDL_FINGERDOWN, 44);
  touch(SDL_FINGERMOTION, 42);
  EXPECT_EQ(held(), (Fingers{{0, 44}, {1, 42}, {2, 43}}));
  for (int finger : {42, 43, 44}) touch(SDL_FINGERUP, finger);
  screen().onEvent = {};
  input() = Input();
}

// Down and up again before the frame looks.
TEST(WindowInput, NoShortTapIsMissed) {
  input() = Input();
  followWindow();
  auto key = [](Uint32 type, SDL_Scancode code, Uint16 with = 0, Uint8 repeat = 0) {
    SDL_Event event{};
    event.type = type;
    event.key.repeat = repeat;
    // SDL_SCANCODE_TO_KEYCODE would not give SDLK_RETURN, so Return is named by hand.
    event.key.keysym = {code, code == SDL_SCANCODE_RETURN ? SDLK_RETURN : SDL_SCANCODE_TO_KEYCODE(code), with, 0};
    screen().onEvent(event);
  };
  key(SDL_KEYDOWN, SDL_SCANCODE_ESCAPE), key(SDL_KEYUP, SDL_SCANCODE_ESCAPE);
  // The press shows at once and the release only in the next frame, so that a quick tap is seen as
  // both.
  EXPECT_TRUE(input().pressed(Control::back));
  input().beginFrame();
  EXPECT_TRUE(input().released(Control::back));
  input().beginFrame();
  EXPECT_FALSE(input().held(Control::back) || input().released(Control::back));

  // Left and A move the same control, which is let go only when both are up.
  key(SDL_KEYDOWN, SDL_SCANCODE_LEFT), key(SDL_KEYDOWN, SDL_SCANCODE_A), key(SDL_KEYUP, SDL_SCANCODE_LEFT);
  input().beginFrame();
  EXPECT_TRUE(input().held(Control::left)) << "by the other key";
  key(SDL_KEYUP, SDL_SCANCODE_A);
  EXPECT_FALSE(input().held(Control::left));

  key(SDL_KEYDOWN, SDL_SCANCODE_RETURN, KMOD_LALT);
  EXPECT_EQ(input().keysPressed, std::vector<std::string>{"Alt+Return"});
  input().beginFrame();
  // Sent as repeats of keys held since earlier. Only Down may count again.
  for (SDL_Scancode held : {SDL_SCANCODE_ESCAPE, SDL_SCANCODE_RETURN, SDL_SCANCODE_DOWN}) key(SDL_KEYDOWN, held, 0, 1);
  EXPECT_EQ(input().keysPressed, std::vector<std::string>{"Down"}) << "leads on through a list; the others are one press";
  EXPECT_FALSE(input().held(Control::back)) << "it ended a text, which isn't edited any more";
  screen().onEvent = {};
  input() = Input();
}
