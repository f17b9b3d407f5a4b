/*
 * Turns JSON tables into typed rows and answers questions that combine those rows with the
 * player's saved progress. A table is parsed when its accessor is first called and is then kept.
 * RECORD and ENUM list the fields and values that are read, so they have to agree with the types'
 * declarations. Tables that come through rowsOf have at least one row, and the clamping and
 * wrapping lookups further down depend on that. Progress such as campaign level, stars and bought
 * tech isn't part of the rows but is asked for at each call.
 */
#include "data/records.h"

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/country_codes.h"
#include "sdk/languages.h"

RECORD(DataRankPvP, rank, min)
RECORD(DataVip, requirePoint, buffDame, bonusTurnBoss, weekX2Daily, rewardFirstUnlock)
RECORD(MilitaryRank, militaryName, militaryIcon, requireStar, buffDame, rewardDailys)
ENUM(TypeTech, Hp, Damage, BossDame, Defence)
RECORD(TechDataInfo, typeTech, level, price, tileKey, descKey)
RECORD(BossData, name, animName, bossSkeletonDir, scaleValue, scaleValueBossMode, prefabBoss)
RECORD(BossStatData, Level, damage, heath)
RECORD(DataMazeOfDeath, bossId, rewards)
ENUM(UnlockFeature, None, BossMode, Survival, Commander, MazeOfDeath, Wheel)
RECORD(UnlockObject, unlockType, unlockLevel, icon, description, tile)

// A table that must have rows: what reads it relies on a first one.
template <class Row>
static std::vector<Row> rowsOf(const char* path) {
  auto rows = readTable<std::vector<Row>>(path);
  // The default row keeps an empty table from breaking lookups that clamp to the size or divide by
  // it; the log line is the only sign of it.
  if (rows.empty()) {
    logError(std::string(path) + ".json has no rows");
    rows.emplace_back();
  }
  return rows;
}
// The local static makes the first call do the reading and later ones return the same vector, so a
// changed JSON file shows only after a restart.
#define TABLE(Row, function, path)              \
  const std::vector<Row>& function() {          \
    static const auto rows = rowsOf<Row>(path); \
    return rows;                                \
  }
TABLE(DataVip, vipLevels, "Tables/vip")
TABLE(DataRankPvP, rankBands, "Tables/rank-bands")
TABLE(MilitaryRank, MilitaryRankSO::militaryRank, "Tables/military-ranks")
TABLE(TechDataInfo, TechData::allDataInfos, "Tables/tech")
TABLE(BossData, bosses, "Tables/bosses")
const BossData* bossOf(const Object& unit) {
  // The match is by the name of the template's original, not by identity. Rows without a template
  // are passed over before original() is called.
  auto found =
      std::ranges::find_if(bosses(), [&](const BossData& boss) { return boss.prefabBoss && boss.prefabBoss.original().name == unit.name; });
  return found == bosses().end() ? nullptr : &*found;
}
// Not made with TABLE, because these rows can be replaced while the game runs.
static std::vector<BossStatData>& bossStatsInUse() {
  static auto rows = rowsOf<BossStatData>("Tables/boss-stats");
  return rows;
}
const std::vector<BossStatData>& bossStats() { return bossStatsInUse(); }
// References to the vector survive this, those to its rows don't, so hold no BossStatData across
// the call. Empty input is ignored, which keeps the rule that there is a first row.
void useBossStats(std::vector<BossStatData> rows) {
  if (!rows.empty()) bossStatsInUse() = std::move(rows);
}
TABLE(DataMazeOfDeath, mazeStages, "Tables/maze")
TABLE(Picture, AvatarData::avatars, "Tables/avatars")
TABLE(Picture, AvatarData::frames, "Tables/avatar-frames")
TABLE(UnlockObject, unlockObjects, "Tables/unlocks")
TABLE(std::string, Name::namesUser, "Tables/user-names")

int unlockLevel(UnlockFeature feature) {
  // If a feature is listed twice, its first row counts. One without a row opens at level 1.
  for (const UnlockObject& unlock : unlockObjects())
    if (unlock.unlockType == feature) return unlock.unlockLevel;
  return 1;
}
static bool hasPlayed(UnlockFeature feature) {
  using enum UnlockFeature;
  // A mode counts as played once its own level has passed 1. Commander and Wheel aren't paired
  // with one, so for them the campaign level alone decides.
  for (auto [mode, runs] :
       {std::pair{BossMode, Level_type::BossFight}, {Survival, Level_type::Survival}, {MazeOfDeath, Level_type::BossMoD}})
    if (mode == feature) return GameRes::GetLevel(runs) > 1;
  return false;
}
bool UnlockObject::hasNotice() const { return !tile.empty() && !hasPlayed(unlockType); }
bool hasOpened(UnlockFeature feature) { return GameRes::GetLevel(Level_type::Normal) >= unlockLevel(feature) || hasPlayed(feature); }

// Those whose flag can be shown, or most players would seem to come from one country.
const std::vector<std::string>& Name::countries() {
  static const auto shown = [] {
    auto all = rowsOf<std::string>("Tables/countries");
    std::erase_if(all, [](const std::string& code) { return !FlagManager::Instance().hasFlag(code); });
    return all;
  }();
  return shown;
}

