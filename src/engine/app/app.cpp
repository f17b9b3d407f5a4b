/*
 * Runs the game in one of two loops: in a window, held to 60 frames a second, or under a robot
 * that plays a script without such a pace. runApp() checks the scene and chooses; where no window
 * can be opened, the robot takes over. Both loops lie between startEngine() and stopEngine(), hang
 * their drawing on world().phases and set clocks().utc before world().frame(). The window takes
 * the date from the system clock, the robot from a fixed day plus clockTurned.
 */
#include "engine/app/app.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/app/robot.h"
#include "engine/audio/mixer.h"
#include "engine/core/assets.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/world.h"
#include "engine/draw/painter.h"
#include "engine/draw/picture.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/window_input.h"
#include "engine/outside/device.h"
#include "engine/outside/http.h"
#include "engine/physics/physics.h"
#include "engine/stage/stage.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "engine/ui/pointing.h"

namespace {
namespace fs = std::filesystem;
using Time = std::chrono::steady_clock;

constexpr int64_t kRobotDate = 1'750'000'000'000;  // the robot always starts on this day
int64_t clockTurned = 0;                           // by the robot, in milliseconds

int64_t utcNow() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// "today" adds what clocks().utc is behind the real date: with the clock at 100, turned by 30, and
// a real 500, the turn becomes 430. It shows from the next frame on, when the loop sets
// clocks().utc again.
void turnClock(const Robot::Words& words) {  // clock +1d
  if (words.at(1) == "today") return void(clockTurned = utcNow() - clocks().utc + clockTurned);
  constexpr std::pair<char, double> kUnits[] = {{'m', 60e3}, {'h', 3600e3}, {'d', 86400e3}, {'y', 365 * 86400e3}};
  char* unit = nullptr;
  // strtod leaves unit at the first character after the number, and the rest has to be exactly one
  // known letter. "+1d" adds 86,400,000 ms; "1" and "1days" match nothing and throw.
  double by = std::strtod(words.at(1).c_str(), &unit);
  auto known =
      std::find_if(std::begin(kUnits), std::end(kUnits), [&](auto& u) { return std::string_view(unit) == std::string(1, u.first); });
  if (known == std::end(kUnits))
    throw std::runtime_error("the clock is turned by minutes, hours, days or years, as in clock +1d, or to today");
  clockTurned += int64_t(by * known->second);
}

void drawFrame() {
  Painter* painter = screen().beginFrame();
  if (!painter) return;
  drawStage(*painter);
  screen().endFrame();
}
void savePicture(const fs::path& file) {
  std::error_code error;
  if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
  if (screen().capture(file))
    std::printf("picture: %s\n", fs::absolute(file).c_str());
  else
    logError("the picture " + file.string() + " can't be saved");
}

// False when another running game has the data folder: two would overwrite each other's progress.
bool startEngine(const AppOptions& options) {
  if (!options.data.empty()) files::useFolder(options.data);
  if (!settings().open(files::folder())) {
    std::fprintf(stderr, "The game is running already. Close it first, or choose another folder for the saves: --data DIR\n");
    return false;
  }
  // A robot without a seed gets 1, so that its runs repeat; a window without one isn't seeded
  // here.
  if (options.seed || !options.robot.empty()) seedRandom(options.seed ? options.seed : 1);
  screen().onResize = setScreenSize;
  startPhysics();
  world().phases.store = [] { settings().flush(); };
  if (options.opened) options.opened();
  loadScene(options.scene);
  return true;
}
// The world is paused and cleared while the settings are still open, so what it stores on the way
// out can be kept. mixer().close() also waits for sounds that are still being rendered.
void stopEngine() {
  world().appPause(true);
  world().clear();
  stopHttp();
  mixer().close();
  settings().close();
  screen().close();
}

// Keeps to 60 frames a second where the display doesn't.
class Pace {
 public:
  // next moves on by one frame whatever the last one took, so a frame that is 5 ms late is
  // followed by a sleep 5 ms shorter. Up to 15 frames behind, about 250 ms, sleeps end at once
  // until the beat is caught; beyond that it starts again from now. Returns the real seconds since
  // the last return.
  double wait() {
    auto frame = std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1 / 60.0));
    next += frame;
    auto now = Time::now();
    if (now > next + 15 * frame) next = now;  // was away; the game doesn't hurry to catch up
    std::this_thread::sleep_until(next);
    now = Time::now();
    double passed = std::chrono::duration<double>(now - last).count();
    last = now;
    return passed;
  }

 private:
  Time::time_point next = Time::now(), last = next;
};

