// Reads the words of the command line, and starts the game or its server.
#include <charconv>
#include <cstdio>
#include <filesystem>

#include "account/save_marks.h"
#include "engine/app/app.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "lane/day_attacks.h"
#include "server/api_manager.h"
#include "server/standin/door.h"

// Before anything else happens: a game that ends now must know it at its next start, too.
static void checkSave() {
  if (settings().damage == Settings::Damage::None) return;
  saveMarks::forget();  // older and newer values are mixed now
  settings().flush();
}

constexpr const char* kHelp =
    R"(usage: ./play [--scene NAME] [--robot FILE] [--data DIR] [--seed N] [--size 1440x1080] [--server http://ADDRESS]
       ./play --serve PORT [--data DIR]

  --scene NAME             opens one of the small scenes: docs/samples.md
  --robot FILE             plays what the file says, without a display: tests/robot/README.md
  --data DIR               keeps the saves there
  --seed N                 fixes what chance brings
  --size 1440x1080         of the window, or of the robot's pictures
  --server http://ADDRESS  asks that server from now on; "" plays alone again
  --serve PORT             answers as the game's server does, on this machine: docs/server.md
)";

// The whole text is one number, and has room in it.
template <class Number>
static bool read(std::string_view text, Number& number) {
  // from_chars takes no leading blank or plus sign and stops at the first character that it can't
  // use. So "12a" leaves end before the "a" and is refused, an empty text is an error, and 70000
  // is out of range for a uint16_t.
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}
static bool readSize(std::string_view text, AppOptions& options) {
  // Without an x, find gives npos, and min turns that into the length. The second substr below
  // then starts at the end, which is allowed and gives an empty text that read refuses. In
  // "1440x1080" by is 4.
  size_t by = std::min(text.find('x'), text.size());
  uint16_t width = 0, height = 0;
  bool isSize = read(text.substr(0, by), width) && read(text.substr(std::min(by + 1, text.size())), height) && width && height;
  options.width = width, options.height = height;
  return isSize;
}

static int refuse(const std::string& why) {
  std::fprintf(stderr, "%s. ./play --help tells what there is.\n", why.c_str());
  return 2;
}

int main(int argc, char** argv) {
  AppOptions options;
  std::optional<std::string> server;
  std::optional<uint16_t> serve;
  // Words come in pairs, a name and its value, hence the step of two. Only --help stands alone,
  // and it ends the program.
  for (int i = 1; i < argc; i += 2) {
    std::string_view word = argv[i];
    if (word == "--help") {
      std::fputs(kHelp, stdout);
      return 0;
    }
    // A missing value counts as "" at first, so that an unknown word is refused as unknown before
    // the value is asked for.
    const char* value = i + 1 < argc ? argv[i + 1] : "";
    bool isRight = true;
    // The server's address loses the slashes at its end. For "" find_last_not_of gives npos, and
    // npos + 1 is 0, so the text stays empty; but the optional is set, which differs from no
    // --server.
    if (word == "--scene")
      options.scene = std::string("Scenes/") + value;
    else if (word == "--robot")
      options.robot = value;
    else if (word == "--data")
      options.data = value;
    else if (word == "--server")
      server = std::string(value, std::string_view(value).find_last_not_of('/') + 1);
    else if (word == "--serve")
      isRight = read(value, serve.emplace());
    else if (word == "--seed")
      isRight = read(value, options.seed);
    else if (word == "--size")
      isRight = readSize(value, options);
    else
      return refuse("There is no " + std::string(word));
    // This goes before the test of isRight, as the "" that stood in for a missing number has
    // failed there too.
    if (i + 1 == argc) return refuse(std::string(word) + " needs a value");
    if (!isRight) return refuse(std::string(word) + " can't be \"" + value + "\"");
  }
  std::error_code error;
  // With an error code read_symlink doesn't throw on failure but gives an empty path.
  DayAttack::game = std::filesystem::read_symlink("/proc/self/exe", error).string();
  // The server returns from here, so neither the callback below nor runApp is reached. Without
  // --data it has a folder of its own beneath the usual one.
  if (serve) {
    files::useFolder(options.data.empty() ? files::folder() + "/server" : options.data);
    return standinDoor::serve(*serve);
  }
  options.icon = "UI/app-icon";
  options.opened = [&] {
    checkSave();
    if (server) ApiManager::serverBaseUrl = *server;
  };
  return runApp(options);
}
