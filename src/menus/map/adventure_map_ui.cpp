/*
 * Draws the campaign one chapter at a time, opens the panel that starts a level, and hands out the
 * star chests. Nearly everything leads to SetChapter: opening, refreshing, the arrows, the chapter
 * list and a taken chest all call it, and it redraws the whole map for currentChapter. What is
 * open follows from campaignLevel(), stars come from the level records, and the number of chests
 * taken is saved for each chapter and also goes into the cloud save. The same chestWaits test
 * drives the glow, the badges on the map and the one at its entrance.
 */
#include "menus/map/adventure_map_ui.h"

#include "base/cloud_save.h"
#include "base/numbers.h"
#include "battle/level/level_manager.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/records.h"
#include "data/tanks.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "menus/map/level_slt_popup.h"
#include "sdk/game_res.h"
#include "ui/badges.h"
#include "ui/boosters.h"
#include "ui/chest_open_ui.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

class MapLevel : public Component {
 public:
  Part<Object> mist, lock, stars;
  Part<Image> plate;
  Part<Label> number;
  Part<SkeletonView> boss, tank;
};
COMPONENT(MapLevel, Component, mist, lock, stars, plate, number, boss, tank)

class MapChapter : public Component {  // in the list of all
 public:
  Part<Image> picture;
  Part<Label> name, number, stars;
  Part<Object> done, lock, badge;
};
COMPONENT(MapChapter, Component, picture, name, number, stars, done, lock, badge)

COMPONENT(AdventureMapUI, UIBase, map, chapterName, position, chestText, levelStlBtns, btnLeft, btnRight, btnList, btnChest, btnPlay,
          chestGlow, chapterList, chapters, popup)

static constexpr int StarRequireChest = 8, MaxClaimChest = 3, kStars = 3;

namespace {
struct MapLayout {
  Picture picture;
  std::vector<std::string> lands;  // that it shows, from left to right
  // Where the level buttons stand, by their order in the chapter. There must be at least as many
  // as there are buttons, since SetChapter reads them with at().
  std::vector<vec2> levels;
};
}  // namespace
RECORD(MapLayout, picture, lands, levels)
static const MapLayout& layoutOf(int chapter) {
  static const std::string file = "Tables/map-layouts";
  static const auto all = readTable<std::vector<MapLayout>>(file);
  // Chapters beyond the table start it over: with 4 layouts, chapter index 5 gets layout 1. The
  // table is read once, on the first call, and the reference stays good because it is static.
  return all.at(size_t(chapter) % all.size());
}

static const CloudValue chests{"chapterClaimd", 5,
                               [] {
                                 std::vector<int> claimed;
                                 for (int chapter = 0; chapter < Chapter::count(ConfigStats::MaxLevel); ++chapter)
                                   claimed.push_back(AdventureMapUI::ChapterChestClaim(chapter));
                                 // One number for each chapter, in order, joined by commas:
                                 // "3,1,0" means three chests taken in the first chapter, one in
                                 // the second and none in the third.
                                 return Json(cloudSave::commaText(claimed));
                               },
                               [](const Json& record) {
                                 auto text = record.find("chapterClaimd");
                                 // A record without this text leaves the counts on the device as
                                 // they are.
                                 if (text == record.end() || !text->is_string()) return;
                                 std::vector<int> claimed = S_ParseString::ParseStringToInt(text->get<std::string>(), ',');
                                 for (int chapter = 0; chapter < Chapter::count(ConfigStats::MaxLevel); ++chapter)
                                   AdventureMapUI::ChapterChestClaim(chapter) = cloudSave::at(claimed, size_t(chapter));
                               }};
static int chapterCount() { return Chapter::count(ConfigStats::MaxLevel); }
// Chapters count from 0 but levels from 1: with eight levels to a chapter, chapter 2 begins at
// level 17.
static int firstLevel(int chapter) { return chapter * Chapter::kLevels + 1; }
static int starsOf(int level) {
  // Levels beyond the campaign's progress count as no stars without a look at their records.
  return level > campaignLevel() ? 0 : LevelManager::Instance()->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE).DiffPassedLevel(level);
}
static std::string ofAll(int part, int all) {
  std::string text = std::to_string(part);
  text += '/';
  return text += std::to_string(all);
}
static int starsIn(int chapter) {
  int sum = 0;
  for (int i = 0; i < Chapter::kLevels; ++i) sum += starsOf(firstLevel(chapter) + i);
  return sum;
}

