// How long the longest frame takes while the game is drawn as in a window, in the main thread's processor time. Each play starts at the
// splash, in a process of its own: it would profit from what the one before read and drew.
#include <benchmark/benchmark.h>
#include <time.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/world.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/stage/stage.h"
#include "engine/state/settings.h"
#include "engine/ui/button.h"
#include "island/view_ui.h"
#include "lane/match.h"
#include "ui/ui_manager.h"

namespace {
struct Longest {
  double ms = 0;
  std::string during;
  double usual = 0;  // what a frame takes on average; 0: nobody asks
};

double processorTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) * 1e-6;
}

// At the pace of a window, as other threads work in between.
double frame() {
  using Time = std::chrono::steady_clock;
  static Time::time_point next;
  next = std::max(next + std::chrono::microseconds(16'667), Time::now());
  std::this_thread::sleep_until(next);
  double start = processorTime();
  input().beginFrame();
  clocks().utc += 17;
  world().frame();
  return processorTime() - start;
}
void watch(Longest& longest, int frames, const std::string& during) {
  for (int i = 0; i < frames; ++i)
    if (double ms = frame(); ms > longest.ms) longest = {ms, during + ", frame " + std::to_string(i + 1)};
}

// Up to the frame that brings the home screen in place of the splash; returns how long that one took.
double openGame() {
  screen().onResize = setScreenSize;
  screen().open(ScreenMode::unseen, 1600, 900);
  world().phases.draw = [] {
    if (Painter* painter = screen().beginFrame()) drawStage(*painter), screen().endFrame();
    screen().present();
  };
  startPhysics();
  seedRandom(1);
  clocks().utc = 1'750'000'000'000;
  settings().set("tutorial_control", 1);  // the first lesson is over
  loadScene("Scenes/Start");
  double last = 0;
  while (!UIManager::IfExists()) last = frame();
  return last;
}

Longest playHome() {
  Longest longest{openGame(), "the change of scenes"};
  watch(longest, 60, "home");
  return longest;
}
Longest playGarage() {
  openGame();
  Longest before, longest;
  watch(before, 60, "home");
  UIManager::Instance()->Open(UIName::UPGRADE, 0);
  watch(longest, 60, "garage");
  return longest;
}
// A minute after the splash every screen has been got ready; a player who is quicker waits for some of them.
Longest playScreens() {
  openGame();
  Longest before, longest;
  watch(before, 300, "home");
  for (auto& [name, number] : enumNames(typeid(UIName))) {
    if (!UIManager::IsBuilt(UIName(number))) continue;
    UIManager::Instance()->ShowUI(UIName(number), kKeepTopBar, 1);
    watch(longest, 20, name);
    UIManager::Instance()->HideUI(UIName(number));
    watch(longest, 2, "after " + name);
  }
  return longest;
}
// The first frame, which builds the battlefield, is DrawnBattleStart's.
Longest startBattle() {
  openGame();
  Longest before, longest;
  watch(before, 60, "home");
  GameManager::Instance()->PlayMode(GameMode::ADVENTURE, 2, false);
  watch(longest, 1, "battle");
  return longest;
}
Longest playBattle() {
  startBattle();
  instantiate(Object("Fighter")).add(*componentType("RobotFighter"));
  Longest longest;
  watch(longest, 1500, "battle");
  return longest;
}
// Its first frame counts as well: it builds the lane.
Longest playLane() {
  openGame();
  Longest before, longest;
  watch(before, 300, "home");
  LevelDataModeCommander::computerPlays[0] = true;
  Robot::act("match");
  watch(longest, 1500, "lane battle");
  return longest;
}
// Three finished islands, with all that goes on there.
Longest playIsland() {
  constexpr int kFrames = 300;
  openGame();
  Longest before, longest;
  watch(before, 300, "home");
  settings().set("island_id", 4);
  UIManager::Instance()->Open(UIName::ViewIsland, 0);
  watch(longest, 60, "the island opens");
  auto& view = *UIManager::Instance()->GetUIActive<UIViewIsland>(UIName::ViewIsland);
  for (int i = 0; i < 3; ++i) {
    view.btnBack->press();
    watch(longest, 60, "the next island");
  }
  double sum = 0;
  for (int i = 0; i < kFrames; ++i) sum += frame();
  longest.usual = sum / kFrames;
  return longest;
}

void playAlone(Longest (*play)()) {
  Longest longest;
  try {
    longest = play();
  } catch (const std::exception& problem) {
    logError(problem.what());
  }
  std::fprintf(stderr, "the longest frame: %f ms, usual %f, %s\n", longest.ms, longest.usual, longest.during.c_str());
  std::_Exit(errorCount() ? 1 : 0);
}
void apart(benchmark::State& state, const std::string& name, Longest (*play)()) {
  if (std::getenv("DRAWN_APART")) playAlone(play);
  std::string self = std::filesystem::read_symlink("/proc/self/exe");
  for (auto _ : state) {
    FILE* log = popen(("DRAWN_APART=1 '" + self + "' --benchmark_filter='^" + name + "/' 2>&1 >/dev/null").c_str(), "r");
    char line[1000], during[64] = "";
    double ms = 0, usual = 0;
    std::string all, problem;
    while (log && std::fgets(line, sizeof line, log)) {
      std::sscanf(line, "the longest frame: %lf ms, usual %lf, %63[^\n]", &ms, &usual, during);
      if (!problem.starts_with("error: ")) problem = line;  // the first one, or else the last line: "Segmentation fault"
      all += line;
    }
    if (!log || pclose(log) != 0) {
      logError(name + " failed. Its log:\n" + all);
      return state.SkipWithError(problem.substr(0, problem.find('\n')).c_str());
    }
    state.counters["worst_frame_ms"] = ms;
    if (usual > 0) state.counters["usual_frame_ms"] = usual;
    state.SetLabel(during);
  }
}
}  // namespace

#define DRAWN(name, play)                                                  \
  static void name(benchmark::State& state) { apart(state, #name, play); } \
  BENCHMARK(name)->Iterations(1)->Unit(benchmark::kSecond)
DRAWN(DrawnHome, playHome);
DRAWN(DrawnGarage, playGarage);
DRAWN(DrawnScreens, playScreens);
DRAWN(DrawnIsland, playIsland);
DRAWN(DrawnBattleStart, startBattle);
DRAWN(DrawnBattle, playBattle);
DRAWN(DrawnLane, playLane);
