// The player's account is a code of twelve letters, which the game draws at its first start. Whoever knows it is he; the server knows him
// by what is made of it. It has a file of its own, since settings may leave the machine.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace accountCode {
std::string own();  // empty when it can't be kept
bool use(const std::string& code);
std::string idOf(const std::string& code);  // takes some milliseconds, so that nobody tries all codes

std::optional<std::string> read(std::string_view typed);  // with blanks and small letters, too; none when it is mistyped
std::string shown(const std::string& code);               // "ABCD EFGH JKLM"
}  // namespace accountCode
