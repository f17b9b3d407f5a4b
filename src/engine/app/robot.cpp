/*
 * Plays a script line by line. The constructor reads the file into lines; frame() hands the
 * current one to carryOut() in frame after frame until it returns true. carryOut() handles scene,
 * wait, until, expect, tap, drag and shot itself and looks other words up among the plays, then
 * the actions; until and expect ask the questions. These tables are static, so all robots share
 * what the teach functions put there. A std::exception from a line ends the run through fail().
 */
#include "engine/app/robot.h"

#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/outside/device.h"
#include "engine/stage/stage.h"
#include "engine/state/settings.h"
#include "engine/ui/pointing.h"

namespace {
// Made at the first call, so other files may teach commands while static objects are still being
// built, in whatever order.
auto& actions() {
  static std::map<std::string, Robot::Action> all;
  return all;
}
auto& questions() {
  static std::map<std::string, Robot::Question> all;
  return all;
}
auto& plays() {
  static std::map<std::string, Robot::Play> all;
  return all;
}
// Nothing here removes an event, so one noted before the script asks for it still counts.
auto& events() {
  static std::set<std::string, std::less<>> all;
  return all;
}

// A # begins a comment only where a word would start: a#b is one word. any tells an empty word,
// written "", from no word at all. An unclosed quote runs to the end of the line.
Robot::Words split(const std::string& line) {
  Robot::Words words;
  std::string word;
  bool quoted = false, any = false;
  for (char c : line) {
    if (c == '"') {
      quoted = !quoted;
      any = true;
    } else if (c == '#' && !quoted && word.empty()) {
      break;
    } else if (std::isspace((unsigned char)c) && !quoted) {
      if (any) words.push_back(std::exchange(word, ""));
      any = false;
    } else {
      word += c;
      any = true;
    }
  }
  if (any) words.push_back(word);
  return words;
}

// INT32_MIN and NAN stand for "no int" and "no float" under this key; a key without a value gives
// empty text.
std::string settingText(const std::string& key) {
  if (int n = settings().get(key, INT32_MIN); n != INT32_MIN) return std::to_string(n);
  if (float f = settings().get(key, NAN); !std::isnan(f)) return std::to_string(f);
  return settings().get(key, std::string_view());
}
std::optional<double> number(const std::string& text) {
  char* end = nullptr;
  double value = std::strtod(text.c_str(), &end);
  if (text.empty() || *end) return std::nullopt;
  return value;
}
// Equality goes by value when both sides are numbers, so 1 equals 1.000000, as settingText()
// writes a float, and by text otherwise. The other comparisons need a number on the right; a left
// side that is none, such as an unset setting, counts as 0.
bool compare(const std::string& left, const std::string& how, const std::string& right) {
  auto a = number(left), b = number(right);
  if (how == "==") return a && b ? *a == *b : left == right;
  if (how == "!=") return !(a && b ? *a == *b : left == right);
  if (!b) throw std::runtime_error("\"" + right + "\" is no number");
  double value = a.value_or(0);
  if (how == ">=") return value >= *b;
  if (how == "<=") return value <= *b;
  if (how == ">") return value > *b;
  if (how == "<") return value < *b;
  throw std::runtime_error("unknown comparison " + how);
}

// Where a player would put a finger.
vec2 placeOf(const std::string& what) {
  Sight seen = findByText(what);
  if (!seen.object) seen = findByPath(what);
  if (!seen.object) throw std::runtime_error("there is no \"" + what + "\" to be seen");
  if (!seen.coveredBy.empty()) throw std::runtime_error("\"" + what + "\" is covered by " + seen.coveredBy);
  if (seen.disabled) logWarning("\"" + what + "\" is a disabled button: it takes the tap and does nothing");
  return seen.middle;
}

void teachBasics() {
  static bool once = false;
  if (std::exchange(once, true)) return;
  auto control = [](const std::string& name) {
    Control c;
    if (!enumFromName(name, c)) throw std::runtime_error("there is no control \"" + name + "\"");
    return c;
  };
  Robot::teach("press", [=](const Robot::Words& w) {
    for (size_t i = 1; i < w.size(); ++i) input().hold(control(w[i]), Input::robot, true);
  });
  Robot::teach("release", [=](const Robot::Words& w) {
    for (size_t i = 1; i < w.size(); ++i)
      if (w[i] == "all")
        for (auto& [name, value] : enumNames(typeid(Control))) input().hold(Control(value), Input::robot, false);
      else
        input().hold(control(w[i]), Input::robot, false);
  });
  Robot::teach("touch", [](const Robot::Words& w) { input().pressPointer(std::stoi(w.at(1)), placeOf(w.at(2)), true); });
  Robot::teach("lift", [](const Robot::Words& w) { input().liftPointer(std::stoi(w.at(1))); });
  Robot::teach("type", [](const Robot::Words& w) { input().typed += w.at(1); });
  Robot::teach("key", [](const Robot::Words& w) {
    input().keysPressed.push_back(w.at(1));
    if (w[1] == "Return") input().typed += "\n";
  });
  // The spelling chooses the type: 3 is stored as an int, 3.0 as a float, on as text. Whole
  // numbers beyond the int range become floats.
  Robot::teach("set", [](const Robot::Words& w) {
    auto value = number(w.at(2));
    if (!value)
      settings().set(w[1], std::string_view(w[2]));
    else if (w[2].find('.') == std::string::npos && std::abs(*value) <= INT32_MAX)
      settings().set(w[1], int(*value));
    else
      settings().set(w[1], float(*value));
  });
  Robot::teach("network", [](const Robot::Words& w) { device::switches.network = w.at(1) == "on"; });

  Robot::teachQuestion("setting", [](const Robot::Words& w) {
    if (w.size() < 3) return settings().has(w.at(1));
    return compare(settingText(w[1]), w[2], w.at(3));
  });
  Robot::teachQuestion("text", [](const Robot::Words& w) { return bool(findByText(w.at(1)).object); });
  Robot::teachQuestion("object", [](const Robot::Words& w) {
    Object* found = findObject(w.at(1));
    return found && found->activeInTree();
  });
  Robot::teachQuestion("event", [](const Robot::Words& w) { return events().contains(w.at(1)); });
}
}  // namespace

