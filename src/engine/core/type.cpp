/*
 * Reads C++ values from JSON and writes them back, led by lists of fields and enum names that fill
 * two tables when static variables are initialised. readFields matches each JSON key to a Field
 * and hands its value to that field's Type, which comes back here for numbers, texts, nested
 * records or asset paths. One Reader goes along the whole way down: it holds the rules, the path
 * for messages, the count of problems and the references that can only be bound later. A value
 * that can't be read is mostly reported and left as it was, so one mistake doesn't end the
 * reading. The lists must be registered before a type is first read or written.
 */
#include "engine/core/type.h"

#include <strings.h>

#include <charconv>

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/layers.h"
#include "engine/core/log.h"

// Counted before the test for silence, so a silent reader still shows by its count that something
// was wrong.
void Reader::problem(const std::string& what) {
  ++problems;
  if (silent) return;
  if (rules == JsonRules::Asset)
    logError(where() + ": " + what);
  else
    logWarning(where() + ": " + what);
}
// The steps "items", "[2]", "name" in a.json become "a.json: items[2].name": an index is joined on
// bare, the first name after a colon, later ones after a dot.
std::string Reader::where() const {
  std::string text = file;
  for (const std::string& step : place) text += (step[0] == '[' ? "" : text == file ? ": " : ".") + step;
  return text;
}

// Counts the edits (a letter added, dropped or changed, case ignored) between the name and each
// known one, and offers the nearest. Of equally near ones the first in the list wins.
std::string closestName(const std::string& name, const std::vector<std::string>& known) {
  auto lower = [](char c) { return std::tolower((unsigned char)c); };
  if (name.size() > 100) return "";
  // One more than is allowed, as the test below is strict: 4 letters may differ by 2 edits, 12
  // letters by 4. Anything farther gives no hint.
  size_t best = std::max<size_t>(2, name.size() / 3) + 1;
  std::string closest;
  for (const std::string& other : known) {
    std::vector<size_t> row(other.size() + 1);
    for (size_t j = 0; j < row.size(); ++j) row[j] = j;
    for (size_t i = 1; i <= name.size(); ++i) {
      // One row serves for the whole table, so the value diagonally above must be kept here before
      // it is overwritten.
      size_t corner = row[0];
      row[0] = i;
      for (size_t j = 1; j <= other.size(); ++j) {
        size_t change = corner + (lower(name[i - 1]) != lower(other[j - 1]));
        corner = row[j];
        row[j] = std::min({row[j] + 1, row[j - 1] + 1, change});
      }
    }
    if (row.back() < best) best = row.back(), closest = other;
  }
  return closest.empty() ? "" : "; did you mean \"" + closest + "\"?";
}

// --- records -----------------------------------------------------------------------------------------------------------------------------
namespace {
// "game::GiftData" gives "GiftData". The result points into the text it was given and lives no
// longer than that.
const char* afterScopes(const char* name) {
  const char* last = name;
  for (const char* c = name; *c; ++c)
    if (*c == ':') last = c + 1;
  return last;
}
// Inside a function, so that the table exists at the first registration: static variables of
// different .cpp files are initialised in no fixed order.
auto& records() {
  static std::unordered_map<std::string_view, RecordInfo> all;
  return all;
}
}  // namespace

// The 0 means nothing: RECORD needs a value to initialise its static variable with, and that is
// what makes this run at startup. A second list for the same type replaces the first.
int registerRecord(const std::type_info& type, const char* name, std::vector<Field> fields) {
  RecordInfo& info = records()[type.name()];
  info.name = afterScopes(name);
  info.fields = std::move(fields);
  return 0;
}
// RecordType keeps this reference for good. That works because an unordered_map doesn't move its
// elements when it grows.
const RecordInfo& recordInfo(const std::type_info& type) {
  auto found = records().find(type.name());
  if (found == records().end()) throw std::logic_error(std::string("no RECORD list for ") + type.name());
  return found->second;
}

