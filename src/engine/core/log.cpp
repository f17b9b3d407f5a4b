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
void logError(std::string_view text) {
  write("error: ", text);
  std::lock_guard lock(guard);
  if (errors.size() < 100'000) errors.append(text).append("\n");
  ++count;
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
