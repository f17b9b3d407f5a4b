/*
 * Owns the SDL window and renderer, and takes each frame from clearing to showing. Opening starts
 * the video system, the renderer, the atlas and the painter in that order, and closing undoes it,
 * also after a start that failed halfway. A frame runs through beginFrame, endFrame and present,
 * with one flag that says whether a drawn frame still waits to be shown; capturing depends on it.
 * Window events keep the size and the remembered place up to date, and that place can later be
 * restored on whatever displays there are then.
 */
#include "engine/draw/screen.h"

#include <SDL2/SDL.h>

#include "engine/core/log.h"
#include "engine/draw/atlas.h"
#include "engine/draw/memory.h"
#include "engine/draw/order.h"
#include "engine/draw/painter.h"

Screen& screen() {
  static Screen it;
  return it;
}
Screen::Screen() = default;
Screen::~Screen() = default;  // close() is for whoever opened it: at the process's end the system's libraries may be gone already

static bool isOffscreen() { return SDL_GetCurrentVideoDriver() == std::string_view("offscreen"); }
// Wayland's library complains when the folder is missing in which it looks for a display.
static bool mayHaveWayland() { return std::getenv("XDG_RUNTIME_DIR") || std::getenv("WAYLAND_DISPLAY"); }

bool Screen::open(ScreenMode mode, int width, int height, bool vsync) {
  close();
  mode_ = mode;
  vsync_ = vsync;
  size_ = vec2(width, height);
  // A start that fails may leave a window or the video system behind; close() below clears that
  // away. The display and SDL's error are asked for before it, while the driver is still there to
  // tell. The size asked for remains, so that layout can go on without a screen.
  bool opened = mode == ScreenMode::none || start(width, height);
  if (!opened) {
    bool hasDisplay = SDL_GetCurrentVideoDriver() && !isOffscreen();
    if (mode != ScreenMode::window || hasDisplay)
      logWarning(std::string("no pictures: nothing to draw with was found (") + SDL_GetError() + ")");
    close();
  }
  if (onResize) onResize(size_);
  return opened;
}

bool Screen::start(int width, int height) {
  bool window = mode_ == ScreenMode::window;
  // Takes back the "offscreen" that an earlier open may have forced, or a window could not follow
  // an unseen screen.
  SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  if (!window) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  if (window && !mayHaveWayland()) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,KMSDRM");
  // SDL may settle for its offscreen driver when it finds no display; for a window that counts as
  // a failure.
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) || (window && isOffscreen())) return false;
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  int centred = SDL_WINDOWPOS_CENTERED;
  window_ = SDL_CreateWindow("Quelmora", centred, centred, width, height, window ? SDL_WINDOW_RESIZABLE : SDL_WINDOW_HIDDEN);
  if (!window_) return false;
  renderer_ = SDL_CreateRenderer(window_, -1, vsync_ && window ? SDL_RENDERER_PRESENTVSYNC : 0);
  if (!renderer_) return false;
  SDL_RendererInfo info;
  SDL_GetRendererInfo(renderer_, &info);
  if (info.flags & SDL_RENDERER_SOFTWARE) logWarning("there is no OpenGL: drawing will be slow and without glow");
  atlas().start(renderer_);
  // Off screen there are no threads, as nothing there has to keep up with a display.
  if (moving()) Order::startThreads(), prepareMemory();
  painter_ = std::make_unique<Painter>();
  measure();
  return true;
}

void Screen::stop() {
  Order::stopThreads();
  // The atlas stops while the renderer that it was given still exists, and the renderer goes
  // before its window. Each step checks what there is, so a second call does no harm.
  if (renderer_) atlas().stop();
  painter_.reset();
  if (renderer_) SDL_DestroyRenderer(renderer_);
  if (window_) SDL_DestroyWindow(window_);
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  renderer_ = nullptr;
  window_ = nullptr;
  drawn_ = false;
}
void Screen::close() {
  stop();
  mode_ = ScreenMode::none;
}

void Screen::measure() {
  int width = 0, height = 0;
  // A size of nothing, as a minimized window may report, leaves the last one in force.
  if (SDL_GetRendererOutputSize(renderer_, &width, &height) == 0 && width > 0 && height > 0) size_ = vec2(width, height);
}

