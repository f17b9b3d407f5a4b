/*
 * Works byte by byte; UTF-8 characters beyond ASCII pass through unchanged.
 */
#include "base/lower_case.h"

std::string lowerCase(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return text;
}
