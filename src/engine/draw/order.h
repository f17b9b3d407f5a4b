// A picture that is wanted at some size. Threads that stand by draw it while the game goes on; whoever can't wait does it himself.
#pragma once
#include <atomic>

#include "engine/draw/artwork.h"

class Order {
 public:
  // shown: somebody looks at a poorer one right now. All others wait for those, and the largest, which would hold up a frame most, come
  // before the small ones.
  static std::shared_ptr<Order> place(std::shared_ptr<const Artwork> art, float scale, Repeat repeat, bool shown);
  static void startThreads();
  static void stopThreads();  // what they haven't begun waits for whoever takes it

  bool ready() const { return done; }
  Pixels take();  // once; draws it, or waits for the thread that is at it

 private:
  friend class Draughtsmen;
  void draw();

  std::shared_ptr<const Artwork> art;
  float scale = 1;
  Repeat repeat = Repeat::none;
  float rank = 0;  // higher ones come first
  std::atomic<bool> begun = false, done = false;
  Pixels drawn;
};