// The window comes back as the player left it. That belongs to this machine, so it isn't a setting, which may travel.
constexpr const char* kWindowFile = "window";
// One failed read spoils the stream, so a missing or shortened file gives the default place, not
// half of a stored one. The order of the six values has to match keepWindow().
WindowPlace lastWindow() {
  WindowPlace place;
  std::istringstream text(files::read(kWindowFile).value_or(""));
  text >> place.x >> place.y >> place.width >> place.height >> place.isMaximized >> place.isFullscreen;
  return text ? place : WindowPlace();
}
void keepWindow() {
  std::ostringstream text;
  const WindowPlace& place = screen().place();
  text << place.x << ' ' << place.y << ' ' << place.width << ' ' << place.height << ' ' << place.isMaximized << ' ' << place.isFullscreen;
  files::write(kWindowFile, text.str());
}

int playInWindow(const AppOptions& options) {
  if (!startEngine(options)) return 1;
  // A width given in the options is for this run: the stored place is neither used here nor
  // overwritten at the end.
  if (!options.width) screen().restore(lastWindow());
  setScreenSize(screen().size());
  device::switches.desktop = true;
  followWindow();
  if (!options.icon.empty()) screen().setIcon(Picture::named(options.icon).pixels());
  mixer().open();
  world().phases.draw = drawFrame;
  Pace pace;
  while (!screen().closeWanted) {
    double passed = pace.wait();
    input().beginFrame();
    screen().pollEvents();
    if (input().keyPressed("F11") || input().keyPressed("Alt+Return")) screen().setFullscreen(!screen().fullscreen());
    clocks().utc = utcNow();
    world().frame(passed);
    screen().present();  // only now: whoever waited for the end of the frame could capture it
  }
  if (!options.width) keepWindow();
  stopEngine();
  return 0;
}

// mkdtemp writes the real name over the six X in place, hence the writable string.
std::string newFolder() {
  std::string folder = fs::temp_directory_path() / "quelmora-robot-XXXXXX";
  if (!mkdtemp(folder.data())) throw std::runtime_error("no folder can be made in " + fs::temp_directory_path().string());
  return folder;
}

int playRobot(AppOptions options) {
  bool ownFolder = options.data.empty();
  if (ownFolder) options.data = newFolder();
  if (options.width) setScreenSize({options.width, options.height});
  if (!startEngine(options)) return 1;
  device::switches.network = true;
  Robot robot(options.robot);
  Robot::teach("clock", turnClock);
  world().phases.input = [&robot] {
    robot.frame();
    pointAtUi();
  };
  world().phases.draw = [&robot] {
    std::string file;
    bool isShot = robot.takeShot(file);
    // Other frames aren't drawn at all. When a shot is due, the exchange isn't reached, so a
    // wanted capture isn't used up by it.
    if (!isShot && !std::exchange(screen().captureWanted, false)) return;
    drawFrame();
    if (isShot) savePicture(file);
  };
  while (!robot.done()) {
    if (httpWaits()) std::this_thread::sleep_for(std::chrono::milliseconds(16));  // servers don't hurry with him
    input().beginFrame();
    clocks().utc = kRobotDate + clockTurned + int64_t(realTime() * 1000);
    world().frame();
  }
  // Both are taken before stopEngine(), so errors logged while closing don't change the result.
  bool broken = errorCount() > 0;
  std::string summary = robot.summary();
  stopEngine();
  if (ownFolder) fs::remove_all(options.data);
  std::printf("%s%s\n", summary.c_str(), broken ? "; but there were errors in the log" : "");
  return robot.failed() || broken;
}
}  // namespace

// Returns 2 for an unknown scene, 1 when the engine can't start or the robot's run fails or logs
// errors, and 0 otherwise.
int runApp(const AppOptions& options) {
  if (!Template::exists(options.scene)) {
    std::fprintf(stderr, "There is no %s. These can be opened:\n", options.scene.c_str());
    for (const std::string& scene : assetsIn("Scenes", ".json")) std::fprintf(stderr, "  --scene %s\n", scene.substr(7).c_str());
    return 2;
  }
  if (!options.robot.empty()) return playRobot(options);
  int width = options.width ? options.width : 1600, height = options.height ? options.height : 900;
  if (screen().open(ScreenMode::window, width, height)) return playInWindow(options);
  AppOptions other = options;
  const char* play = options.scene == AppOptions().scene ? "tests/robot/look.txt" : "tests/robot/scene.txt";
  other.robot = fs::path(assetFolder()).parent_path() / play;
  std::printf("There is no display here, so the robot plays off screen: %s\n", other.robot.c_str());
  return playRobot(other);
}
