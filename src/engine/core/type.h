// What the engine knows of a C++ type that files can hold. One list of a class's fields serves templates, tables, saves and server replies:
//   COMPONENT(RepairKit, Component, healRate, glow)      once, in the class's .cpp
//   RECORD(GiftData, rewardType, amount)                 for plain records
//   ENUM(Rality, D, C, B, A, S, SSS)                     for enums, so that files can name their values
#pragma once
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <typeinfo>

#include "engine/core/basics.h"
#include "engine/core/ref.h"

using Json = nlohmann::ordered_json;
class Ahead;
class Object;
class Component;

// Assets are written by us: a mistake in one is reported, with the closest known name. Other rules forgive what they don't know.
enum class JsonRules { Asset, Lenient };

// How records are written. fields: without their maps. A file is always written and read in the same style.
enum class JsonStyle { general, fields };

// Where a value is read from: for messages, and for references that wait until the whole tree exists.
class Reader {
 public:
  explicit Reader(std::string file, JsonRules rules = JsonRules::Asset) : file(std::move(file)), rules(rules) {}

  void problem(const std::string& what);
  std::string where() const;

  struct Pending {
    const class Type* type;
    void* to;
    std::string path;
    std::string where;
  };
  std::string file;
  JsonRules rules;
  std::vector<std::string> place;  // the way down to the value being read
  std::vector<Pending> references;
  std::vector<std::string> templates;  // that were named, so that a scene can read them ahead
  int problems = 0;
  bool silent = false;
};

class Type {
 public:
  virtual ~Type() = default;
  virtual void read(void* to, const Json& from, Reader& reader) const = 0;
  virtual void write(const void* from, Json& to, JsonStyle style) const = 0;
  virtual void copy(void* to, const void* from) const = 0;

  // More than 0 when the value may be copied as plain memory.
  virtual size_t plainSize() const { return 0; }
  // References inside a copied tree are turned to the copy.
  virtual bool hasRefs() const { return false; }
  virtual void redirect(void*) const {}
  // For reference types: points to the object or to the component it wants there; false when there is none.
  virtual bool bind(void*, Object&) const { return false; }
  virtual bool isRef() const { return false; }
  virtual bool isPart() const { return false; }  // a reference that must lead somewhere
  virtual bool isMap() const { return false; }
  // For the keys of maps.
  virtual std::string toKey(const void*) const { return {}; }
  virtual bool fromKey(void*, const std::string&, Reader&) const { return false; }
  // Assets that the value names, and what these name, are made ready: see ahead.h.
  virtual void readAhead(const void*, Ahead&) const {}
};
template <class T>
const Type& typeOf();

struct Field {
  const char* name;
  const Type& (*type)();
  void* (*place)(void* owner);
};
std::string closestName(const std::string& name, const std::vector<std::string>& known);  // "; did you mean ...?" or nothing

// --- records -----------------------------------------------------------------------------------------------------------------------------
struct RecordInfo {
  std::string name;
  std::vector<Field> fields;
};
const RecordInfo& recordInfo(const std::type_info&);
int registerRecord(const std::type_info&, const char* name, std::vector<Field>);
void readFields(const std::vector<Field>&, const std::string& name, void* to, const Json&, Reader&);
void writeRecord(const RecordInfo&, const void* from, Json&, JsonStyle);
void readFieldsAhead(const std::vector<Field>&, const void* owner, Ahead&);
bool fieldsHaveRefs(const std::vector<Field>&);
void redirectFields(const std::vector<Field>&, void*);

// --- enums -------------------------------------------------------------------------------------------------------------------------------
int registerEnum(const std::type_info&, const char* names, std::vector<long long> values);
int registerEnumList(const std::type_info&, const char* list);  // "NONE = -10, GOLD = 0, GEM"
const std::vector<std::pair<std::string, long long>>& enumNames(const std::type_info&);
std::string enumName(const std::type_info&, long long value);
bool readEnum(const std::type_info&, const Json&, Reader&, long long& value);
void writeEnum(const std::type_info&, long long value, Json&);
template <class E>
std::string nameOf(E value) {
  return enumName(typeid(E), (long long)value);
}
template <class E>
bool enumFromName(std::string_view name, E& value) {
  for (auto& [known, number] : enumNames(typeid(E)))
    if (known == name) return value = E(number), true;
  return false;
}

// --- JSON without its heavy header -------------------------------------------------------------------------------------------------------
size_t jsonSize(const Json&);
bool jsonIsNull(const Json&);
const Json& jsonAt(const Json&, size_t);
bool jsonList(const Json&, Reader&);  // reports when it isn't one
void jsonEachMember(const Json&, Reader&, const std::function<void(const std::string&, const Json&)>&);
void jsonSet(Json&, const std::string& key, const std::function<void(Json&)>& fill);
void jsonMakeList(Json&);
void jsonMakeObject(Json&);
void jsonFill(Json&, const std::function<void(Json&)>& fill);  // appends one element

