#include "account/save_marks.h"

#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/outside/device.h"
#include "server/api_manager.h"

static const Saved<std::string> marks{"save_marks", "", travels};  // "1f0c32aa@5b1e 9b2e07d1@5b1e": each with the server that it went to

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

void saveMarks::add() {
  constexpr int kMost = 100;  // uploads without an answer, each of which may have arrived
  auto list = wordsOf(marks);
  list.push_back(newGuid().substr(0, 8) + atThisOne());
  auto isHere = [here = atThisOne()](const std::string& word) { return word.ends_with(here); };
  if (std::ranges::count_if(list, isHere) > kMost) {
    auto taken = std::ranges::find_if(list, isHere);  // the first is known to have been taken
    list.erase(std::find_if(taken + 1, list.end(), isHere));
  }
  marks = textOf(list);
}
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

std::vector<std::string> saveMarks::of(const DataUserInfor& record) {
  Json save = parseJson(record.userPlayerPrefs);
  if (!save.is_object() || !save["others"].is_object()) return {};
  Json list = save["others"][marks.key];
  auto words = list.is_string() ? wordsOf(list) : std::vector<std::string>();
  for (std::string& word : words) word = plain(word);
  return words;
}
std::string saveMarks::lastOf(const DataUserInfor& record) {
  auto list = of(record);
  return list.empty() ? record.userId : list.back();
}
