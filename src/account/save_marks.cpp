#include "account/save_marks.h"

#include "engine/core/json.h"
#include "engine/core/random.h"

static const Saved<std::string> marks{"save_marks", "", travels};  // "1f0c32aa 9b2e07d1"

static std::vector<std::string> wordsOf(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}
static void keep(const std::vector<std::string>& list) {
  std::string text;
  for (const std::string& mark : list) text += (text.empty() ? "" : " ") + mark;
  marks = text;
}

void saveMarks::add() {
  constexpr size_t kMost = 100;  // uploads without an answer, each of which may have arrived
  auto list = wordsOf(marks);
  list.push_back(newGuid().substr(0, 8));
  if (list.size() > kMost) list.erase(list.begin() + 1);  // the first is known to have been taken
  keep(list);
}
void saveMarks::taken(const std::string& mark) {
  auto list = wordsOf(marks);
  list.erase(list.begin(), std::ranges::find(list, mark));
  if (!list.empty()) keep(list);
}
void saveMarks::grow(const std::string& from) {
  auto list = wordsOf(marks);
  if (!list.empty() && list.back() == from) return;
  list.push_back(from);
  keep(list);
}
void saveMarks::forget() { marks = std::string(); }
std::string saveMarks::last() {
  auto list = wordsOf(marks);
  return list.empty() ? "" : list.back();
}

std::vector<std::string> saveMarks::of(const DataUserInfor& record) {
  Json save = parseJson(record.userPlayerPrefs);
  if (!save.is_object() || !save["others"].is_object()) return {};
  Json list = save["others"][marks.key];
  return list.is_string() ? wordsOf(list) : std::vector<std::string>();
}
std::string saveMarks::lastOf(const DataUserInfor& record) {
  auto list = of(record);
  return list.empty() ? record.userId : list.back();
}
