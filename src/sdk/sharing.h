// Moments that the player shares. In place of a social network his own pictures keep them.
#pragma once
#include <functional>
#include <string>

// Takes a picture of the screen as this frame ends, and names its file by the caption. Later it tells where that lies, or nothing when it
// could be written nowhere.
void shareScreenShoot(const std::string& caption, std::function<void(const std::string& file)> done);
