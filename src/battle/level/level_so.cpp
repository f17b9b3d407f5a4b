/*
 * Turns the wave tables into waves to be fought. GetDataThemeLevel finds the theme of a level;
 * GenDataWave takes a set through chooseSet and has draw fill the main and side groups with
 * enemies and their stats. SendSurvivors works on waves that already exist: it swaps their enemies
 * for those of the survival sets, but derives the strength from the stats it finds there.
 */
#include "battle/level/level_so.h"

#include "engine/core/random.h"

RECORD(DataOneWave, numOfEnemy, delayStart, timeSpawn, enemies)
RECORD(DataObsWave, obstacle, offset)
RECORD(DataWave, mainWave, subWave, obs)
RECORD(DataWaveLevel, fromLevel, waves)
RECORD(DataThemeLevel, name, landscape, strength, pathLoadModule, dataWaveLevel)
RECORD(LevelSO, levelPerTheme, dataThemeLevel, dataWaveLevel1_2, survival)

// The first levels go through the themes in turn; most belong to the last one.
const DataThemeLevel* LevelSO::GetDataThemeLevel(int level) const {
  int count = int(dataThemeLevel.size());
  if (count == 0) return nullptr;
  // With 4 themes and levelPerTheme 3 the round is 12 levels long: level 14 gives 2, while level 7
  // is cut to 3, the last theme. The pointer leads into the table itself, so the table must stay
  // unchanged while it is in use.
  return &dataThemeLevel[std::clamp(level % std::max(1, levelPerTheme * count), 0, count - 1)];
}

constexpr int kFirstLevels = 5;  // below it each has a set of its own

// By chance, but none that came in the last battles with such waves: an evening has four.
static const DataWaveLevel* chooseSet(int level, const std::vector<DataWaveLevel>& first, const std::vector<DataWaveLevel>& ofTheme) {
  if (level < kFirstLevels && !first.empty()) return &first[size_t(std::max(0, level)) % first.size()];
  constexpr size_t kRest = 3;
  // Kept between calls, so it reaches across battles; one list serves all themes.
  static std::vector<size_t> last;  // their places in the theme
  std::vector<size_t> open;
  for (size_t i = 0; i < ofTheme.size(); ++i)
    if (ofTheme[i].fromLevel <= level) open.push_back(i);
  if (open.empty()) return nullptr;
  // At most three places are remembered, so with four or more open at least one is left to pick.
  if (open.size() > kRest) std::erase_if(open, [](size_t each) { return std::ranges::count(last, each) > 0; });
  last.push_back(playRandom().pick(open));
  if (last.size() > kRest) last.erase(last.begin());
  return &ofTheme[last.back()];
}
static EnemyGroup draw(const DataOneWave& from, int more, int wave, int level, float strength, const std::vector<Template>& notYet) {
  EnemyGroup group{{}, {}, from.delayStart, from.timeSpawn};
  // Comes before more is added: a side group that the table leaves empty stays empty on higher
  // difficulties, too.
  if (from.enemies.empty() || from.numOfEnemy <= 0) return group;
  std::vector<Template> known = from.enemies;
  if (level >= kFirstLevels) std::erase_if(known, [&](const Template& each) { return std::ranges::count(notYet, each); });
  // If nobody in the record has come yet, the places are filled with empty templates, so the size
  // of the wave and its stats still hold.
  for (int i = 0; i < from.numOfEnemy + more; ++i) group.enemy.push_back(known.empty() ? Template() : playRandom().pick(known));
  group.listTank = formulas::NewStatsInWave(wave, level, int(group.enemy.size()), strength);
  return group;
}

