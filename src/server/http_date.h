// The date in a web server's answer: "Sun, 06 Nov 1994 08:49:37 GMT". Times are Unix milliseconds.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

std::string httpDate(int64_t time);
std::optional<int64_t> readHttpDate(const std::string& text);  // none when it is written in any other way
