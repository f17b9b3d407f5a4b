// Keys of settings, events and texts are built in lower case: A to Z only, whatever language the player reads.
#pragma once
#include <string>

std::string lowerCase(std::string text);
