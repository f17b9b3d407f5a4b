// How strong the campaign's opponents are beside what their level says. Each battle there is a raid on another player, and one meets people
// of about one's own strength: whoever grows beyond his level meets stronger ones, though what he buys keeps a part of its worth, and who
// loses meets weaker ones. A battle multiplies the damage and the health of each enemy by `strength`, and `fought` moves that at its end.
#pragma once

namespace opponents {
float strength();  // 1: as their level says; always so as long as remote configuration doesn't switch this on
void fought(int level, bool isWin);

// The rules: in times of what the level says, and for the player in times of one enemy there.
double ofPlayer(int level);  // with his strongest tank and his two best drones, whichever he uses
double wanted(double player, int level);
double moved(double from, bool isWin, double wanted);
}  // namespace opponents
