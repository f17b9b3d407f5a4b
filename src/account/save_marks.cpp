/*
 * Keeps a list of marks, the time of the last play and what the player held then, as saved texts
 * that travel with the save. Before an upload a new mark goes to the end of the list; once a
 * server confirms one, the marks before it that belong to that server are dropped. The tag behind
 * each "@" tells the servers apart, so that an answer from one leaves the marks of another alone.
 * For a record, the same texts are read out of the save inside it.
 */
#include "account/save_marks.h"

#include "data/data_manager.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/outside/device.h"
#include "server/api_manager.h"

static const Saved<std::string> marks{"save_marks", "", travels};  // "1f0c32aa@5b1e 9b2e07d1@5b1e": each with the server that it went to

static const Saved<int64_t> played{"last_played", 0, travels};
static const Saved<std::string> had{"last_played_with", "", travels};

// Without an "@", find gives npos and substr returns the whole word, so a mark that has no tag
// comes back unchanged.
static std::string plain(const std::string& word) { return word.substr(0, word.find('@')); }
static std::string at(const std::string& server) {  // none: the game itself, which is another one on each machine
  char name[8];
  std::snprintf(name, sizeof name, "@%04x", unsigned(std::hash<std::string>()(server.empty() ? device::id() : server) & 0xffff));
  return name;
}
static std::string atThisOne() { return at(ApiManager::serverBaseUrl); }

static std::vector<std::string> wordsOf(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}
static std::string textOf(const std::vector<std::string>& list) {
  std::string text;
  for (const std::string& mark : list) text += (text.empty() ? "" : " ") + mark;
  return text;
}

// At level 3 with 50 gold and 2 gems this is "3 50 2 ". Two such texts are only compared, never
// read back, and a change in anything else doesn't count as having played.
static std::string has() {
  std::string all;
  for (int amount : {GameRes::GetLevel(Level_type::Normal), DataManager::GetGold(), DataManager::GetGem()})
    all += std::to_string(amount) + " ";
  return all;
}
// Whoever only opens the game hasn't played: what he has there may be weeks old.
void saveMarks::noteWhetherPlayed() {
  // Marks without a note of what he had mean a save from before the notes. It differs from "" in
  // any case, so the difference proves no play, and the time stays as it is.
  bool isOlder = !had.exists() && !marks.get().empty();  // from before this was noted
  if (!isOlder && had.get() != has()) played = serverClock::now();
  had = has();
}
void saveMarks::withoutPlaying(const std::function<void()>& give) {
  // Play up to now has to be noted first: the last line takes over the new amounts as known, and
  // would otherwise swallow that play along with the gift.
  noteWhetherPlayed();
  give();
  had = has();
}
void saveMarks::add() {
  noteWhetherPlayed();
  constexpr int kMost = 100;  // uploads without an answer, each of which may have arrived
  auto list = wordsOf(marks);
  list.push_back(newGuid().substr(0, 8) + atThisOne());
  auto isHere = [here = atThisOne()](const std::string& word) { return word.ends_with(here); };
  if (std::ranges::count_if(list, isHere) > kMost) {
    auto taken = std::ranges::find_if(list, isHere);  // the first is known to have been taken
    // The second mark of this server goes. With 101 of them 100 are left, among them the first, on
    // which the server's answer may still rest, and the new one at the end.
    list.erase(std::find_if(taken + 1, list.end(), isHere));
  }
  marks = textOf(list);
}
// The confirmed mark itself stays, as the one that later saves have grown from. On server 1, "a@1
// b@2 c@1 d@1" becomes "b@2 c@1 d@1" when c is taken: b belongs to another server, and d is newer.
// A mark that isn't in the list changes nothing.
void saveMarks::taken(const std::string& mark) {
  auto list = wordsOf(marks);
  auto known = std::ranges::find(list, mark, plain);
  if (known == list.end()) return;
  auto isOver = [here = atThisOne()](const std::string& word) { return word == plain(word) || word.ends_with(here); };
  list.erase(std::remove_if(list.begin(), known, isOver), known);
  marks = textOf(list);
}
void saveMarks::grow(const std::string& from) {
  if (from.empty() || last() == from) return;
  // A mark that comes with a tag keeps it; a bare one gets this server's.
  marks = marks.get() + " " + from + (from == plain(from) ? atThisOne() : "");
}
std::string saveMarks::heldByGame() {
  auto list = wordsOf(marks);
  std::erase_if(list, [game = at("")](const std::string& word) { return !word.ends_with(game); });
  return textOf(list);
}
void saveMarks::forget() { marks = std::string(); }
std::string saveMarks::last() {
  auto list = wordsOf(marks);
  return list.empty() ? "" : plain(list.back());
}

// What a record has under the key of a saved text.
static std::string textIn(const DataUserInfor& record, const std::string& key) {
  Json save = parseJson(record.userPlayerPrefs);
  if (!save.is_object() || !save["others"].is_object()) return "";
  Json text = save["others"][key];
  return text.is_string() ? text : "";
}
std::vector<std::string> saveMarks::of(const DataUserInfor& record) {
  auto words = wordsOf(textIn(record, marks.key));
  for (std::string& word : words) word = plain(word);
  return words;
}
std::string saveMarks::lastOf(const DataUserInfor& record) {
  auto list = of(record);
  return list.empty() ? record.userId : list.back();
}
int64_t saveMarks::lastPlayed(const DataUserInfor& record) {
  constexpr int64_t kYear2200 = 7'258'118'400'000;
  int64_t time = std::atoll(textIn(record, played.key).c_str());
  // Text that is no number gives 0 from atoll, and a time beyond the year 2200 counts as unknown
  // too, so that a damaged record can't pass for the latest.
  return time > 0 && time < kYear2200 ? time : 0;
}
