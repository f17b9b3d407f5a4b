// Where the game's pictures appear: a window, a picture in memory, or nowhere. The loop opens it and draws one frame at a time:
//   if (Painter* painter = screen().beginFrame()) { drawStage(*painter); screen().endFrame(); }
//   ... whoever waits for the end of the frame may capture it here ...
//   screen().present();
// With no screen nothing is loaded, and every picture and text can still be asked for its size.
#pragma once
#include "engine/core/basics.h"
#include "engine/draw/pixels.h"

union SDL_Event;
struct SDL_Window;
struct SDL_Renderer;
class Painter;

// offscreen: single pictures, to be looked at closely. unseen: what a window shows, without a display, for benchmarks.
enum class ScreenMode { none, offscreen, unseen, window };

struct WindowPlace {                        // as the player left it
  int x = 0, y = 0, width = 0, height = 0;  // without a size: a new one
  bool isMaximized = false, isFullscreen = false;
};

class Screen {
 public:
  Screen();
  ~Screen();

  // False when there is no display for a window, and, with a line in the log, when there is nothing to draw with: the game goes on without
  // pictures.
  bool open(ScreenMode mode, int width = 1920, int height = 1080, bool vsync = true);
  void close();

  ScreenMode mode() const { return mode_; }
  bool moving() const { return mode_ >= ScreenMode::unseen; }  // what would hold up a frame may come a moment later
  vec2 size() const { return size_; }                          // in pixels
  void setFullscreen(bool on);
  bool fullscreen() const { return place_.isFullscreen; }
  void restore(const WindowPlace& place);  // where the display still has room for it; a new window fits the display
  const WindowPlace& place() const { return place_; }
  void setIcon(Pixels icon);
  bool vsync() const { return vsync_; }

  // Hands what the window system reports to onEvent. Once a frame.
  void pollEvents();
  std::function<void(const SDL_Event&)> onEvent;
  std::function<void(vec2 pixels)> onResize;  // also when it opens
  bool closeWanted = false;                   // the player closed the window

  Painter* beginFrame(Color background = {0, 0, 0, 1});  // none when there is nothing to draw on
  void endFrame();                                       // it is drawn, and can be captured
  void present();                                        // shows it
  bool captureWanted = false;                            // of this frame: off screen no others are drawn
  Pixels capture();                                      // between endFrame and present; empty at other times
  bool capture(const std::string& png);                  // 24 bits a pixel

 private:
  bool start(int width, int height);
  void measure();
  void followPlace();
  void stop();

  ScreenMode mode_ = ScreenMode::none;
  vec2 size_{1920, 1080};
  WindowPlace place_;
  bool vsync_ = true;
  SDL_Window* window_ = nullptr;
  SDL_Renderer* renderer_ = nullptr;
  std::unique_ptr<Painter> painter_;
  bool drawn_ = false;  // and not shown yet
};
Screen& screen();
