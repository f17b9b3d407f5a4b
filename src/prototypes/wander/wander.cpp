// Plays as nobody would write it down: "wander 3600" taps for an hour whatever there is to tap, also twice, beside it and while it moves,
// presses Escape, Enter and arrows, drags, types, fights the battles it gets into, goes away for a while, and lets midnight pass. It fails
// when no way leads home, or when a battle doesn't end. Each deed is a line of the log, so that the last ones before a fault are known; the
// same seed does the same. "wander 600 GUILD" comes back to that screen again and again. tools/evening plays for hours.
#include <fstream>

#include "base/saved.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/stage/stage.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rect.h"
#include "ui/ui_manager.h"

namespace {
constexpr double kHour = 3600;

class Wanderer {
 public:
  // The body runs after all members are set up, so catchUp can already read the saved minutes.
  Wanderer(double seconds, std::string haunt) : haunt(std::move(haunt)), ends(realTime() + seconds) { catchUp(); }
  bool frame();  // true when the time is over

 private:
  // Goes in a straight line from one point to the other; a start in a later frame makes it wait
  // until then.
  struct Finger {
    int number;
    vec2 from, to;
    int starts, lasts;  // frames
  };
  // The first two are words for Robot::act that start the trouble and undo it; the third is the
  // real time at which it is undone.
  struct Trouble {
    const char *begin, *end;
    double over = 0;
  };

  void act();
  void tapButton();
  void tapAt(vec2 at);
  void tap(vec2 at, int number = 0, int in = 0) { fingers.push_back({number, at, at, frames + in, dice.range(2, 8)}); }
  void key(const char* name);
  void type();
  void beAway();
  void beginTrouble();
  void moveFingers();
  void watchBattle();
  void lookForHome();
  void report();
  void catchUp();
  vec2 anywhere() { return vec2(dice.range(0.0f, 1.0f), dice.range(0.0f, 1.0f)) * screenSize(); }
  void tell(const std::string& deed) const;

