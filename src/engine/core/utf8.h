// Texts are UTF-8. These go through them letter by letter; places are counted in bytes.
#pragma once
#include <string>
#include <string_view>

char32_t readLetter(std::string_view text, size_t& at);  // and goes on to the next; U+FFFD where the text is broken
void addLetter(std::string& text, char32_t letter);

size_t letterBefore(std::string_view text, size_t at);
size_t letterAfter(std::string_view text, size_t at);
int letterCount(std::string_view text);
std::string_view trimmed(std::string_view text);  // without what can't be seen at its ends, in any script
