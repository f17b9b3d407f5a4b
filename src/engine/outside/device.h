// What the game asks of the machine it runs on.
#pragma once
#include <optional>
#include <string>

namespace device {
std::string id();  // a GUID, made once and kept in the data folder
std::string name();
std::string language();  // "en"
std::string country();   // "us", or nothing when the locale doesn't tell
int memoryMB();
bool networkReachable();

// Shows an http or https address in the player's browser. False when it isn't one, or the browser couldn't be started.
bool openAddress(const std::string& address);

std::string pictures();  // the folder for the player's own

struct Switches {
  std::optional<bool> network;  // as the robot says, whatever the machine has
  bool desktop = false;         // only a game in a window has one. Elsewhere an address is just logged, and pictures go to the data folder
};
extern Switches switches;
}  // namespace device