void AdventureMapUI::SetUp() {
  UIBase::SetUp();
  btnLeft->click.listen(*this, [this] { SetChapter(currentChapter - 1); });
  btnRight->click.listen(*this, [this] { SetChapter(currentChapter + 1); });
  btnList->click.listen(*this, [this] { OnClickListChapter(); });
  chapterList->child("Frame/Close")->get<Button>()->click.listen(*this, [this] { chapterList->setActive(false); });
  btnChest->click.listen(*this, [this] { OnClickChest(); });
  // The clamp keeps to a level that exists, should campaignLevel() lie past the last one.
  btnPlay->click.listen(*this, [this] { ShowPopup(std::clamp(campaignLevel(), 1, int(ConfigStats::MaxLevel))); });
}
void AdventureMapUI::Show() {
  UIBase::Show();
  chapterList->setActive(false);
  popup->object->setActive(false);
  // The 1 is taken off because levels count from 1: level 8 still belongs to chapter 0, level 9 to
  // chapter 1.
  SetChapter((campaignLevel() - 1) / Chapter::kLevels);
}
void AdventureMapUI::RefreshUI() {
  SetChapter(currentChapter);
  popup->boosterCtrl->SetUpBooster();
}
void AdventureMapUI::Back() {
  // Closes one layer at a time, the popup before the chapter list; only when neither is open does
  // the screen itself go back.
  for (Object* above : {popup->object, chapterList.get()})
    if (above->active()) return above->setActive(false);
  UIBase::Back();
}

// --- a chapter ---------------------------------------------------------------------------------------------------------------------------
static int chestsTaken(int chapter) { return std::clamp<int>(AdventureMapUI::ChapterChestClaim(chapter), 0, MaxClaimChest); }
static bool chestWaits(int chapter) {
  int taken = chestsTaken(chapter);
  // Each chest asks for eight stars more than the one before. With 1 taken the goal is 16, so 17
  // stars leave a chest waiting and 15 don't. The third needs 24, which is every star of eight
  // levels.
  return taken < MaxClaimChest && starsIn(chapter) >= StarRequireChest * (taken + 1);
}
// Looks from `first` up to but not including `end`; an empty range has no chest waiting.
static bool chestWaits(int first, int end) {
  for (int chapter = first; chapter < end; ++chapter)
    if (chestWaits(chapter)) return true;
  return false;
}
// A number of chapters, not an index, so that it can serve as the end of a range: level 9 gives 2.
static int reached() { return std::clamp((campaignLevel() - 1) / Chapter::kLevels + 1, 1, chapterCount()); }  // chapters
static const EnterBadge mapBadge(UIName::ADVENTURE_MAP_UI, [] { return chestWaits(0, reached()); });

void AdventureMapUI::SetChapter(int chapter) {
  // Callers may ask for a chapter beyond either end, as after the last level is won; the nearest
  // one is shown.
  currentChapter = std::clamp(chapter, 0, chapterCount() - 1);
  const MapLayout& layout = layoutOf(currentChapter);
  map->picture = layout.picture;
  chapterName->text = Chapter::GetNameChapter(currentChapter);
  position->text = ofAll(currentChapter + 1, chapterCount());
  int stars = starsIn(currentChapter);  // first: it fills in levels that were passed before stars were counted
  for (size_t i = 0; i < levelStlBtns.size(); ++i) {
    levelStlBtns[i]->get<Rect>()->at = layout.levels.at(i);
    SetUpBtn(*levelStlBtns[i], firstLevel(currentChapter) + int(i));
  }
  int claimed = chestsTaken(currentChapter);
  btnChest->object->setActive(claimed < MaxClaimChest);
  // The goal is that of the next chest: with 8 stars and one chest taken it reads "8/16". After
  // the third it would be out of 32, but by then the button is hidden.
  chestText->text = ofAll(stars, StarRequireChest * (claimed + 1));
  bool waits = chestWaits(currentChapter);
  chestGlow->setActive(waits);
  btnChest->object->child("Badge")->setActive(waits);
  btnLeft->object->child("Badge")->setActive(chestWaits(0, currentChapter));
  // Chapters not yet reached are left out. In the last reached one the range is empty, and the
  // badge stays off.
  btnRight->object->child("Badge")->setActive(chestWaits(currentChapter + 1, reached()));
  btnLeft->object->setActive(currentChapter > 0);
  btnRight->object->setActive(currentChapter + 1 < chapterCount());
}
void AdventureMapUI::SetUpBtn(MapLevel& button, int level) {
  // Every fourth level has a boss, so levels 4 and 8 are the ones in the first chapter.
  bool passed = level < campaignLevel(), current = level == campaignLevel(), boss = level % 4 == 0;
  // The last chapter may have fewer levels than there are buttons; those left over are hidden.
  button.object->setActive(level <= ConfigStats::MaxLevel);
  button.mist->setActive(!passed && !current);
  button.plate->picture = Picture::named(passed ? "UI/round-green" : current ? "UI/round-orange" : "UI/round-grey");
  button.number->text = std::to_string(level);
  button.lock->setActive(!passed && !current);
  button.number->object->setActive(passed || current);
  button.stars->setActive(passed || current);
  for (int i = 0; i < kStars; ++i)
    button.stars->children().at(i)->get<Image>()->picture = Picture::named(i < starsOf(level) ? "Icons/star" : "Icons/star-empty");
  button.boss->object->setActive(boss);
  if (boss) {
    // Level 4 takes the first boss and level 8 the second; past the end of the list they start
    // over.
    const BossData& data = bosses()[size_t(level / 4 - 1) % bosses().size()];
    button.boss->become(SkeletonData::named(data.bossSkeletonDir), data.animName);
  }
  // The place is set only while the tank is hidden. It stays right later, because with eight
  // levels to a chapter the same button has a boss in every chapter or in none.
  if (!button.tank->object->active())
    rectOf(*button.tank->object).at = boss ? vec2(-146, 14) : vec2(-20, 106);  // beside a boss, not over him
  button.tank->object->setActive(current);
  if (current) PlayerTank::dress(*button.tank, PlayerTank::GetCurrentTank());
  Button& tap = *button.plate->get<Button>();
  // The buttons serve all chapters and are set up at each redraw, so without this a tap would also
  // open the levels they stood for earlier.
  tap.click.clear();
  tap.click.listen(*this, [this, level] {
    // Asked at the tap, not at the drawing. A level not yet reached stays silent.
    if (level <= campaignLevel()) ShowPopup(level);
  });
}
void AdventureMapUI::ShowPopup(int level, const Tank* with) {
  // Turns the map to the level's own chapter first, so that the popup never stands over another
  // one.
  SetChapter((level - 1) / Chapter::kLevels);
  popup->ShowLevel(level, with);
}