// --- one class a kind of type ------------------------------------------------------------------------------------------------------------
template <class T>
class PlainType : public Type {  // read and write are defined in type.cpp for the types listed at the end of this file
 public:
  void read(void* to, const Json& from, Reader& reader) const override;
  void write(const void* from, Json& to, JsonStyle) const override;
  void copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
  size_t plainSize() const override { return std::is_trivially_copyable_v<T> ? sizeof(T) : 0; }
  std::string toKey(const void*) const override;
  bool fromKey(void*, const std::string&, Reader&) const override;
};

template <class E>
class EnumType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override {
    long long value;
    if (readEnum(typeid(E), from, reader, value)) *static_cast<E*>(to) = E(value);
  }
  void write(const void* from, Json& to, JsonStyle) const override { writeEnum(typeid(E), (long long)*static_cast<const E*>(from), to); }
  void copy(void* to, const void* from) const override { *static_cast<E*>(to) = *static_cast<const E*>(from); }
  size_t plainSize() const override { return sizeof(E); }
  std::string toKey(const void* from) const override { return nameOf(*static_cast<const E*>(from)); }
  bool fromKey(void* to, const std::string& key, Reader&) const override { return enumFromName(key, *static_cast<E*>(to)); }
};

template <class T>
class RecordType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override { readFields(info().fields, info().name, to, from, reader); }
  void write(const void* from, Json& to, JsonStyle style) const override { writeRecord(info(), from, to, style); }
  void copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
  void readAhead(const void* value, Ahead& to) const override { readFieldsAhead(info().fields, value, to); }
  bool hasRefs() const override { return fieldsHaveRefs(info().fields); }
  void redirect(void* value) const override { redirectFields(info().fields, value); }

 private:
  static const RecordInfo& info() {
    static const RecordInfo& found = recordInfo(typeid(T));
    return found;
  }
};

template <class T>
inline constexpr bool isShared = false;
template <class T>
inline constexpr bool isShared<std::shared_ptr<T>> = true;

template <class T>
class ListType : public Type {
 public:
  using List = std::vector<T>;
  void read(void* to, const Json& from, Reader& reader) const override {
    if (!jsonList(from, reader)) return;
    List& list = *static_cast<List*>(to);
    list = List(jsonSize(from));  // sized first: pending references point into it
    for (size_t i = 0; i < list.size(); ++i) {
      reader.place.push_back("[" + std::to_string(i) + "]");
      if constexpr (std::is_same_v<T, bool>) {
        bool value = false;
        typeOf<bool>().read(&value, jsonAt(from, i), reader);
        list[i] = value;
      } else {
        typeOf<T>().read(&list[i], jsonAt(from, i), reader);
      }
      reader.place.pop_back();
    }
  }
  void write(const void* from, Json& to, JsonStyle style) const override {
    jsonMakeList(to);
    for (const T& value : *static_cast<const List*>(from)) jsonFill(to, [&](Json& slot) { typeOf<T>().write(&value, slot, style); });
  }
  void copy(void* to, const void* from) const override {
    List& list = *static_cast<List*>(to) = *static_cast<const List*>(from);
    if constexpr (isShared<T>)  // or all copies would hold the same records
      for (T& each : list) typeOf<T>().copy(&each, &each);
  }
  void readAhead(const void* value, Ahead& to) const override {
    if constexpr (!std::is_same_v<T, bool>)
      for (const T& each : *static_cast<const List*>(value)) typeOf<T>().readAhead(&each, to);
  }
  bool hasRefs() const override { return typeOf<T>().hasRefs(); }
  void redirect(void* value) const override {
    if constexpr (!std::is_same_v<T, bool>)
      for (T& each : *static_cast<List*>(value)) typeOf<T>().redirect(&each);
  }
};

template <class K, class V>
class MapType : public Type {
 public:
  using Map = std::map<K, V>;
  void read(void* to, const Json& from, Reader& reader) const override {
    Map& map = *static_cast<Map*>(to);
    map.clear();
    jsonEachMember(from, reader, [&](const std::string& name, const Json& value) {
      reader.place.push_back(name);
      K key{};
      if (typeOf<K>().fromKey(&key, name, reader))
        typeOf<V>().read(&map[key], value, reader);
      else
        reader.problem("\"" + name + "\" can't be a key here");
      reader.place.pop_back();
    });
  }
  void write(const void* from, Json& to, JsonStyle style) const override {
    jsonMakeObject(to);
    for (auto& [key, value] : *static_cast<const Map*>(from))
      jsonSet(to, typeOf<K>().toKey(&key), [&](Json& slot) { typeOf<V>().write(&value, slot, style); });
  }
  void copy(void* to, const void* from) const override { *static_cast<Map*>(to) = *static_cast<const Map*>(from); }
  void readAhead(const void* value, Ahead& to) const override {
    for (auto& [key, each] : *static_cast<const Map*>(value)) typeOf<V>().readAhead(&each, to);
  }
  bool isMap() const override { return true; }
  bool hasRefs() const override { return typeOf<V>().hasRefs(); }
  void redirect(void* value) const override {
    for (auto& [key, each] : *static_cast<Map*>(value)) typeOf<V>().redirect(&each);
  }
};

