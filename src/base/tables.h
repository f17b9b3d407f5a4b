// Keyed tables: a row has a key and a chance, a group holds rows, a controller holds groups. Setup indexes by key (the first row of a key
// wins) and sorts by chance; `change` is then the upper bound, in percent, of the rolls that choose a row. An absent key gives any row.
// Rows may be plain records or pointers to components in a scene.
#pragma once
#include <map>
#include <stdexcept>

#include "base/lists.h"

namespace tables {
template <class Row>
auto& row(Row& r) {
  if constexpr (requires { *r; })
    return *r;
  else
    return r;
}
template <class List>
auto& any(List& list) {
  if (list.empty()) throw std::out_of_range("a table without rows");
  return list[playRandom().range(0, int(list.size()))];
}
// The first whose bound lies above the roll; none takes it: the first of all.
template <class List>
auto& byChance(List& list) {
  if (list.empty()) throw std::out_of_range("a table without rows");
  float roll = playRandom().range(0.0f, 100.0f);
  for (auto& each : list)
    if (row(each).change > roll) return each;
  return list[0];
}
template <class List>
void sortByChance(List& list) {
  SortCtrl::Sort(list, [](auto& a, auto& b) { return row(a).change <= row(b).change; });
}
}  // namespace tables

template <class Key>
struct BData {
  Key dataType{};
  float change = 0;
};

template <class Row, class Key, class GroupKey>
class BDataGroup {
 public:
  GroupKey groupType{};
  float change = 0;
  std::vector<Row> initDataGroup;

  // Idempotent: a second call finds every key and the order as they are.
  void Setup() {
    std::vector<Key> authored;
    for (Row& r : initDataGroup) authored.push_back(tables::row(r).dataType);
    std::vector<Row> before = initDataGroup;
    tables::sortByChance(initDataGroup);
    if (!index.empty()) return;
    for (size_t i = 0; i < before.size(); ++i) index.try_emplace(authored[i], std::move(before[i]));
  }
  Row& GetData(Key key) {
    auto found = index.find(key);
    return found == index.end() ? GetDataRandom() : found->second;
  }
  bool Has(Key key) const { return index.contains(key); }
  Row& GetDataRandom() { return tables::any(initDataGroup); }

 private:
  std::map<Key, Row> index;
};

template <class Group, class GroupKey>
class BDataCtrl {
 public:
  std::vector<Group> initListGroup;

  void Setup() {
    for (Group& group : initListGroup) group.Setup();
    std::vector<Group> before = initListGroup;
    tables::sortByChance(initListGroup);
    if (!index.empty()) return;
    for (Group& group : before) index.try_emplace(group.groupType, std::move(group));
  }
  Group& GetDataGroup(GroupKey key) {
    auto found = index.find(key);
    return found == index.end() ? GetDataGroupRanddom() : found->second;
  }
  bool Has(GroupKey key) const { return index.contains(key); }
  Group& GetDataGroupRanddom() { return tables::any(initListGroup); }

 private:
  std::map<GroupKey, Group> index;
};
