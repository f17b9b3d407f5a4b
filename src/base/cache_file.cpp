/*
 * Turns records into JSON text and back, and keeps that text in files inside a binary envelope.
 * Saving goes from the type's description through JSON and wrap to the disk; loading takes the
 * same way back. What fails at unwrapping, parsing or reading is set aside, and the caller gets
 * nothing. The text helpers at the end share the JSON part but touch no file.
 */
#include "base/cache_file.h"

#include "base/data_changed.h"
#include "engine/core/json.h"
#include "engine/state/files.h"

// The head of a stream that holds one string: header record (root 1, version 1.0), then a string record with id 1.
static constexpr std::string_view kHead("\x00\x01\x00\x00\x00\xff\xff\xff\xff\x01\x00\x00\x00\x00\x00\x00\x00\x06\x01\x00\x00\x00", 22);
static constexpr char kEnd = 0x0b;

std::string S_BinaryU::wrap(std::string_view text) {
  std::string bytes(kHead);
  size_t left = text.size();
  // 300 bytes become 0xAC 0x02: 44 with the high bit set, since more follows, then 2. An empty
  // text still needs its one zero byte, hence the check at the end.
  do {  // the length in bytes: 7 bits at a time, the lowest first
    bytes += char((left & 127) | (left > 127 ? 128 : 0));
    left >>= 7;
  } while (left);
  return bytes.append(text) + kEnd;
}

std::optional<std::string> S_BinaryU::unwrap(std::string_view bytes) {
  if (!bytes.starts_with(kHead)) return std::nullopt;
  bytes.remove_prefix(kHead.size());
  uint64_t length = 0;
  for (int i = 0;; ++i) {
    if (i == 5 || bytes.empty()) return std::nullopt;
    uint8_t part = bytes[0];
    bytes.remove_prefix(1);
    length |= uint64_t(part & 127) << (7 * i);
    if (part < 128) break;
  }
  // Exactly the text and the end byte must be left, so a file that was cut short or has grown is
  // refused.
  if (bytes.size() != length + 1 || bytes.back() != kEnd) return std::nullopt;
  return std::string(bytes.substr(0, length));
}

bool S_BinaryU::save(const Type& type, const void* record, const std::string& name, JsonStyle style) {
  Json json;
  type.write(record, json, style);
  dataChanged();
  return files::write(name, wrap(json.dump(-1, ' ', false, Json::error_handler_t::replace)));
}

bool S_BinaryU::load(const Type& type, void* record, const std::string& name) {
  auto bytes = files::read(name);
  if (!bytes) return false;
  auto text = unwrap(*bytes);
  Json json = text ? parseJson(*text) : Json(Json::value_t::discarded);
  // A file that holds null counts as missing but is not set aside.
  if (json.is_null()) return false;
  Reader reader(name, JsonRules::Lenient);
  if (!json.is_discarded()) type.read(record, json, reader);
  if (!json.is_discarded() && !reader.problems) return true;
  files::keepAside(name);
  return false;
}

std::string MasterHelper::jsonText(const Type& type, const void* value) {
  Json json;
  type.write(value, json, JsonStyle::general);
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}
bool MasterHelper::jsonValue(const Type& type, void* value, const std::string& text) {
  Json json = parseJson(text);
  if (json.is_discarded() || json.is_null()) return false;
  Reader reader("", JsonRules::Lenient);
  reader.silent = true;
  type.read(value, json, reader);
  return reader.problems == 0;
}
