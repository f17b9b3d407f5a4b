// Other strengths for the campaign's bosses, from two text files. The lasting ones stand in assets/Tables/boss-stats.json.
#pragma once
#include "data/records.h"
#include "prototypes/workshop/workshop.h"

class Test_Read_WriteTxt : public Component, public Exhibit {
 public:
  std::vector<BossStatData> bossStatsDatas;

  // DataBossDamage.txt and DataBossHealth.txt of the working folder: a number a line, for one boss after another. Changes nothing unless
  // both make sense.
  bool ReadFromTheFile();
  std::vector<Deed> deeds() override;
};
