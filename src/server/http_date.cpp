/*
 * Writes and reads the date of HTTP headers, with the classic locale for English day and month
 * names.
 */
#include "server/http_date.h"

#include <ctime>
#include <iomanip>

static constexpr const char* kFormat = "%a, %d %b %Y %H:%M:%S GMT";

std::string httpDate(int64_t time) {
  time_t seconds = time / 1000;
  std::tm date{};
  gmtime_r(&seconds, &date);
  std::ostringstream text;
  text.imbue(std::locale::classic());
  text << std::put_time(&date, kFormat);
  return text.str();
}

std::optional<int64_t> readHttpDate(const std::string& text) {
  std::istringstream in(text);
  in.imbue(std::locale::classic());
  std::tm date{};
  in >> std::get_time(&date, kFormat);
  // timegm takes the fields as UTC and turns 30 Feb 1994 into 2 March, which the comparison then
  // catches.
  int64_t time = int64_t(timegm(&date)) * 1000;
  if (httpDate(time) != text) return std::nullopt;  // reading forgives the 30th of February, and more
  return time;
}
