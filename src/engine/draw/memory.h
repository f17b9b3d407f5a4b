// Without a graphics card pictures lie in the game's own memory, and to use memory for the first time takes longer than to fill it. Other
// threads do that while the game starts; what was used once stays with the game.
#pragma once

void prepareMemory();  // does nothing where there is a graphics card