// Fields that the JSON doesn't mention keep what they hold, so the defaults written in the class
// stay in force.
void readFields(const std::vector<Field>& fields, const std::string& name, void* to, const Json& from, Reader& reader) {
  if (from.is_null() && reader.rules == JsonRules::Lenient) return;
  if (!from.is_object()) return reader.problem("a " + name + " is written as { ... }");
  for (auto& [key, value] : from.items()) {
    // The exact name goes first, so fields that differ only in case stay apart. Lenient rules then
    // also accept "healrate" for healRate.
    auto field = std::find_if(fields.begin(), fields.end(), [&](const Field& f) { return key == f.name; });
    if (field == fields.end() && reader.rules == JsonRules::Lenient)
      field = std::find_if(fields.begin(), fields.end(), [&](const Field& f) { return strcasecmp(key.c_str(), f.name) == 0; });
    if (field == fields.end()) {
      if (reader.rules == JsonRules::Lenient) continue;
      std::vector<std::string> names;
      for (const Field& f : fields) names.push_back(f.name);
      reader.problem(name + " has no field \"" + key + "\"" + closestName(key, names));
      continue;
    }
    // The step must be on the path during the read and off it afterwards, or later messages would
    // name the wrong place.
    reader.place.push_back(key);
    field->type().read(field->place(to), value, reader);
    reader.place.pop_back();
  }
}
// A field whose type writes nothing, such as a reference or an empty optional, still appears, as
// null, because asking for its slot creates it.
void writeRecord(const RecordInfo& info, const void* from, Json& to, JsonStyle style) {
  to = Json::object();
  for (const Field& field : info.fields)
    if (style == JsonStyle::general || !field.type().isMap())
      field.type().write(field.place(const_cast<void*>(from)), to[field.name], style);
}
bool fieldsHaveRefs(const std::vector<Field>& fields) {
  return std::any_of(fields.begin(), fields.end(), [](const Field& f) { return f.type().hasRefs(); });
}
void redirectFields(const std::vector<Field>& fields, void* owner) {
  for (const Field& field : fields)
    if (field.type().hasRefs()) field.type().redirect(field.place(owner));
}

// --- numbers -----------------------------------------------------------------------------------------------------------------------------
// One that has no room ends at the nearest that has, or riches would turn into debts.
template <class T>
static T fitted(const Json& number) {
  // lowest, not min: for a float, min is the smallest number above 0.
  constexpr T least = std::numeric_limits<T>::lowest(), most = std::numeric_limits<T>::max();
  if (!std::is_integral_v<T> || number.is_number_float()) {
    double value = number.get<double>();
    // Compared before the cast, since casting a double that doesn't fit an integer is undefined.
    // 3e9 for an int gives 2147483647.
    return value <= double(least) ? least : value >= double(most) ? most : T(value);
  }
  // Must come before the signed read below, where a number above the int64_t range would turn
  // negative. After it the clamp does the rest: 300 for a uint8_t gives 255, -5 for an unsigned
  // gives 0.
  if (number.is_number_unsigned() && number.get<uint64_t>() > uint64_t(most)) return most;
  return T(std::clamp(number.get<int64_t>(), int64_t(least), int64_t(most)));
}

// --- enums -------------------------------------------------------------------------------------------------------------------------------
namespace {
auto& enums() {
  static std::unordered_map<std::string_view, std::vector<std::pair<std::string, long long>>> all;
  return all;
}
}  // namespace

