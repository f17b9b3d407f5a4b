/*
 * Starts one child program, watches it and kills it when its time is up. The id is nonzero only
 * while a child is still to be waited for; running() clears it once the child has ended, so the
 * other methods ask there first.
 */
#include "engine/outside/process.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstring>
#include <thread>

#include "engine/core/log.h"

bool Process::start(const std::string& program, const std::vector<std::string>& arguments) {
  end();
  // The list needs the program as its first word and a null at its end. The pointers borrow the
  // strings.
  std::vector<char*> words{const_cast<char*>(program.c_str())};
  for (const std::string& word : arguments) words.push_back(const_cast<char*>(word.c_str()));
  words.push_back(nullptr);
  posix_spawn_file_actions_t quiet;
  posix_spawn_file_actions_init(&quiet);
  for (int stream : {STDOUT_FILENO, STDERR_FILENO}) posix_spawn_file_actions_addopen(&quiet, stream, "/dev/null", O_WRONLY, 0);
  int error = posix_spawn(&id, program.c_str(), &quiet, nullptr, words.data(), environ);
  posix_spawn_file_actions_destroy(&quiet);
  if (error == 0) return true;
  id = 0;
  logError(program + " can't be started: " + std::strerror(error));
  return false;
}
bool Process::running() {
  // WNOHANG gives 0 while the child runs. Its id or an error both mean that it is gone.
  if (id && waitpid(id, nullptr, WNOHANG) != 0) id = 0;
  return id != 0;
}
void Process::wait(double longest) {
  using namespace std::chrono;
  auto until = steady_clock::now() + duration<double>(longest);
  while (running() && steady_clock::now() < until) std::this_thread::sleep_for(5ms);
  end();
}
void Process::end() {
  // An id that was already waited for may belong to another process, so it must not be killed.
  if (!running()) return;
  kill(id, SIGKILL);
  waitpid(id, nullptr, 0);
  id = 0;
}
