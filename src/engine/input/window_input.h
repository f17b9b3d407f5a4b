// Takes what the player does in the window: keyboard, mouse and touch.
#pragma once

void followWindow();
