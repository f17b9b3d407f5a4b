// Turns the fetched values into the running configuration: the ad configuration by country, and settings that outlive the launch.
// One mistake ends the parse where it stands; what was applied before stays.
#pragma once
#include <string>

#include "engine/core/type.h"

void parseRemoteConfig();

int remoteInt(const Json& value);  // a number, or a text that holds one; throws

// For parsers of further keys: copies a value into that setting when it is there.
void copyRemoteText(const std::string& remoteKey, const std::string& settingsKey);