// A record that several holders share once the game runs. A copied tree gets records of its own.
template <class T>
class SharedType : public Type {
 public:
  using Pointer = std::shared_ptr<T>;
  void read(void* to, const Json& from, Reader& reader) const override {
    Pointer& pointer = *static_cast<Pointer*>(to);
    pointer = jsonIsNull(from) ? nullptr : std::make_shared<T>();
    if (pointer) typeOf<T>().read(pointer.get(), from, reader);
  }
  void write(const void* from, Json& to, JsonStyle style) const override {
    if (auto& pointer = *static_cast<const Pointer*>(from)) typeOf<T>().write(pointer.get(), to, style);
  }
  void copy(void* to, const void* from) const override {
    const Pointer& pointer = *static_cast<const Pointer*>(from);
    *static_cast<Pointer*>(to) = pointer ? std::make_shared<T>(*pointer) : nullptr;
  }
  void readAhead(const void* value, Ahead& to) const override {
    if (auto& pointer = *static_cast<const Pointer*>(value)) typeOf<T>().readAhead(pointer.get(), to);
  }
  bool hasRefs() const override { return typeOf<T>().hasRefs(); }
  void redirect(void* value) const override {
    if (auto& pointer = *static_cast<Pointer*>(value)) typeOf<T>().redirect(pointer.get());
  }
};

template <class T>
class OptionalType : public Type {
 public:
  using Value = std::optional<T>;
  void read(void* to, const Json& from, Reader& reader) const override {
    Value& value = *static_cast<Value*>(to);
    value.reset();
    if (!jsonIsNull(from)) typeOf<T>().read(&value.emplace(), from, reader);
  }
  void write(const void* from, Json& to, JsonStyle style) const override {
    if (auto& value = *static_cast<const Value*>(from)) typeOf<T>().write(&*value, to, style);
  }
  void copy(void* to, const void* from) const override { *static_cast<Value*>(to) = *static_cast<const Value*>(from); }
  void readAhead(const void* value, Ahead& to) const override {
    if (auto& optional = *static_cast<const Value*>(value)) typeOf<T>().readAhead(&*optional, to);
  }
};

// Pictures, sounds, templates and the like: a handle that is made from a resource path, and checked to exist when an asset names it.
template <class T>
concept AssetHandle = requires(T t, std::string_view path) {
  { T::named(path) } -> std::same_as<T>;
  { T::exists(path) } -> std::same_as<bool>;
  {t.path()};
};
void readAssetPath(const Json&, Reader&, const char* kind, bool (*exists)(std::string_view), std::string& path);
void writeText(const std::string&, Json&);
void addAhead(Ahead&, const char* kind, std::string_view path, std::function<void(Ahead&)> read);
template <AssetHandle T>
class AssetType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override {
    std::string path;
    readAssetPath(from, reader, T::kKind, T::exists, path);
    *static_cast<T*>(to) = path.empty() ? T{} : T::named(path);
  }
  void write(const void* from, Json& to, JsonStyle) const override { writeText(std::string(static_cast<const T*>(from)->path()), to); }
  void copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
  size_t plainSize() const override { return std::is_trivially_copyable_v<T> ? sizeof(T) : 0; }
  void readAhead(const void* value, Ahead& to) const override {
    if constexpr (requires(const T& asset) { asset.readAhead(to); })
      if (const T& asset = *static_cast<const T*>(value)) addAhead(to, T::kKind, asset.path(), [asset](Ahead& to) { asset.readAhead(to); });
  }
};

void readReference(const Type&, void* to, const Json&, Reader&);
bool redirectReference(RefBase&);  // to the copy of what it points to, when that is being copied
Component* firstComponent(Object&, bool (*fits)(Component&));
template <class T>
class RefType : public Type {
 public:
  void read(void* to, const Json& from, Reader& reader) const override { readReference(*this, to, from, reader); }
  void write(const void*, Json&, JsonStyle) const override {}
  void copy(void* to, const void* from) const override { *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from); }
  size_t plainSize() const override { return sizeof(Ref<T>); }
  bool hasRefs() const override { return true; }
  bool isRef() const override { return true; }
  void redirect(void* value) const override { redirectReference(*static_cast<Ref<T>*>(value)); }
  bool bind(void* to, Object& target) const override {
    if constexpr (std::is_same_v<T, Object>) {
      *static_cast<Ref<Object>*>(to) = &target;
      return true;
    } else {
      Component* found = firstComponent(target, [](Component& c) { return dynamic_cast<T*>(&c) != nullptr; });
      if (found) *static_cast<Ref<T>*>(to) = dynamic_cast<T*>(found);
      return found != nullptr;
    }
  }
};