void Robot::teach(const std::string& command, Action action) { actions()[command] = std::move(action); }
void Robot::teachQuestion(const std::string& word, Question answer) { questions()[word] = std::move(answer); }
void Robot::teachPlay(const std::string& command, Play play) { plays()[command] = std::move(play); }
void Robot::note(const std::string& event) { events().insert(event); }
// Plays and the words that carryOut() handles itself aren't looked up here; at() throws for an
// empty line or an untaught action.
void Robot::act(const std::string& line) {
  Words words = split(line);
  actions().at(words.at(0))(words);
}

Robot::Robot(std::string path) : file(std::move(path)) {
  teachBasics();
  std::ifstream in(file);
  if (!in) fail("the file can't be read");
  std::string text;
  for (int number = 1; std::getline(in, text); ++number)
    if (Words words = split(text); !words.empty()) lines.push_back({number, std::move(words)});
}

// While a line is current, its number goes into the message, as in look.txt:12. An unreadable file
// has no lines and so no number.
void Robot::fail(const std::string& why) {
  failure = file + (next < lines.size() ? ":" + std::to_string(lines[next].number) : "") + ": " + why;
  finished = true;
}

// The question gets its own name as its first word. "expect not text Pay" has first = 2 and asks
// {text, Pay}; an answer of true, compared with false, gives false.
bool Robot::ask(const Words& words) const {
  size_t first = words.at(1) == "not" ? 2 : 1;
  auto question = questions().find(words.at(first));
  if (question == questions().end()) throw std::runtime_error("unknown question \"" + words[first] + "\"");
  return question->second(Words(words.begin() + first, words.end())) == (first == 1);
}