// Names and values are paired by position. Each name ends at its first space or "=", so "NONE =
// -10" is listed as "NONE".
int registerEnum(const std::type_info& type, const char* names, std::vector<long long> values) {
  auto& list = enums()[type.name()];
  std::istringstream words(names);
  std::string word;
  for (long long value : values) {
    std::getline(words >> std::ws, word, ',');
    list.emplace_back(word.substr(0, word.find_first_of(" =")), value);
  }
  return 0;
}
// Counts as C++ does: "NONE = -10, GOLD = 0, GEM" gives -10, 0 and 1, and a first name without a
// number gives 0. What follows "=" must be a plain decimal number; stoll throws on a name.
int registerEnumList(const std::type_info& type, const char* list) {
  std::vector<long long> values;
  std::istringstream words(list);
  for (std::string word; std::getline(words, word, ',');) {
    size_t number = word.find('=');
    values.push_back(number != word.npos ? std::stoll(word.substr(number + 1)) : values.empty() ? 0 : values.back() + 1);
  }
  return registerEnum(type, list, std::move(values));
}
// A type without a list gets an empty one here instead of an exception, unlike recordInfo.
const std::vector<std::pair<std::string, long long>>& enumNames(const std::type_info& type) { return enums()[type.name()]; }
// When two names share a number, the first listed is returned; a number without a name comes back
// as digits.
std::string enumName(const std::type_info& type, long long value) {
  for (auto& [name, number] : enumNames(type))
    if (number == value) return name;
  return std::to_string(value);
}
// A number is taken even if no name belongs to it. On false the value is untouched, and EnumType
// then keeps the old one.
bool readEnum(const std::type_info& type, const Json& from, Reader& reader, long long& value) {
  auto& names = enumNames(type);
  if (from.is_number_integer()) return value = fitted<int>(from), true;
  if (!from.is_string()) return reader.problem("expected a name"), false;
  std::string text = from.get<std::string>();
  std::vector<std::string> known;
  for (auto& [name, number] : names) {
    if (name == text) return value = number, true;
    known.push_back(name);
  }
  reader.problem("unknown name \"" + text + "\"" + closestName(text, known));
  return false;
}
// Written as a number, so renumbering an enum changes the meaning of data already written. As the
// key of a map it is written by name instead.
void writeEnum(const std::type_info&, long long value, Json& to) { to = value; }

// --- JSON --------------------------------------------------------------------------------------------------------------------------------
size_t jsonSize(const Json& json) { return json.size(); }
bool jsonIsNull(const Json& json) { return json.is_null(); }
// The index must be below jsonSize; nothing checks it here.
const Json& jsonAt(const Json& json, size_t i) { return json[i]; }
// Under lenient rules null is no list but no problem either, and ListType then leaves the old list
// alone.
bool jsonList(const Json& json, Reader& reader) {
  if (json.is_array()) return true;
  if (!json.is_null() || reader.rules == JsonRules::Asset) reader.problem("a list is written as [ ... ]");
  return false;
}
void jsonEachMember(const Json& json, Reader& reader, const std::function<void(const std::string&, const Json&)>& call) {
  if (json.is_null() && reader.rules == JsonRules::Lenient) return;
  if (!json.is_object()) return reader.problem("expected { ... }");
  for (auto& [key, value] : json.items()) call(key, value);
}
void jsonSet(Json& json, const std::string& key, const std::function<void(Json&)>& fill) { fill(json[key]); }
void jsonMakeList(Json& json) { json = Json::array(); }
void jsonMakeObject(Json& json) { json = Json::object(); }
// An element that fill leaves alone is still appended, as null, so those after it keep their
// positions.
void jsonFill(Json& json, const std::function<void(Json&)>& fill) {
  Json value;
  fill(value);
  json.push_back(std::move(value));
}
void writeText(const std::string& text, Json& to) { to = text; }

// Null and an empty path both mean no asset, without complaint. A path that leads nowhere is
// reported under either rule and cleared, so that AssetType makes an empty handle.
void readAssetPath(const Json& from, Reader& reader, const char* kind, bool (*exists)(std::string_view), std::string& path) {
  if (from.is_null()) return;
  if (!from.is_string()) return reader.problem(std::string("a ") + kind + " is named by its resource path");
  path = from.get<std::string>();
  if (path.empty()) return;
  if (exists(path)) {
    // Compared as text; two plain char pointers would be compared by address.
    if (kind == std::string_view("template")) reader.templates.push_back(path);
    return;
  }
  reader.problem(std::string("there is no ") + kind + " \"" + path + "\"" + closestAsset(path, exists));
  path.clear();
}
// Only noted down, as the target may not have been read yet. Until it is bound, the value must
// stay at its address, which is why ListType sizes its list first. The place is stored as text
// because the path will have moved on by then.
void readReference(const Type& type, void* to, const Json& from, Reader& reader) {
  if (from.is_null()) return reader.references.push_back({&type, to, "", reader.where()});
  if (!from.is_string()) return reader.problem("an object or component is named by its path inside the template");
  reader.references.push_back({&type, to, from.get<std::string>(), reader.where()});
}