template <class T>
class PartType : public RefType<T> {
 public:
  bool isPart() const override { return true; }
};

template <class T>
struct TypeFor {
  static_assert(std::is_class_v<T>, "files can't hold this type");
  using type = RecordType<T>;
};
template <class T>
requires std::is_enum_v<T>
struct TypeFor<T> {
  using type = EnumType<T>;
};
template <AssetHandle T>
struct TypeFor<T> {
  using type = AssetType<T>;
};
template <class T>
struct TypeFor<std::vector<T>> {
  using type = ListType<T>;
};
template <class K, class V>
struct TypeFor<std::map<K, V>> {
  using type = MapType<K, V>;
};
template <class T>
struct TypeFor<std::shared_ptr<T>> {
  using type = SharedType<T>;
};
template <class T>
struct TypeFor<std::optional<T>> {
  using type = OptionalType<T>;
};
template <class T>
struct TypeFor<Ref<T>> {
  using type = RefType<T>;
};
template <class T>
struct TypeFor<Part<T>> {
  using type = PartType<T>;
};

struct LayerMask;
#define PLAIN_TYPES(X) \
  X(bool) X(int) X(unsigned) X(int64_t) X(uint8_t) X(float) X(double) X(std::string) X(vec2) X(vec3) X(vec4) X(Color) X(Box) X(LayerMask)
#define PLAIN_TYPE_FOR(T)      \
  template <>                  \
  struct TypeFor<T> {          \
    using type = PlainType<T>; \
  };
PLAIN_TYPES(PLAIN_TYPE_FOR)
#undef PLAIN_TYPE_FOR

template <class T>
const Type& typeOf() {
  static const typename TypeFor<T>::type type;
  return type;
}

// --- the lists themselves ----------------------------------------------------------------------------------------------------------------
template <class Class, auto Member>
void* placeInRecord(void* owner) {
  return &(static_cast<Class*>(owner)->*Member);
}

#define LIST_PARENS ()
#define LIST_EXPAND(...) LIST_EXPAND4(LIST_EXPAND4(LIST_EXPAND4(LIST_EXPAND4(__VA_ARGS__))))
#define LIST_EXPAND4(...) LIST_EXPAND3(LIST_EXPAND3(LIST_EXPAND3(LIST_EXPAND3(__VA_ARGS__))))
#define LIST_EXPAND3(...) LIST_EXPAND2(LIST_EXPAND2(LIST_EXPAND2(LIST_EXPAND2(__VA_ARGS__))))
#define LIST_EXPAND2(...) LIST_EXPAND1(LIST_EXPAND1(LIST_EXPAND1(LIST_EXPAND1(__VA_ARGS__))))
#define LIST_EXPAND1(...) __VA_ARGS__
#define LIST_EACH(macro, cls, ...) __VA_OPT__(LIST_EXPAND(LIST_STEP(macro, cls, __VA_ARGS__)))
#define LIST_STEP(macro, cls, first, ...) macro(cls, first) __VA_OPT__(LIST_AGAIN LIST_PARENS(macro, cls, __VA_ARGS__))
#define LIST_AGAIN() LIST_STEP
#define LIST_JOIN2(a, b) a##b
#define LIST_JOIN(a, b) LIST_JOIN2(a, b)
#define LIST_UNIQUE(name) [[maybe_unused]] static const int LIST_JOIN(name, __COUNTER__)

#define RECORD_FIELD(cls, f) Field{#f, &typeOf<decltype(cls::f)>, &placeInRecord<cls, &cls::f>},
#define RECORD(cls, ...) LIST_UNIQUE(record_) = registerRecord(typeid(cls), #cls, {LIST_EACH(RECORD_FIELD, cls, __VA_ARGS__)});

// ENUM(Fill, right, left) names an enum's values. ENUM_LIST(RewardType, REWARD_TYPES) takes them from the macro that the enum itself is
// written with.
#define ENUM_VALUE(cls, v) (long long)cls::v,
#define ENUM(cls, ...) LIST_UNIQUE(enum_) = registerEnum(typeid(cls), #__VA_ARGS__, {LIST_EACH(ENUM_VALUE, cls, __VA_ARGS__)});
#define ENUM_TEXT(cls, ...) LIST_UNIQUE(enum_) = registerEnumList(typeid(cls), #__VA_ARGS__);
#define ENUM_LIST(cls, list) ENUM_TEXT(cls, list)
