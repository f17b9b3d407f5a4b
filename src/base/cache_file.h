// Cache files: one record as JSON text, wrapped in the binary format that earlier versions wrote. Features keep server replies, rankings
// and records in them. A file is always written and read with the same pair of operations, since the two pairs write JSON differently.
// A file that can't be read is logged, kept aside and counts as missing; a save replaces the file whole or not at all.
#pragma once
#include <optional>

#include "engine/core/type.h"

class S_BinaryU {
 public:
  template <class T>
  static bool SaveData(const T& record, const std::string& name) {
    return save(typeOf<T>(), &record, name, JsonStyle::general);
  }
  template <class T>
  static std::optional<T> LoadData(const std::string& name) {
    return loadAs<T>(name);
  }
  template <class T>
  static bool SaveClassData(const T& record, const std::string& name) {
    return save(typeOf<T>(), &record, name, JsonStyle::fields);
  }
  template <class T>
  static std::optional<T> LoadClassData(const std::string& name) {
    return loadAs<T>(name);
  }

  static std::string wrap(std::string_view text);
  static std::optional<std::string> unwrap(std::string_view bytes);  // none when it is anything else

 private:
  template <class T>
  static std::optional<T> loadAs(const std::string& name) {
    T record{};
    if (load(typeOf<T>(), &record, name)) return record;
    return std::nullopt;
  }
  static bool save(const Type& type, const void* record, const std::string& name, JsonStyle style);
  static bool load(const Type& type, void* record, const std::string& name);
};

namespace MasterHelper {
std::string jsonText(const Type& type, const void* value);
bool jsonValue(const Type& type, void* value, const std::string& text);

template <class T>
std::string JsonSerializeObject(const T& value) {
  return jsonText(typeOf<T>(), &value);
}
// None for an empty text or one that can't be read; nothing is logged.
template <class T>
std::optional<T> JsonDeserialize(const std::string& text) {
  T value{};
  if (jsonValue(typeOf<T>(), &value, text)) return value;
  return std::nullopt;
}
}  // namespace MasterHelper