// --- plain types -------------------------------------------------------------------------------------------------------------------------
namespace {
template <class T>
void readNumber(T& to, const Json& from, Reader& reader) {
  if (from.is_number()) {
    // An asset may write 2.0 for an integer but not 2.5; lenient rules cut 2.5 down to 2.
    if constexpr (std::is_integral_v<T>)
      if (from.is_number_float() && reader.rules == JsonRules::Asset && from.get<double>() != std::floor(from.get<double>()))
        return reader.problem("expected a whole number");
    to = fitted<T>(from);
  } else if (from.is_string() && reader.rules == JsonRules::Lenient) {
    std::istringstream text(from.get<std::string>());
    // Keeps the point as decimal sign, whatever locale the program has set.
    text.imbue(std::locale::classic());
    // Integers go through int64_t, since reading straight into a uint8_t would take one character,
    // not a number.
    std::conditional_t<std::is_integral_v<T>, int64_t, T> value{};
    if (text >> value || value != 0) to = fitted<T>(value);  // not 0: it was too large even for that
  } else if (!(from.is_null() && reader.rules == JsonRules::Lenient)) {
    reader.problem("expected a number");
  }
}
template <class V>
void readVector(V& to, const Json& from, Reader& reader) {
  constexpr float kFarthest = 100'000;  // what is to be filled up to there would never end
  auto tooFar = [&](const Json& number) { return reader.rules == JsonRules::Asset && std::abs(number.get<float>()) > kFarthest; };
  if (from.is_number()) {
    if (tooFar(from)) return reader.problem("too large");
    to = V(from.get<float>());
    return;
  }
  // Two numbers are enough for larger vectors too: [1, 2] read into a vec3 leaves its z as it was.
  size_t most = sizeof(V) / sizeof(float);
  if (!from.is_array() || from.size() > most || from.size() < 2)
    return reader.problem("expected [x, y" + std::string(most > 2 ? ", z]" : "]"));
  for (size_t i = 0; i < from.size(); ++i) {
    if (!from[i].is_number()) return reader.problem("expected numbers");
    if (tooFar(from[i])) return reader.problem("too far away, or too large");
    to[int(i)] = from[i].get<float>();
  }
}
template <class V>
void writeVector(const V& from, Json& to) {
  to = Json::array();
  for (int i = 0; i < int(sizeof(V) / sizeof(float)); ++i) to.push_back(from[i]);
}

void readValue(bool& to, const Json& from, Reader& reader) {
  if (from.is_boolean())
    to = from.get<bool>();
  else if (from.is_number() && reader.rules == JsonRules::Lenient)
    to = from.get<double>() != 0;
  else if (!(from.is_null() && reader.rules == JsonRules::Lenient))
    reader.problem("expected true or false");
}
// Null empties a text under both rules, while lenient rules let a number or a bool keep its value
// on null. They also take other JSON as its text: 5 becomes "5".
void readValue(std::string& to, const Json& from, Reader& reader) {
  if (from.is_string())
    to = from.get<std::string>();
  else if (from.is_null())
    to.clear();
  else if (reader.rules == JsonRules::Lenient)
    to = from.dump();
  else
    reader.problem("expected a text");
}
void readValue(Color& to, const Json& from, Reader& reader) {
  std::string text = from.is_string() ? from.get<std::string>() : "";
  // Looks for a character after the "#" that is no hex digit. Since those are refused, stoul below
  // can't throw. "#ff800080" gives an alpha of 128 / 255, about 0.5; without the last two digits
  // it is 1.
  size_t digits = text.find_first_not_of("0123456789abcdefABCDEF", 1);
  if (text.empty() || text[0] != '#' || digits != std::string::npos || (text.size() != 7 && text.size() != 9))
    return reader.problem("a colour is written as \"#rrggbb\" or \"#rrggbbaa\"");
  uint32_t value = std::stoul(text.substr(1, 6), nullptr, 16);
  to = Color::hex(value, text.size() == 9 ? std::stoul(text.substr(7), nullptr, 16) / 255.0f : 1);
}
void readValue(Box& to, const Json& from, Reader& reader) {
  if (!from.is_array() || from.size() != 2) return reader.problem("a box is written as [[left, bottom], [right, top]]");
  readVector(to.min, from[0], reader);
  readVector(to.max, from[1], reader);
}
void readValue(LayerMask& to, const Json& from, Reader& reader) {
  // Cleared before anything is checked, so input of the wrong kind ends with no layers rather than
  // the old ones.
  to.bits = 0;
  if (from.is_string() && from == "all") {
    to = LayerMask::all();
  } else if (from.is_array()) {
    for (const Json& name : from) {
      int layer = name.is_string() ? layerNumber(name.get<std::string>()) : -1;
      if (layer < 0)
        return reader.problem("unknown layer " + name.dump() + closestName(name.is_string() ? name.get<std::string>() : "", layerNames()));
      // Each layer is the bit of its number: layers 0 and 3 give 1 + 8 = 9.
      to.bits |= 1 << layer;
    }
  } else {
    reader.problem("layers are written as a list of names, or \"all\"");
  }
}
template <class T>
requires std::is_arithmetic_v<T>
void readValue(T& to, const Json& from, Reader& reader) { readNumber(to, from, reader); }
template <class V>
requires(std::is_same_v<V, vec2> || std::is_same_v<V, vec3> || std::is_same_v<V, vec4>) void readValue(V& to, const Json& from,
                                                                                                       Reader& reader) {
  readVector(to, from, reader);
}

void writeValue(const Box& box, Json& to) { to = {{box.min.x, box.min.y}, {box.max.x, box.max.y}}; }
void writeValue(const LayerMask& from, Json& to) { to = from.bits; }
void writeValue(const Color& c, Json& to) {
  // Just enough for "#", eight digits and the closing zero. The clamp keeps each part at two
  // digits: 0.5 becomes 128, written 80.
  char text[10];
  auto byte = [](float v) { return int(std::lround(std::clamp(v, 0.0f, 1.0f) * 255)); };
  std::snprintf(text, sizeof text, "#%02x%02x%02x%02x", byte(c.r), byte(c.g), byte(c.b), byte(c.a));
  to = text;
}
template <class V>
requires(std::is_same_v<V, vec2> || std::is_same_v<V, vec3> || std::is_same_v<V, vec4>) void writeValue(const V& from, Json& to) {
  writeVector(from, to);
}
// The shortest text that reads back to the same float.
void writeValue(float from, Json& to) {
  // Stored directly, 0.1f would widen to 0.10000000149011612. Going through its shortest text
  // gives the double 0.1, which is written as 0.1. to_chars adds no closing zero, so end marks
  // where the text stops.
  char text[32];
  auto end = std::to_chars(text, text + sizeof text, from).ptr;
  double value = 0;
  std::from_chars(text, end, value);
  to = value;
}
// Takes what has no overload above: bools, integers, doubles and texts.
template <class T>
void writeValue(const T& from, Json& to) {
  to = from;
}
}  // namespace