void Screen::setFullscreen(bool on) {
  if (!window_ || mode_ != ScreenMode::window) return;
  place_.isFullscreen = on;
  bool wasMaximized = place_.isMaximized;
  SDL_SetWindowFullscreen(window_, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  // followPlace leaves isMaximized alone during full screen, so it still tells how the window was
  // before.
  if (!on && wasMaximized) SDL_MaximizeWindow(window_);
}
void Screen::restore(const WindowPlace& place) {
  constexpr int kLeastWidth = 1024, kLeastHeight = 576;  // below it the menus' small words can't be read
  constexpr int kTitle = 40;
  if (!window_ || mode_ != ScreenMode::window) return;
  WindowPlace now = place;
  SDL_Rect room{0, 0, 1920, 1080};
  bool isThere = false;  // its display still is; else it comes to the first, as a new one does
  // From the last display to the first, until one holds the window's centre. If none does, room
  // ends as the first display with any room. A window at x 1800 that is 400 wide has its centre at
  // 2000, so it belongs to a display that starts at 1920.
  for (int i = SDL_GetNumVideoDisplays(); i-- && !isThere;) {
    auto isIn = [](int64_t from, int size, int start, int length) {
      return from + size / 2 >= start && from + size / 2 < int64_t(start) + length;
    };
    SDL_Rect each;
    if (SDL_GetDisplayUsableBounds(i, &each) || SDL_RectEmpty(&each)) continue;
    room = each;
    isThere = now.width > 0 && isIn(now.x, now.width, each.x, each.w) && isIn(now.y, now.height, each.y, each.h);
  }
  int leastWidth = std::min(kLeastWidth, room.w), leastHeight = std::min(kLeastHeight, room.h);
  SDL_SetWindowMinimumSize(window_, leastWidth, leastHeight);
  if (now.width <= 0 || now.height <= 0 || now.width > room.w || now.height > room.h) {
    constexpr float kShare = 0.85f;
    bool isSmall = room.h <= 900;  // there the window takes all that it can
    // On 1920 x 1080 this gives 918 - 40 = 878 high and 1560 wide. The limit by room.w keeps 16:9
    // within a narrow display.
    now.height = std::min(int(float(room.h) * (isSmall ? 1 : kShare)) - kTitle, room.w * 9 / 16);
    now.width = now.height * 16 / 9;
    isThere = false;
  }
  now.width = std::max(now.width, leastWidth), now.height = std::max(now.height, leastHeight);
  if (!isThere) now.x = room.x + (room.w - now.width) / 2, now.y = room.y + (room.h - kTitle - now.height) / 2;
  // Neither side is larger than the room by now, so the clamp's lower bound can't pass its upper
  // one.
  now.x = std::clamp(now.x, room.x, room.x + room.w - now.width), now.y = std::clamp(now.y, room.y, room.y + room.h - now.height);
  SDL_SetWindowSize(window_, now.width, now.height);
  SDL_SetWindowPosition(window_, now.x, now.y);
  place_ = now;
  if (now.isMaximized) SDL_MaximizeWindow(window_);
  if (now.isFullscreen) setFullscreen(true);
  measure();
  if (onResize) onResize(size_);
}
// Its size and place while it is neither maximized nor full screen: it goes back there.
void Screen::followPlace() {
  Uint32 flags = SDL_GetWindowFlags(window_);
  if (!(flags & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MINIMIZED))) place_.isMaximized = flags & SDL_WINDOW_MAXIMIZED;
  // In these states the bounds aren't those to go back to, so the last ordinary ones are kept.
  if (flags & (SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MINIMIZED)) return;
  SDL_GetWindowPosition(window_, &place_.x, &place_.y);
  int top = 0, left = 0;  // a new window is placed by its frame
  if (SDL_GetWindowBordersSize(window_, &top, &left, nullptr, nullptr) == 0) place_.x -= left, place_.y -= top;
  SDL_GetWindowSize(window_, &place_.width, &place_.height);
  // Displays that are gone stay in the list, without room. The system may bring the window back to one, out of the full screen too.
  SDL_Rect room;
  bool isLost = SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window_), &room) == 0 && SDL_RectEmpty(&room);
  // Waits until no mouse button is held, so as not to pull the window away from someone who is
  // dragging it.
  if (isLost && !SDL_GetGlobalMouseState(nullptr, nullptr)) restore(place_);
}

void Screen::setIcon(Pixels icon) {
  if (!window_ || !icon) return;
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(icon.rgba.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window_, surface);  // it copies the pixels
  SDL_FreeSurface(surface);
}

void Screen::pollEvents() {
  if (!window_) return;
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) closeWanted = true;
    if (event.type == SDL_WINDOWEVENT && mode_ == ScreenMode::window) followPlace();
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
      // Before onEvent, so that its receiver already finds the new size.
      measure();
      if (onResize) onResize(size_);
    }
    if (onEvent) onEvent(event);
  }
}

Painter* Screen::beginFrame(Color background) {
  if (!renderer_) return nullptr;
  // Shows the last frame if nobody did; after a present() of the caller's own it does nothing.
  present();
  auto part = [](float share) { return uint8_t(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
  SDL_SetRenderDrawColor(renderer_, part(background.r), part(background.g), part(background.b), 255);
  SDL_RenderClear(renderer_);
  atlas().newFrame();
  if (moving()) atlas().makeRoom();
  takeDrawnPictures();
  painter_->begin(size_);
  return painter_.get();
}
void Screen::endFrame() {
  if (!renderer_) return;
  painter_->flush(renderer_);
  drawn_ = true;
}
void Screen::present() {
  if (!std::exchange(drawn_, false)) return;
  if (mode_ == ScreenMode::unseen) {  // a window waits until the frame before has been drawn; here they would pile up
    uint32_t pixel;
    SDL_Rect one{0, 0, 1, 1};
    // Reading back a single pixel makes the processor wait until the graphics card has finished
    // the frame.
    SDL_RenderReadPixels(renderer_, &one, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
  }
  SDL_RenderPresent(renderer_);
}

Pixels Screen::capture() {
  if (!drawn_) return {};
  Pixels pixels(int(size_.x), int(size_.y));
  if (SDL_RenderReadPixels(renderer_, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), pixels.width * 4)) return {};
  // The alpha left over from blending means nothing in a finished picture, so each fourth byte
  // becomes opaque.
  for (size_t i = 3; i < pixels.rgba.size(); i += 4) pixels.rgba[i] = 255;
  return pixels;
}
bool Screen::capture(const std::string& png) { return capture().save(png, false); }
