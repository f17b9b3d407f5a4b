/*
 * Merges the player's own current scores into the rankings known so far and shows them as a
 * scrolling list, with his row repeated below. TruthRanking draws from what is known at that
 * moment and asks nobody; ask sends the requests and draws again as replies come in. Whichever
 * comes first, the last reply, the time limit or the panel's back button, ends the wait through
 * answered. stateRank holds the ranking on view, so that replies for others don't redraw it.
 */
#include "menus/social/leaderboard.h"

#include "base/numbers.h"
#include "data/data_manager.h"
#include "engine/core/utf8.h"
#include "engine/outside/device.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "sdk/country_codes.h"
#include "server/reply.h"
#include "ui/loading_panel.h"
#include "ui/medal.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(Leaderboard, Component, rankScrollView, user, notConnect)

// --- what the rankings count -------------------------------------------------------------------------------------------------------------
namespace {
struct Score {
  int Infor::*value;
  const char* icon;
};
}  // namespace
// Indexed by the enum's value, so the rows must stay in the order of EClickRankType, as must those
// of placeWithoutRanking. The member pointer lets one piece of code compare and print all four
// scores.
static const Score& scoreOf(EClickRankType type) {
  static const Score all[] = {{&Infor::level, "Icons/map"},
                              {&Infor::power, "Icons/attack"},
                              {&Infor::highscore_survival, "Icons/skull"},
                              {&Infor::highscoreBoss, "Icons/boss"}};
  return all[int(type)];
}
static Infor me() {
  Infor me{GameRes::PlayerId(), GameRes::PlayerName(), device::country()};
  me.power = PlayerTank::SumPower();
  me.level = GameRes::GetLevel(Level_type::Normal);
  me.highscore_survival = DataManager::SurvivalHighScore;
  me.highscoreBoss = DataManager::BossModeHighScore;
  return me;
}

// --- a row -------------------------------------------------------------------------------------------------------------------------------
static std::string placeText(int place) {
  if (place <= 0) return "--";
  // 101 stands for anywhere beyond the hundred listed, so it isn't printed as a number.
  return place == 101 ? "100+" : place < 999 ? std::to_string(place) : shortNumber(place);
}
// A name of 11 letters stays whole; one of 12 is cut to 9 and gets three dots.
static std::string shortName(std::string name) {
  constexpr int kLongest = 11, kKept = 9;  // letters
  if (letterCount(name) <= kLongest) return name;
  makeLine(name, kKept);
  return name + "...";
}
void fillRankRow(Object& row, int place, const std::string& country, const std::string& player, Picture icon, int score) {
  bool first = showMedal(row, place);
  row.child("Place")->get<Label>()->text = placeText(place);
  row.child("Flag")->get<Image>()->picture = FlagManager::Instance().getFlagSprite(country, "us");
  Label& name = *row.child("Name")->get<Label>();
  name.text = player == GameRes::PlayerName() ? player : shortName(player);
  name.color = first ? Color::hex(0xffd65a) : Color::hex(0xffffff);
  row.child("Icon")->get<Image>()->picture = icon;
  row.child("Score")->get<Label>()->text = shortNumber(score);
}
static void fill(Object& row, int place, const Infor& data, EClickRankType type) {
  fillRankRow(row, place, data.country, data.name, Picture::named(scoreOf(type).icon), data.*scoreOf(type).value);
}

// --- the list ----------------------------------------------------------------------------------------------------------------------------
static int placeWithoutRanking(EClickRankType type) {
  static const Saved<int>* const all[] = {&GameRes::PlayerTopLevelGlobal, &GameRes::PlayerTopPowerGlobal, &GameRes::PlayerSurvivalGlobal,
                                          &GameRes::PlayerTopBossModeGlobal};
  return *all[int(type)];
}
void Leaderboard::TruthRanking(EClickRankType type) {
  constexpr size_t kListed = 100;  // whoever comes after them stands below the list only
  stateRank = type;
  Infor mine = me();
  // A copy, since the player is taken out and put in again below. It is shared with the fill
  // function, which still needs the rows after this method has returned.
  auto others = std::make_shared<std::vector<Infor>>(rankings::known(type).data);
  // Measured before the player is taken out. With 100 known and him not among them, he may make it
  // 101, and the resize below cuts it back to 100; with 40 known the list can grow to 41.
  size_t listed = std::max(others->size(), kListed);
  std::erase_if(*others, [&](const Infor& each) { return each.userId == mine.userId; });  // he may have got further since
  notConnect->setActive(others->empty());
  int place = placeWithoutRanking(type);
  if (!others->empty()) {
    auto value = scoreOf(type).value;
    // Counts on the others being sorted from the highest score down. He goes behind those with the
    // same score: among 90, 70, 70 and 50, his 70 comes fourth.
    auto at = std::find_if(others->begin(), others->end(), [&](const Infor& each) { return each.*value < mine.*value; });
    place = int(at - others->begin()) + 1;
    others->insert(at, mine);
    others->resize(std::min(others->size(), listed));
  }
  rankScrollView->fill = [others, type, id = mine.userId](Object& cell, int i) {
    const Infor& each = others->at(size_t(i));
    fill(cell, i + 1, each, type);
    cell.child("Mine")->setActive(each.userId == id);
  };
  rankScrollView->show(int(others->size()));
  constexpr int kAhead = 3;  // are seen, of those just before him
  // Place 10 is row 9, so the list starts at row 6. The clamp covers the first places, an unknown
  // place 0 and an empty list.
  rankScrollView->jumpTo(std::clamp(place - 1 - kAhead, 0, std::max(0, int(others->size()) - 1)));
  // Uses the place found above even if the resize has cut him from the list, so he still sees
  // where he stands.
  fill(*user, std::min(place, 1000), mine, type);
}

void Leaderboard::ask(const std::vector<EClickRankType>& types) {
  constexpr float kLongest = 4;
  // The panel waits a moment, so that a quick answer doesn't make it flash up.
  later("Loading", 0.1f, [this] {
    auto* panel = UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2);
    panel->Init();
    panel->onBack = [self = Ref<Leaderboard>(this)] {
      if (self) self->answered();
    };
  });
  // Ends the waiting but not the requests: a reply that comes later still updates the list.
  later("Enough", kLongest, [this] { answered(); });
  isHeard = false;
  auto left = std::make_shared<size_t>(types.size());
  for (EClickRankType type : types)
    rankings::request(type, [self = Ref<Leaderboard>(this), left, type](bool heard) {
      // Counted before the check below, so that a reply that arrives while the board is hidden
      // still brings the count down and the last one is recognized.
      bool last = --*left == 0;
      if (!self || !self->object->activeInTree()) return;
      self->isHeard |= heard;
      if (last) return self->answered();
      if (type == self->stateRank) self->TruthRanking(type);
    });
}
void Leaderboard::answered() {
  // Called directly to stop both timers and hide the panel; otherwise the time limit would run
  // answered once more.
  onDisable();
  UIExtention::SetText(notConnect->get<Label>(), isHeard ? "no_ranking" : "no_connect");
  TruthRanking(stateRank);
}
void Leaderboard::onDisable() {
  cancel("Loading");
  cancel("Enough");
  if (UIManager* screens = UIManager::IfExists()) screens->HideUI(UIName::LOADING);
}
