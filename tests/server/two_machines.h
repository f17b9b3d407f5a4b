// Two copies of the game on machines of their own, and a server that both ask.
#pragma once
#include <unistd.h>

#include <cstring>
#include <filesystem>

#include "engine/outside/http.h"
#include "engine/state/files.h"
#include "server/api_manager.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

class TwoMachines : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    setenv("no_proxy", "127.0.0.1", 1);
    before = files::folder();
    auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quelmora";
    // The shell starts the server in the background, prints its process number and waits, which
    // keeps the pipe open. With exec the game takes the place of the subshell, so the number is
    // the game's own and kill() reaches it. Port 0 lets the system choose, and the server's line
    // tells the address.
    server = popen(("exec " + game.string() + " --serve 0 --data " + folders[2].path + " 2>/dev/null & echo $!; wait").c_str(), "r");
    char line[64] = "";
    std::fgets(line, sizeof line, server);
    process = std::atoi(line);
    std::fgets(line, sizeof line, server);
    address = std::string(line).substr(0, std::strcspn(line, "\n"));
  }
  void TearDown() override {
    stopHttp();
    // pclose() waits for the shell, which waits for the server, so the server has to be ended
    // first.
    kill(process, SIGTERM);
    pclose(server);
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  // From now on this is that player's machine.
  void become(int player) {
    // Both players live in this one process and take turns. The settings of one are closed before
    // the folder and the settings of the other are opened.
    settings().close();
    files::useFolder(folders[player].path);
    settings().open(folders[player].path);
    ApiManager::serverBaseUrl = address;
  }
  template <class Answer>
  std::optional<Answer> wait(const std::shared_ptr<std::optional<std::optional<Answer>>>& came) {
    // The outer optional is empty until a callback came, the inner one when the request failed.
    // The caller sees both as nullopt, after 2000 rounds of 2 ms at the latest for the first.
    for (int i = 0; i < 2000 && !*came; ++i) {
      frames(1);
      usleep(2000);
    }
    return came->value_or(std::nullopt);
  }
  template <class Api, class Answer, class... Words>
  std::optional<Answer> ask(Words... words) {
    // Shared with the callback, so an answer that comes after wait() gave up still has a place to
    // go.
    auto came = std::make_shared<std::optional<std::optional<Answer>>>();
    Api::Instance().Request(words..., [came](const std::optional<Answer>& answer) { *came = answer; });
    return wait(came);
  }

  // The first two belong to the players, the third to the server.
  TemporaryFolder folders[3];
  std::string before, address;
  FILE* server = nullptr;
  int process = 0;
};
