// The smaller records of the game's data, read from assets/Tables/: VIP levels, military ranks, tech, bosses, chapters, avatars.
#pragma once
#include "base/saved.h"
#include "data/data_manager.h"
#include "engine/core/template.h"

// --- VIP and ratings
struct DataVip {  // entry n - 1 is level n
  int requirePoint = 0;
  float buffDame = 0;
  int bonusTurnBoss = 0, weekX2Daily = 0;
  Gifts rewardFirstUnlock;
};
const std::vector<DataVip>& vipLevels();
const std::vector<DataRankPvP>& rankBands();

// --- military ranks, by campaign stars
struct MilitaryRank {
  std::string militaryName;  // a text's key
  Picture militaryIcon;
  int requireStar = 0, buffDame = 0;
  GivenGifts rewardDailys;

  std::string getMilitaryName() const;
};
class MilitaryRankSO {
 public:
  static const std::vector<MilitaryRank>& militaryRank();
  static int CurrentMilitaryRankLevel();
  static const MilitaryRank& CurrentMilitaryRank() { return militaryRank().at(CurrentMilitaryRankLevel()); }
  inline static std::function<int()> starTotal;  // set by the levels' difficulty tables
};

// --- the tech tree: nodes are bought in order
enum class TypeTech { Hp, Damage, BossDame, Defence };
struct TechDataInfo {
  TypeTech typeTech{};
  int level = 0;  // of the tech, and of the military rank that it needs
  int price = 0;
  std::string tileKey, descKey;

  Saved<bool> isActive() const;
  bool isUnlock() const { return MilitaryRankSO::CurrentMilitaryRankLevel() >= level; }
  float value() const;        // in per cent
  std::string bonus() const;  // for the player: "+3 %"
  Picture icon() const;
};
class TechData {
 public:
  static const std::vector<TechDataInfo>& allDataInfos();
  // The last node before the first that wasn't bought. An update may put new ones between those that were: ask each whether it is active.
  inline static const Saved<int> lastActiveTechIndex{"lastActiveTechIndex", -1};
  static void SetTechIndex();
  static int count();                                                     // of those that were bought
  static float share(TypeTech type);                                      // what they add together: 0.03 is three per cent
  static float with(const TechDataInfo& node, float (*value)(TypeTech));  // what it would be if this one were bought, too

 private:
  inline static const TechDataInfo* tried = nullptr;
};

// --- bosses and the maze
struct BossData {
  std::string name, animName = "Idle2", bossSkeletonDir;
  float scaleValue = 0.16f, scaleValueBossMode = 0.37f;
  Template prefabBoss;  // what one fights
};
const std::vector<BossData>& bosses();       // boss number 1 is the first
const BossData* bossOf(const Object& unit);  // none for who is no boss
struct BossStatData {
  std::string Level;  // "Level 4 Boss 1"
  int damage = 0, heath = 0;
};
const std::vector<BossStatData>& bossStats();       // in the campaign
void useBossStats(std::vector<BossStatData> rows);  // until the game is closed; none change nothing
struct DataMazeOfDeath {
  int bossId = 0;  // a position in bosses()
  GivenGifts rewards;
};
const std::vector<DataMazeOfDeath>& mazeStages();

// --- pictures and chapters
class AvatarData {
 public:
  static const std::vector<Picture>& avatars();
  static const std::vector<Picture>& frames();
  static Picture GetAvata(int id);  // the nearest one when the id is beyond the list
  static Picture GetFrame(int id);
};
struct Chapter {
  static constexpr int kLevels = 8;  // each spans so many
  static int count(int maxLevel) { return (maxLevel + kLevels - 1) / kLevels; }
  static std::string GetNameChapter(int id);
  static Picture picture(int id);
};

// Names for chapters, and for opponents that the game makes up.
struct Name {
  static const std::vector<std::string>& namesChapter();
  static const std::vector<std::string>& namesUser();
  static const std::vector<std::string>& countries();
};

// --- features that open at a campaign level
enum class UnlockFeature { None = -1, BossMode, Survival, Commander, MazeOfDeath, Wheel };
struct UnlockObject {
  UnlockFeature unlockType{};
  int unlockLevel = 1;
  Picture icon;
  std::string description, tile;  // of the notice

  bool hasNotice() const;  // to whoever hasn't played it yet
};
const std::vector<UnlockObject>& unlockObjects();
int unlockLevel(UnlockFeature feature);
bool hasOpened(UnlockFeature feature);  // whoever has played one keeps it, if an update opens it later