// In the player's language, where that has its own: chapter-names-vi.
const std::vector<std::string>& Name::namesChapter() {
  static std::map<std::string, std::vector<std::string>> lists;
  const std::string& language = MutilLanguage::Instance().languageCode4mutil;
  // Only a language seen for the first time gets a new entry, so each is read once. Map entries
  // don't move: a reference to one language's list survives a switch to another.
  auto [list, isNew] = lists.try_emplace(language);
  if (std::string own = "Tables/chapter-names-" + language; isNew)
    list->second = rowsOf<std::string>(assetFile(own, {".json"}).empty() ? "Tables/chapter-names" : own.c_str());
  return list->second;
}

// --- ranks -------------------------------------------------------------------------------------------------------------------------------
std::string MilitaryRank::getMilitaryName() const {
  return MutilLanguage::getStringWithKey(militaryName, StateCapText::None, FormatText::None, {}, militaryName);
}
int MilitaryRankSO::CurrentMilitaryRankLevel() {
  int stars = starTotal ? starTotal() : 0;
  // Goes down from the highest rank, so the rows must be sorted by requireStar. Rank 0 isn't
  // tested; it is what remains when no other fits.
  for (int i = int(militaryRank().size()) - 1; i > 0; --i)
    if (militaryRank()[i].requireStar < stars) return i;
  return 0;
}

// --- tech --------------------------------------------------------------------------------------------------------------------------------
static const SavedEach<bool> bought{"tech*_*_active", false, travels};
// The flag belongs to the pair of type and level, not to a position, so nodes can be moved in the
// table without losing a purchase.
Saved<bool> TechDataInfo::isActive() const { return bought(nameOf(typeTech), level); }
float TechDataInfo::value() const {
  // At level 4, BossDame gives 1 + 0.5 * 4 = 3, Defence 2.5, Hp and Damage 4.5.
  auto grows = [this](float base, float each) { return base + each * float(level); };
  switch (typeTech) {
    case TypeTech::BossDame:
      return grows(1, 0.5f);
    case TypeTech::Defence:
      return grows(0.5f, 0.5f);
    default:
      return grows(2.5f, 0.5f);
  }
}
std::string TechDataInfo::bonus() const {
  char text[16];
  // %g drops trailing zeros: Hp reads +3% at level 1 and +3.5% at level 2, Defence reads -1% at
  // level 1.
  std::snprintf(text, sizeof text, "%c%g%%", typeTech == TypeTech::Defence ? '-' : '+', double(value()));
  return text;
}
Picture TechDataInfo::icon() const {
  // Indexed by TypeTech, so the order must follow the enum and a new type needs its icon here.
  static constexpr const char* kIcons[] = {"Icons/heart", "Icons/attack", "Icons/boss-hunt", "Icons/plating"};
  return Picture::named(kIcons[int(typeTech)]);
}
void TechData::SetTechIndex() {
  auto& nodes = allDataInfos();
  // For bought, bought, open, bought this saves 1. With none bought it saves -1, with all bought
  // the last index.
  auto open = std::find_if(nodes.begin(), nodes.end(), [](const TechDataInfo& node) { return !node.isActive(); });
  lastActiveTechIndex = int(open - nodes.begin()) - 1;
}
int TechData::count() {
  return int(std::ranges::count_if(allDataInfos(), [](const TechDataInfo& node) { return bool(node.isActive()); }));
}
float TechData::share(TypeTech type) {
  float total = 0;
  // The tried node counts as if bought, and one that is bought already isn't added twice. Hp nodes
  // of levels 1 and 2 give 3 + 3.5 per cent, so 0.065.
  for (const TechDataInfo& node : allDataInfos())
    if (node.typeTech == type && (node.isActive() || &node == tried)) total += node.value();
  return total / 100;
}
float TechData::with(const TechDataInfo& node, float (*value)(TypeTech)) {
  // Works only for a value function that gets its result through share, which looks at this
  // pointer. It has to be cleared afterwards, or the node would go on counting as bought.
  tried = &node;
  float changed = value(node.typeTech);
  tried = nullptr;
  return changed;
}

// --- pictures and chapters ---------------------------------------------------------------------------------------------------------------
static Picture nearest(const std::vector<Picture>& list, int id) { return list[std::clamp(id, 0, int(list.size()) - 1)]; }
// Clamping needs a list with at least one entry, which rowsOf ensures.
Picture AvatarData::GetAvata(int id) { return nearest(avatars(), id); }
Picture AvatarData::GetFrame(int id) { return nearest(frames(), id); }

std::string Chapter::GetNameChapter(int id) {
  static constexpr const char* kNumbers[] = {" ", " I", " II", " III"};
  auto& names = Name::namesChapter();
  // Four chapters in a row share a name: id 6 gets the second name with II. After the last name
  // the list starts again. The id must not be negative, since its remainder indexes kNumbers.
  return names[size_t(id / 4) % names.size()] + kNumbers[id % 4];
}
Picture Chapter::picture(int id) {
  static const auto pictures = rowsOf<Picture>("Tables/chapter-pictures");
  return pictures[size_t(id) % pictures.size()];
}
