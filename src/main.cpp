// quelmora [--scene NAME] [--robot FILE] [--data DIR] [--seed N] [--size 1440x1080] [--server http://ADDRESS]
// quelmora --serve PORT [--data DIR]
#include <cstdio>
#include <cstring>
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

int main(int argc, char** argv) {
  AppOptions options;
  std::optional<std::string> server;
  int serve = -1;
  for (int i = 1; i < argc; ++i) {
    std::string_view word = argv[i];
    const char* value = i + 1 < argc ? argv[i + 1] : nullptr;
    bool known = true;
    if (word == "--scene" && value)
      options.scene = std::string("Scenes/") + value;
    else if (word == "--robot" && value)
      options.robot = value;
    else if (word == "--data" && value)
      options.data = value;
    else if (word == "--server" && value)
      server = std::string(value, std::string_view(value).find_last_not_of('/') + 1);
    else if (word == "--serve" && value)
      serve = std::atoi(value);
    else if (word == "--seed" && value)
      options.seed = std::strtoull(value, nullptr, 10);
    else if (word == "--size" && value)
      known = std::sscanf(value, "%dx%d", &options.width, &options.height) == 2;
    else
      known = false;
    if (!known) {
      std::fprintf(stderr,
                   "usage: play [--scene NAME] [--robot FILE] [--data DIR] [--seed N] [--size 1440x1080] [--server http://ADDRESS]\n"
                   "       play --serve PORT [--data DIR]\n");
      return 2;
    }
    ++i;
  }
  std::error_code error;
  DayAttack::game = std::filesystem::read_symlink("/proc/self/exe", error).string();
  if (serve >= 0) {
    files::useFolder(options.data.empty() ? files::folder() + "/server" : options.data);
    return standinDoor::serve(serve);
  }
  options.icon = "UI/app-icon";
  options.opened = [&] {
    checkSave();
    if (server) ApiManager::serverBaseUrl = *server;
  };
  return runApp(options);
}
