// Boss strengths from two text files, for comparing them with those of the game (docs/balance.md), which follow from formulas.
#pragma once
#include "prototypes/workshop/workshop.h"

struct BossStatData {
  std::string Level;  // "Level 4 Boss 1"
  int damage = 0, heath = 0;
};
struct BossStats {
  std::vector<BossStatData> bossStatsDatas;
};

class Test_Read_WriteTxt : public Component, public Exhibit {
 public:
  BossStats bossStats;

  // DataBossDamage.txt and DataBossHealth.txt of the working folder: a number a line, for one boss after another. Changes nothing unless
  // both make sense.
  bool ReadFromTheFile();
  std::vector<Deed> deeds() override;
};
