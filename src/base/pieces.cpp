/*
 * Cuts texts at a mark, reads single numbers and replaces parts of texts.
 */
#include "base/pieces.h"

#include "base/numbers.h"

std::vector<std::string> allPieces(std::string_view text, char mark) {
  std::vector<std::string> all;
  // "a,,b" gives "a", "" and "b"; what follows the last mark is added after the loop.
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
  // With a null character as separator the text is one piece: " 12 " gives 12, "12a" none.
  std::vector<int> one = S_ParseString::ParseStringToInt(text, '\0');
  return one.empty() ? std::nullopt : std::optional(one[0]);
}
std::string replaced(std::string text, std::string_view from, std::string_view to) {
  std::string all;
  size_t done = 0;
  for (size_t at; (at = text.find(from, done)) != text.npos; done = at + from.size()) all.append(text, done, at - done).append(to);
  // Still 0 when nothing was found, and the text returns unchanged.
  return done ? all.append(text, done) : text;
}
