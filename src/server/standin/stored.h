// What the stand-in remembers of players, in a file of the data folder, which stays open. A damaged one makes room for a new one.
#pragma once
#include "engine/state/database.h"

Database& storedPlayers(const std::string& file, const std::string& schema);