template <class T>
void PlainType<T>::read(void* to, const Json& from, Reader& reader) const {
  readValue(*static_cast<T*>(to), from, reader);
}
template <class T>
void PlainType<T>::write(const void* from, Json& to, JsonStyle) const {
  writeValue(*static_cast<const T*>(from), to);
}
// A text becomes the key without quotes, other values their JSON: 7 gives "7".
template <class T>
std::string PlainType<T>::toKey(const void* from) const {
  Json json;
  write(from, json, JsonStyle::general);
  return json.is_string() ? json.get<std::string>() : json.dump();
}
template <class T>
bool PlainType<T>::fromKey(void* to, const std::string& key, Reader& reader) const {
  if constexpr (std::is_same_v<T, std::string>) {
    *static_cast<std::string*>(to) = key;
    return true;
  } else {
    Json value = parseJson(key);
    // Apart from texts only numbers can be keys. On false, MapType reports the key and skips its
    // entry.
    if (!value.is_number()) return false;
    read(to, value, reader);
    return true;
  }
}
// The header only declares these methods, so they must be instantiated here for each listed type.
// A type added to PLAIN_TYPES also needs a fitting readValue and writeValue above.
#define DEFINE_PLAIN_TYPE(T) template class PlainType<T>;
PLAIN_TYPES(DEFINE_PLAIN_TYPE)