// The button opens and closes the list. Rows are filled only on opening, from the progress at that
// time.
void AdventureMapUI::OnClickListChapter() {
  chapterList->setActive(!chapterList->active());
  if (!chapterList->active()) return;
  chapters->fill = [this](Object& row, int chapter) {
    MapChapter& cell = *row.get<MapChapter>();
    int stars = starsIn(chapter), all = kStars * Chapter::kLevels;
    cell.picture->picture = Chapter::picture(chapter);
    cell.name->text = Chapter::GetNameChapter(chapter);
    UIExtention::SetText(cell.number.get(), "Chapter_x", {std::to_string(chapter + 1)});
    bool complete = stars >= all;
    cell.done->setActive(complete);
    cell.stars->object->setActive(!complete);
    // The next multiple of eight, by stars earned and not by chests taken as on the map: 10 stars
    // read "10/16" and 20 read "20/24".
    int goal = std::min(all, StarRequireChest * (stars / StarRequireChest + 1));
    cell.stars->text = ofAll(stars, goal);
    cell.lock->setActive(firstLevel(chapter) > campaignLevel());
    cell.badge->setActive(chestWaits(chapter));
    Button& button = *cell.get<Button>();
    // Rows are used again while scrolling, so the tap of the chapter shown here before has to go.
    button.click.clear();
    button.click.listen(*this, [this, chapter] {
      chapterList->setActive(false);
      SetChapter(chapter);
    });
  };
  chapters->show(chapterCount());
  // One row early, so that the chapter before the current one comes into view as well.
  chapters->jumpTo(std::max(0, currentChapter - 1));
}

// --- a chest for every eight stars -------------------------------------------------------------------------------------------------------
static Gifts chestOfStars() {
  constexpr size_t kCards = 3, kTanks = 14;
  // The upper end of range is left out, hence the 1 added: among(10, 14) can give 14.
  auto among = [](int low, int high) { return playRandom().range(low, high + 1); };
  Gifts gifts{{RewardType::GOLD, formulas::goldInChest(among(3000, 4999))},
              {RewardType::GEM, 25},
              {RewardType::EVOLUTION_CARD_TANK, among(10, 14)}};
  std::vector<RewardType> cards;
  // Only the first 14 tanks take part, or all of them if there are fewer.
  for (size_t i = 0; i < std::min(kTanks, PlayerTank::all().size()); ++i) cards.push_back(PlayerTank::all()[i].evoCardType);
  for (size_t i = 0; i < kCards && !cards.empty(); ++i) {
    size_t drawn = size_t(playRandom().range(0, int(cards.size())));
    gifts.push_back({cards[drawn], among(5, 9)});
    // A drawn card leaves the pool, so no entry is drawn twice. With fewer than three in the pool
    // the loop ends early and the chest holds fewer cards.
    cards.erase(cards.begin() + long(drawn));
  }
  return gifts;
}
void AdventureMapUI::OnClickChest() {
  int claimed = chestsTaken(currentChapter);
  if (claimed >= MaxClaimChest) return;
  // The button can be tapped before a chest is due, and then he is told that stars are wanting.
  if (starsIn(currentChapter) < StarRequireChest * (claimed + 1)) return UIManager::Instance()->ShowToast("chest_wants_stars");
  // Counted as taken before anything is given, so that another tap finds the count already raised.
  ChapterChestClaim(currentChapter) = claimed + 1;
  // Drawn once, and the same gifts are both received and shown; a second draw would show other
  // gifts than he got.
  Gifts gifts = chestOfStars();
  DataManager::ReceiveGift(false, false, NameCtrl::ChestCampain, {}, gifts);
  UIManager::Instance()->ShowUI<ChestOpenUI>(UIName::CHEST_OPEN_UI, 0, 2)->OpenGift(gifts);
  // Redraws the goal and the badges: "8/8" turns into "8/16" and the glow goes out, unless the
  // stars suffice for the next chest too.
  SetChapter(currentChapter);
}
