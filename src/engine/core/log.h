// The log: a line each on standard error, and in memory for tests and the robot.
#pragma once
#include <string>
#include <string_view>

void logInfo(std::string_view text);
void logWarning(std::string_view text);
void logError(std::string_view text);  // something that should not happen; tests fail on one they did not expect

// Errors since the last call; a test that provokes one takes it, so that the check at its end finds none.
std::string takeErrors();
int errorCount();
