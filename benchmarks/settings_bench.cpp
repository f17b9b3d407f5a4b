/*
 * Times a store of 2000 keys in a temporary folder of its own: single reads, and flushes after 1,
 * 10 or 300 keys have been set.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/state/settings.h"

namespace {
// As many keys as a long-played game has.
struct Filled {
  Filled() {
    folder = (std::filesystem::temp_directory_path() / "quelmora-bench-XXXXXX").string();
    // mkdtemp writes the real name over the X's, so folder is right for open and remove_all.
    if (!mkdtemp(folder.data())) std::abort();
    settings.open(folder);
    for (int i = 0; i < 2000; ++i) settings.set("level_diff_pass_" + std::to_string(i), i);
    settings.flush();
  }
  ~Filled() {
    settings.close();
    std::filesystem::remove_all(folder);
  }
  std::string folder;
  Settings settings;
};
}  // namespace

static void SettingsRead(benchmark::State& state) {
  Filled filled;
  // Two keys that exist and one that doesn't, so misses are timed too.
  std::string keys[] = {"level_diff_pass_3", "level_diff_pass_1777", "absent_from_the_store"};
  size_t i = 0;
  for (auto _ : state) benchmark::DoNotOptimize(filled.settings.get(keys[i++ % 3], 0));
}
BENCHMARK(SettingsRead);

static void SettingsFlush(benchmark::State& state) {
  Filled filled;
  int frame = 0;
  for (auto _ : state) {
    // A new value each round, so each set is a change.
    ++frame;
    for (int i = 0; i < state.range(0); ++i) filled.settings.set("level_diff_pass_" + std::to_string(i * 7), frame);
    filled.settings.flush();
  }
}
BENCHMARK(SettingsFlush)->ArgName("keys")->Arg(1)->Arg(10)->Arg(300);
