// How strong the players and guilds are that the server makes up, in everything that is ranked. They stand on a ladder from a beginner to
// the best, whose talent is 1, and all climb a little each day. When a real player comes near the top, the best of them play more and
// keep just ahead of him, while beginners hardly notice: so everybody has somebody to overtake, and nobody shrinks or changes his place.
#pragma once
#include <vector>

enum class Ranked { level, power, survival, bosses, island, guildBosses };  // island: build points; guildBosses: a guild's damage in a day

struct Rivals {
  Ranked by{};
  int days = 0;     // that they have climbed
  int zeal = 1000;  // per mille: how far the best are, measured by where these days alone would have brought them

  int score(double talent) const;                   // of somebody whose talent is above 0, and 1 at most
  Rivals tomorrow(int bestPlayer, int gain) const;  // the highest score of a real player, and how much of it he won in a day

  static Rivals today(Ranked by);          // on the server: the same the whole day
  static void meet(Ranked by, int score);  // of a real player; they answer it from tomorrow on
};

// Of so many players, from the least to the most gifted: each is better at one thing than at another.
std::vector<double> talentsFor(Ranked by, int players);
