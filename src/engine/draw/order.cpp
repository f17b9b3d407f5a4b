/*
 * Hands pictures to threads that prepare them, highest rank first. place() queues an order, then a
 * thread or take() draws it, whichever comes first, and take() moves the pixels out.
 * startThreads() must have run before place(). The guard protects the queue and closing, while the
 * order's own atomics settle who draws.
 */
#include "engine/draw/order.h"

#include <SDL2/SDL_image.h>

#include <condition_variable>
#include <thread>

class Draughtsmen {
 public:
  Draughtsmen() {
    IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);                                         // or several threads would do it at once
    unsigned count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);  // the rest is the game's, and the system's
    for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { work(); });
  }
  ~Draughtsmen() {
    {
      std::lock_guard lock(guard);
      closing = true;
    }
    arrival.notify_all();
    for (std::thread& thread : threads) thread.join();
  }
  void add(std::shared_ptr<Order> order) {
    {
      std::lock_guard lock(guard);
      open.push_back(std::move(order));
    }
    arrival.notify_one();
  }

 private:
  void work() {
    std::unique_lock lock(guard);
    while (true) {
      arrival.wait(lock, [this] { return closing || !open.empty(); });
      if (closing) return;
      auto first = std::max_element(open.begin(), open.end(), [](auto& a, auto& b) { return a->rank < b->rank; });
      // Taken out of the list before the lock is released, so that drawing holds up neither
      // place() nor the other threads.
      std::shared_ptr<Order> order = std::move(*first);
      open.erase(first);
      lock.unlock();
      order->draw();
      lock.lock();
    }
  }

  std::mutex guard;
  std::condition_variable arrival;
  std::vector<std::shared_ptr<Order>> open;
  bool closing = false;
  std::vector<std::thread> threads;  // last: they use all of the above
};
static std::unique_ptr<Draughtsmen> draughtsmen;

std::shared_ptr<Order> Order::place(std::shared_ptr<const Artwork> art, float scale, Repeat repeat, bool shown) {
  auto order = std::make_shared<Order>();
  order->rank = art->size.x * art->size.y;
  if (shown) order->hurry();
  order->art = std::move(art);
  order->scale = scale;
  order->repeat = repeat;
  draughtsmen->add(order);
  return order;
}
void Order::hurry() {
  constexpr float kFirst = 1e9f;
  // Raises a rank once: a second call finds it at 1e9 or more and leaves it.
  if (rank < kFirst) rank = rank + kFirst;
}
void Order::startThreads() { draughtsmen = std::make_unique<Draughtsmen>(); }
void Order::stopThreads() { draughtsmen.reset(); }

void Order::draw() {
  // Whoever sets begun draws; the other one returns, and take() then waits for done.
  if (begun.exchange(true)) return;
  try {
    drawn = art->prepare(scale, repeat);
  } catch (const std::bad_alloc&) {  // as if the file were broken
  }
  // Set after drawn is written, and after a failed allocation too, or take() would wait for ever.
  done = true;
  done.notify_all();
}
Pixels Order::take() {
  draw();
  done.wait(false);
  return std::move(drawn);
}