  const std::string haunt;
  // Takes a single draw from the game's generator as its seed; after that its own draws don't
  // shift what the game draws.
  Random dice{playRandom().next()};
  double ends, next = 0;
  int frames = 0;
  std::vector<Finger> fingers;
  std::map<std::string, int> tapped;  // how often, by path
  Freeze awayFreeze;
  double away = 0;  // until then
  std::optional<Trouble> trouble;
  double homeward = 0, lost = 0;  // when to go home next; how long it has been trying to
  Ref<LevelData> battle;
  double battleBegan = 0;
  // Drawn anew in watchBattle whenever the battle changes.
  bool serious = false;  // this battle isn't left
  int hours = 0;
  const Saved<int> minutes{"wander_minutes", 0};  // since 1970
};

void Wanderer::tell(const std::string& deed) const {
  int now = int(realTime());
  char clock[20];
  // 3725 seconds become "1:02:05 ".
  std::snprintf(clock, sizeof clock, "%d:%02d:%02d ", now / 3600, now / 60 % 60, now % 60);
  logInfo(clock + deed);
}

// The robot's days always begin alike; who goes on in an old folder goes on from its last day.
void Wanderer::catchUp() {
  int now = int(clocks().utc / 60000);
  // Only ever moves the clock forward: with 1000 saved and 400 now it asks for "+600m", and with a
  // later clock it does nothing.
  if (minutes > now) Robot::act("clock +" + std::to_string(minutes - now) + "m");
}

// --- where it is -------------------------------------------------------------------------------------------------------------------------
GameState state() { return GameManager::IfExists() ? battle.gameState() : GameState::MENU; }
bool isHome() { return state() == GameState::MENU && UIManager::IfExists() && UIManager::Instance()->InFront(UIName::MAIN); }
// An element over the middle of the screen, such as a dialog, counts as not fighting, and so does
// a frozen game. Then act goes on to press buttons instead of only tapping the field.
bool fights() { return state() == GameState::PLAYING && !frozen() && elementsAt(screenSize() / 2.0f).empty(); }

void Wanderer::watchBattle() {
  constexpr double kLongest = 1500;
  LevelData* now = LevelManager::IfExists() ? LevelManager::Instance()->currentMap.get() : nullptr;
  // The end of a battle counts as a change too: battle becomes null, and the next one starts with
  // a fresh time and a fresh draw.
  if (battle != now) battle = now, battleBegan = gameTime(), serious = dice.chance(0.7f);
  // Measured in game time, so a battle that stands frozen doesn't get older.
  if (now && gameTime() - battleBegan > kLongest) throw std::runtime_error("a battle doesn't end");
  if (now && fights() && !findObject("RobotFighter")) Robot::act("fight");
}

void Wanderer::lookForHome() {
  constexpr double kTooLong = 120;
  if (isHome()) {
    // Set anew in each frame at home, so the wait of 60 to 400 seconds counts from the moment it
    // leaves.
    homeward = realTime() + dice.range(60.0f, 400.0f);
    lost = 0;
    return report();
  }
  if (fights() || realTime() < homeward) return;
  // Grows only while home is due and no fight is on. For the first 60 seconds act presses nothing
  // but Escape, then it tries its other deeds, and at 120 the run fails.
  lost += kFrameTime;
  if (lost < kTooLong) return;
  std::vector<Object*> inTheMiddle = elementsAt(screenSize() / 2.0f);
  throw std::runtime_error("no way leads home from " + (inTheMiddle.empty() ? "here" : inTheMiddle.front()->path()));
}

void Wanderer::report() {
  // Hour 0 is reported on the first visit home, hour 1 on the first one after 3600 seconds, and so
  // on.
  if (realTime() < hours * kHour) return;
  int objects = 0;
  auto count = [&](auto& self, const Object& object) -> void {
    ++objects;
    for (Object* child : object.children()) self(self, *child);
  };
  for (Object* root : world().roots()) count(count, *root);
  long all = 0, resident = 0;
  // The second number counts resident pages, taken as 4 KB each below: 51200 pages are 200 MB.
  // Where the file can't be opened both stay 0.
  std::ifstream("/proc/self/statm") >> all >> resident;
  logInfo("wander: hour " + std::to_string(hours) + " at home: " + std::to_string(objects) + " objects, " +
          std::to_string(resident * 4 / 1024) + " MB");
  ++hours;
}

// --- what it does ------------------------------------------------------------------------------------------------------------------------
void Wanderer::tapButton() {
  std::vector<std::pair<Button*, vec2>> all;
  for (Canvas* canvas : canvasesShown())
    for (Button* button : canvas->object->all<Button>()) {
      if (!button->running() || !findRect(*button->object)) continue;
      vec2 at = canvasToScreen(rectOf(*button->object).middle());
      std::vector<Object*> there = elementsAt(at);
      // Only a button that is itself in front at its middle, or has a child of its own there, is
      // worth a tap; covered ones are left out.
      if (!there.empty() && there.front()->getInParents<Button>() == button) all.push_back({button, at});
    }
  if (all.empty()) return tapAt(anywhere());
  auto* chosen = &dice.pick(all);
  // A path not seen before enters the map with 0 and so wins over those already tapped; among
  // equals the first one found is taken.
  if (dice.chance(0.5f))  // curious about what is new
    chosen = &*std::ranges::min_element(all, {}, [&](auto& each) { return tapped[each.first->object->path()]; });
  std::string path = chosen->first->object->path();
  ++tapped[path];
  bool twice = dice.chance(0.15f);
  tell((twice ? "taps twice " : "taps ") + path);
  tap(chosen->second);
  // The first tap is lifted after 8 frames at most, so a start 9 or more frames later makes it a
  // second tap and not a longer press.
  if (twice) tap(chosen->second, 0, dice.range(9, 20));
}
void Wanderer::tapAt(vec2 at) {
  tell("taps at " + std::to_string(int(at.x)) + " " + std::to_string(int(at.y)));
  tap(at);
}
void Wanderer::key(const char* name) {
  tell(name);
  input().keysPressed.push_back(name);
  // Back stays held until frame lets go of it at the start of the next frame.
  if (std::string_view(name) == "Escape") input().hold(Control::back, Input::robot, true);
  if (std::string_view(name) == "Return") input().typed += "\n";
}
void Wanderer::type() {
  // Among them are backspaces for an empty field, a number beyond 32 bits, markup with quotes and
  // a format sign, and letters outside ASCII.
  static const char* kTexts[] = {"Ada", " ", "\b\b\b", "0", "-17", "99999999999", "<b>\"'%s</b>", "Żółw 戦車", "\n"};
  std::string text = dice.pick(kTexts);
  tell("types " + text);
  input().typed += text;
}
void Wanderer::beAway() {
  // Half of the absences are short, the others last from one hour up to 30, enough to pass
  // midnight.
  int minutesAway = dice.chance(0.5f) ? dice.range(1, 30) : dice.range(60, 1800);
  tell("is away for " + std::to_string(minutesAway) + " minutes");
  world().appPause(true);
  awayFreeze.hold();
  // The absence takes one real second, whatever the clock jumps; until then frame returns before
  // it watches or does anything.
  away = realTime() + 1;
  Robot::act("clock +" + std::to_string(minutesAway) + "m");
}
void Wanderer::beginTrouble() {
  static const Trouble kAll[] = {{"network off", "network on"},  {"server refuse", "server ok"}, {"server late", "server ok"},
                                 {"server silent", "server ok"}, {"server lost", "server ok"},   {"server nonsense", "server ok"},
                                 {"ad refuse", "ad ok"},         {"ad late", "ad ok"},           {"ad silent", "ad ok"},
                                 {"ad none", "ad ok"},           {"ad fails", "ad ok"},          {"ad early", "ad ok"},
                                 {"ad twice", "ad ok"},          {"ad belated", "ad ok"}};
  trouble = dice.pick(kAll);
  trouble->over = realTime() + dice.range(5.0f, 60.0f);
  tell(trouble->begin);
  Robot::act(trouble->begin);
}

void Wanderer::act() {
  constexpr double kEnough = 60;  // then it tries whatever else there is
  // On the way home nothing else is done. In a fight it does nothing at all, since Escape could
  // leave the battle.
  if (realTime() > homeward && lost < kEnough) return fights() ? void() : key("Escape");
  if (!haunt.empty() && isHome() && dice.chance(0.3f)) {
    tell("opens " + haunt);
    return Robot::act("open " + haunt);
  }
  if (fights() && serious) return tapAt(anywhere());
  // Out of a thousand: 680 buttons, 80 taps, 80 drags, 20 with two fingers, 100 Escape, 20 other
  // keys, 10 absences, 10 troubles. While a text is being typed, the first 500 go to typing.
  int what = dice.range(0, 1000);
  if (typingText() && what < 500) return type();
  if (what < 680) return tapButton();
  if (what < 760) return tapAt(anywhere());
  if (what < 840) {
    Finger finger{0, anywhere(), anywhere(), frames, dice.range(5, 40)};
    tell("drags");
    return fingers.push_back(finger);
  }
  if (what < 860) {
    tell("uses two fingers:");
    tapButton();
    // tapButton has added at least one finger, so back() exists. As number 1 it can be down
    // together with number 0, which the next call adds.
    fingers.back().number = 1;
    return tapButton();
  }
  if (what < 960) return key("Escape");
  if (what < 980) {
    static const char* kKeys[] = {"Return", "Return", "Left", "Right", "Up", "Down"};
    return key(dice.pick(kKeys));
  }
  if (what < 990) return beAway();
  // One trouble at a time, or the end words of the first would be lost.
  if (!trouble) beginTrouble();
}

void Wanderer::moveFingers() {
  for (Finger& finger : fingers) {
    // Negative while a delayed finger still waits; then it is neither pressed nor lifted.
    int at = frames - finger.starts;
    if (at >= 0 && at < finger.lasts)
      input().pressPointer(finger.number, mix(finger.from, finger.to, float(at) / float(finger.lasts)), true);
    else if (at >= finger.lasts)
      input().liftPointer(finger.number);
  }
  // The same condition as for lifting, so a finger is lifted once and then forgotten.
  std::erase_if(fingers, [&](const Finger& finger) { return frames - finger.starts >= finger.lasts; });
}

bool Wanderer::frame() {
  ++frames;
  input().hold(Control::back, Input::robot, false);
  // Comes before the check for being away, so that fingers already down are still moved and lifted
  // during an absence.
  moveFingers();
  if (away > 0) {
    if (realTime() < away) return false;
    away = 0;
    awayFreeze.release();
    world().appPause(false);
  }
  if (trouble && realTime() > trouble->over) {
    tell(trouble->end);
    Robot::act(trouble->end);
    trouble.reset();
  }
  // Saved from time to time, for catchUp of a later run.
  if (frames % 600 == 0) minutes = int(clocks().utc / 60000);
  watchBattle();
  lookForHome();
  if (realTime() < next) return false;
  // Looked at only when a deed is due, so the run may last a little beyond its time.
  if (realTime() > ends) return true;
  act();
  // Up to 12 seconds between deeds in a fight; elsewhere mostly up to 0.6, and in three of ten
  // cases up to 3.
  float longest = fights() ? 12 : dice.chance(0.3f) ? 3 : 0.6f;
  next = realTime() + dice.range(0.03f, longest);
  return false;
}
}  // namespace

static const bool wanderWords = [] {
  static std::optional<Wanderer> wanderer;
  Robot::teachPlay("wander", [](const Robot::Words& words, bool first) {
    // A missing or unreadable number of seconds throws here; the screen to haunt may be left out.
    // The first frame of each play makes a new Wanderer, and the last one drops it.
    if (first) wanderer.emplace(std::stod(words.at(1)), words.size() > 2 ? words[2] : "");
    bool done = wanderer->frame();
    if (done) wanderer.reset();
    return done;
  });
  return true;
}();
