/*
 * Prints messages and keeps the text of errors in one string, which a mutex guards together with
 * their count.
 */
#include "engine/core/log.h"

#include <cstdio>
#include <mutex>

namespace {
std::mutex guard;
std::string errors;
int count = 0;

void write(const char* kind, std::string_view text) { std::fprintf(stderr, "%s%.*s\n", kind, int(text.size()), text.data()); }
}  // namespace

void logInfo(std::string_view text) { write("", text); }
void logWarning(std::string_view text) { write("warning: ", text); }
// A mistake that shows in every frame is one line.
void logError(std::string_view text) {
  std::string line = std::string(text) + "\n";
  std::lock_guard lock(guard);
  ++count;
  // Compares whole lines, so "b" is not mistaken for the end of "a b". A repeat has been counted
  // by now, but is neither printed nor kept.
  if (errors.starts_with(line) || errors.find("\n" + line) != errors.npos) return;
  write("error: ", text);
  if (errors.size() < 100'000) errors += line;
}

std::string takeErrors() {
  std::lock_guard lock(guard);
  count = 0;
  return std::exchange(errors, {});
}
int errorCount() {
  std::lock_guard lock(guard);
  return count;
}