// Each line begins in a frame of its own, so that what it did shows before the next one looks.
void Robot::frame() {
  if (finished) return;
  wasOpen = std::exchange(open, !world().roots().empty());
  if (next == lines.size()) {
    finished = true;
    return;
  }
  // The derived exceptions are caught first, or the last handler would take them too.
  try {
    if (carryOut(lines[next])) {
      ++next;
      began = -1;
    }
  } catch (const std::out_of_range&) {
    fail("the line is too short, or has a number that is none");
  } catch (const std::invalid_argument&) {
    fail("a number is expected");
  } catch (const std::exception& e) {
    fail(e.what());
  }
}

// began below 0 marks a line's first frame, in which a scene is requested and a tap finds its
// place; later frames go on from the members. Waits run by realTime(), not gameTime().
bool Robot::carryOut(const Line& line) {
  const Words& w = line.words;
  bool first = began < 0;
  if (first) began = realTime();
  double waited = realTime() - began;

  if (w[0] == "scene") {
    if (first) opening = loadScene("Scenes/" + w.at(1));
    if (opening->failed) throw std::runtime_error("it can't be opened");
    return opening->done;
  }
  if (w[0] == "wait") return waited >= number(w.at(1)).value_or(1);
  if (w[0] == "until") {
    Words question = w;
    double limit = 30;
    bool comparison = w.size() > 2 && w[1] == "setting";
    // A last number is the limit only when the question is complete without it: "until setting
    // coins >= 5" has five words and keeps its 5, but a sixth word 60 is the limit. So is 120 in
    // "until text WIN 120", with four words.
    if (auto last = number(w.back()); last && w.size() > (comparison ? 5u : 3u)) {
      limit = *last;
      question.pop_back();
    }
    if (ask(question)) return true;
    if (waited > limit) throw std::runtime_error("waited " + std::to_string(int(limit)) + " s in vain");
    return false;
  }
  if (w[0] == "expect") {
    if (!ask(w)) throw std::runtime_error("not so" + (w[1] == "setting" ? ": it is " + settingText(w.at(2)) : std::string()));
    return true;
  }
  if (w[0] == "tap" || w[0] == "drag") {
    constexpr int kFrames = 4;  // the pointer is down
    if (first) {
      tapping = 0;
      if (w[0] == "tap") {
        from = to = placeOf(w.at(1));
      } else {
        // Drags are written for a screen 1080 high: at a height of 720, 300 means 200.
        float unit = screenSize().y / 1080;
        from = vec2(std::stof(w.at(1)), std::stof(w.at(2))) * unit;
        to = vec2(std::stof(w.at(3)), std::stof(w.at(4))) * unit;
      }
    }
    // The pointer is down for 4 frames in a tap and for 20 in a drag, gliding to its end; two
    // frames with it up follow, so they take 6 and 22.
    int length = w[0] == "tap" ? kFrames : 20;
    input().pressPointer(0, mix(from, to, std::min(1.0f, float(tapping) / (length - 1))), tapping < length);
    return ++tapping > length + 1;
  }
  if (w[0] == "shot") {
    if (screen().mode() == ScreenMode::none) screen().open(ScreenMode::offscreen, int(screenSize().x), int(screenSize().y));
    wantedShot = w.at(1);
    return true;
  }
  if (auto play = plays().find(w[0]); play != plays().end()) return play->second(w, first);
  auto action = actions().find(w[0]);
  // A known action runs at once, scene or not. An unknown word waits up to 10 s for a scene that
  // was there a frame ago, as its objects may teach it; if it is still unknown then, the run
  // fails.
  bool toCome = !first || action == actions().end();  // with the first scene, whose objects start a frame later
  if (toCome && !wasOpen && waited < 10) return false;
  if (action == actions().end()) throw std::runtime_error("unknown command \"" + w[0] + "\"");
  action->second(w);
  return true;
}

std::string Robot::summary() const {
  if (failed()) return "failed: " + failure;
  std::ostringstream text;
  text << "played " << lines.size() << " lines of " << file << " in " << std::lround(gameTime()) << " s of game time, all as expected";
  if (shots) text << "; " << shots << " pictures";
  return text.str();
}

// The name is taken out, so a shot is drawn once.
bool Robot::takeShot(std::string& file) {
  if (wantedShot.empty()) return false;
  file = std::exchange(wantedShot, "");
  ++shots;
  return true;
}
