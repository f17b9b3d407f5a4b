#include "base/pieces.h"

#include "base/numbers.h"

std::vector<std::string> allPieces(std::string_view text, char mark) {
  std::vector<std::string> all;
  for (size_t end; (end = text.find(mark)) != text.npos; text.remove_prefix(end + 1)) all.emplace_back(text.substr(0, end));
  all.emplace_back(text);
  return all;
}
std::vector<std::string> pieces(std::string_view text, char mark) {
  std::vector<std::string> all = allPieces(text, mark);
  std::erase(all, "");
  return all;
}
std::optional<int> wholeNumber(std::string_view text) {
  std::vector<int> one = S_ParseString::ParseStringToInt(text, '\0');
  return one.empty() ? std::nullopt : std::optional(one[0]);
}
std::string replaced(std::string text, std::string_view from, std::string_view to) {
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
  return text;
}
