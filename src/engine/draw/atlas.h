// Where pictures and letters lie in the memory of the graphics card: small ones share pages, so that a frame needs few draw calls.
// Only when they take too much memory are pages dropped, the least used first; what was on them is drawn again when it is next needed.
// Used by the painter only.
#pragma once
#include "engine/draw/artwork.h"

struct SDL_Renderer;
struct SDL_Texture;

struct Spot {
  int page = -1;
  vec2 at{0, 0}, span{0, 0};  // its lower left, and the way to its upper right, as fractions of the page
  vec2 texel{0, 0};           // the size of a pixel, as a fraction of the picture
  Repeat repeat = Repeat::none;
  int area = 0;
  mutable uint32_t period = 0;  // when it was last drawn

  vec2 place(vec2 uv) const { return at + span * uv; }
};

class Atlas {
 public:
  static constexpr int kPageSize = 2048, kLargest = 1000;

  void start(SDL_Renderer* renderer);
  void stop();
  void newFrame();
  void makeRoom();  // a page takes long to make: the next one is there before a frame with much to draw needs it
  uint32_t frame() const { return frame_; }
  bool ready() const { return renderer_; }

  // Pixels with their edge and premultiplied alpha. No spot when the graphics card has no room; that is logged once.
  Spot add(const Pixels& prepared, Repeat repeat = Repeat::none, bool smooth = true);
  void remove(const Spot& spot);
  bool has(const Spot& spot) const { return spot.page >= 0 && pages_[spot.page].texture; }
  void use(const Spot& spot);

  SDL_Texture* texture(int page) const { return pages_[page].texture; }
  bool isShared(int page) const { return pages_[page].shared; }
  int sharedPage();  // one that has a white spot
  // On every shared page: a white spot, and the way across a white line that is so many pixels wide and fades in its first and its last.
  static vec2 white() { return vec2(4.0f / kPageSize); }
  static std::array<vec2, 2> across(float width);
  int pages() const;                                      // that take up memory
  bool roomAhead() const { return bytes_ < budget / 2; }  // for what isn't shown yet

  size_t budget = 512 << 20;  // bytes
  int most = 0;               // pixels that a picture may have on a side, without its edge; the graphics card's limit

 private:
  struct Shelf {
    int y, height, used;
  };
  struct Page {
    SDL_Texture* texture = nullptr;
    bool shared = false;
    size_t pixels = 0;
    int top = 0;  // where the next shelf begins
    std::vector<Shelf> shelves;
    size_t drawn = 0;  // of its pixels, in this period
  };
  int newPage(int width, int height, bool shared, bool smooth);
  int newSharedPage();
  bool findRoom(int width, int height, int& page, int& x, int& y);
  bool findRoom(Page& page, int width, int height, int& x, int& y);
  void drop(Page& page);

  SDL_Renderer* renderer_ = nullptr;
  std::vector<Page> pages_;  // numbers aren't used again
  uint32_t frame_ = 0, period_ = 1;
  size_t bytes_ = 0;
  bool full_ = false;  // and that was logged
};
Atlas& atlas();
