// Texts whose parts a mark separates, as in configuration values.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

std::vector<std::string> pieces(std::string_view text, char mark);     // without the empty ones
std::vector<std::string> allPieces(std::string_view text, char mark);  // with them: an empty text has one
std::optional<int> wholeNumber(std::string_view text);                 // none when anything else stands in it
std::string replaced(std::string text, std::string_view from, std::string_view to);