std::vector<EnemyWave> LevelSO::GenDataWave(int level, ELevelDiff difficulty, const DataThemeLevel& theme,
                                            const std::vector<Template>& notYet) const {
  constexpr int kHarderWaves = 3, kStrongerFrom = 30;
  constexpr float kObstacles = 0.3f, kMore = 0.75f;  // the second: of their strength, when there are more of them
  const DataWaveLevel* set = chooseSet(level, dataWaveLevel1_2, theme.dataWaveLevel);
  std::vector<EnemyWave> waves;
  if (!set) return waves;
  float all = theme.strength * (difficulty > ELevelDiff::EASY ? kMore : 1);
  // For a theme of strength 1 on HARD at level 30, all is 0.75, the main group gets 0.9375 and the
  // side group 0.5625.
  float strength = all * (level < kStrongerFrom ? 1 : 1.25f), ofSide = all * (level < kStrongerFrom ? 0.5f : 0.75f);
  for (int w = 0; w < int(set->waves.size()); ++w) {
    const DataWave& from = set->waves[w];
    // Only the first three waves grow: the main group by 3 on NORMAL and 5 on HARD, the side group
    // by 1 and 2.
    int step = w >= kHarderWaves ? 0 : difficulty == ELevelDiff::NORMAL ? 1 : difficulty == ELevelDiff::HARD ? 2 : 0;
    EnemyWave wave{draw(from.mainWave, step ? 2 * step + 1 : 0, w, level, strength, notYet), {}, {}, {}};
    if (wave.enemy.empty()) continue;  // nobody to beat: it would never end
    wave.side = draw(from.subWave, step, w, level, ofSide, notYet);
    // The side group waits one interval of its own before it begins; the delayStart of its record
    // isn't used.
    wave.side.delay = wave.side.rate;
    auto stats = formulas::NewStatsInWave(w, level, int(from.obs.size()), kObstacles);
    for (size_t i = 0; i < from.obs.size(); ++i) wave.obstacles.push_back({from.obs[i].obstacle, stats[i], from.obs[i].offset});
    waves.push_back(std::move(wave));
  }
  return waves;
}

static TankStats weaker(TankStats stats, float rate) {
  // Rounding down could leave nothing: a damage of 3 at rate 0.3 becomes 0 and is raised to 1.
  return {std::max(1, int(float(stats.tankDmg) * rate)), std::max(1, int(float(stats.tankHp) * rate)), 1};
}
void LevelSO::SendSurvivors(std::vector<EnemyWave>& waves) const {
  constexpr float kOfSide = 0.5f, kObstacles = 0.3f;
  const DataWaveLevel* last = nullptr;
  for (size_t w = 0; w < waves.size();) {
    std::vector<const DataWaveLevel*> open;
    // fromLevel counts waves here, from 1. Sets without waves must stay out, since w moves on only
    // in the inner loop and the outer one would never end. If just the last set is open, the
    // remaining waves stay as they were.
    for (const DataWaveLevel& set : survival)
      if (set.fromLevel <= int(w) + 1 && !set.waves.empty() && &set != last) open.push_back(&set);
    if (open.empty()) return;
    last = playRandom().pick(open);
    for (size_t i = 0; i < last->waves.size() && w < waves.size(); ++i, ++w) {
      const DataWave& from = last->waves[i];
      EnemyWave& wave = waves[w];
      // Copied before the groups change, as the side group and the obstacles are measured by it.
      // The wave must have at least one entry here.
      TankStats strength = wave.listTank.at(0);
      auto draw = [](EnemyGroup& group, const DataOneWave& by) {
        group.enemy.clear();
        for (int n = 0; n < by.numOfEnemy && !by.enemies.empty(); ++n) group.enemy.push_back(playRandom().pick(by.enemies));
        group.delay = by.delayStart;
        group.rate = by.timeSpawn;
      };
      draw(wave, from.mainWave);
      // With 3 stats and 5 enemies, the last two get a copy of the third; with fewer enemies the
      // surplus is cut off.
      wave.listTank.resize(wave.enemy.size(), wave.listTank.back());
      draw(wave.side, from.subWave);
      wave.side.delay = wave.side.rate;
      wave.side.listTank.assign(wave.side.enemy.size(), weaker(strength, kOfSide));
      // Obstacles are added to those the wave already has, while its enemies were replaced.
      for (const DataObsWave& each : from.obs) wave.obstacles.push_back({each.obstacle, weaker(strength, kObstacles), each.offset});
    }
  }
}
