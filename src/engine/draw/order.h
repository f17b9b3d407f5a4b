// A picture that is wanted at some size. Threads that stand by draw it while the game goes on; whoever can't wait does it himself.
#pragma once
#include <atomic>
#include <chrono>

#include "engine/draw/artwork.h"

class Order {
 public:
  // shown: somebody looks at a poorer one right now. All others wait for those, and the largest, which would hold up a frame most, come
  // before the small ones.
  static std::shared_ptr<Order> place(std::shared_ptr<const Artwork> art, float scale, Repeat repeat, bool shown);
  static void startThreads();
  static void stopThreads();  // what they haven't begun waits for whoever takes it

  void hurry();  // somebody waits for it after all
  bool ready() const { return done; }
  Pixels take();  // once; draws it, or waits for the thread that is at it

 private:
  friend class Draughtsmen;
  void draw();

  std::shared_ptr<const Artwork> art;
  float scale = 1;
  Repeat repeat = Repeat::none;
  std::atomic<float> rank = 0;  // higher ones come first
  std::atomic<bool> begun = false, done = false;
  Pixels drawn;
};

// What a frame lacks. It draws a few pictures itself; all others it only orders, and is drawn once more: by then several threads have
// drawn them.
struct Lacking {
  Lacking() { now = this; }
  ~Lacking() { now = nullptr; }
  Lacking(const Lacking&) = delete;

  std::chrono::steady_clock::duration spent{};  // on drawing them itself
  bool ordered = false;

  static inline Lacking* now = nullptr;  // none: the frame isn't drawn again
};
