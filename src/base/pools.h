// Pools: objects that are hidden and handed out again, the one that waited longest first. Who gets one owns it until he gives it back.
// New ones hang below the pool's own object, unless they are asked for elsewhere.
#pragma once
#include <deque>

#include "engine/core/need.h"
#include "engine/core/template.h"

template <class T>
class Pooled {
 public:
  T& get(const Template& prefab, Object& holder, Object* parent) {
    while (!waiting.empty()) {
      Ref<T> oldest = waiting.front();
      waiting.pop_front();
      if (!oldest) continue;  // it went with the object that it hung on
      if (parent) oldest->object->setParent(parent);
      oldest->object->setActive(true);
      return *oldest;
    }
    Object& made = instantiate(prefab, parent ? parent : &holder);
    made.setActive(true);
    return need<T>(made);
  }
  void giveBack(T& used) {
    used.object->setActive(false);
    if (std::find(waiting.begin(), waiting.end(), &used) == waiting.end()) waiting.push_back(&used);
  }
  void fill(const Template& prefab, Object& holder, int count, bool trim) {
    std::erase_if(waiting, [](const Ref<T>& each) { return !each; });
    while (int(waiting.size()) < count) giveBack(need<T>(instantiate(prefab, &holder)));
    for (; trim && int(waiting.size()) > count; waiting.pop_front()) destroy(*waiting.front()->object);
  }
  int count() const { return int(waiting.size()); }

 private:
  std::deque<Ref<T>> waiting;
};

// COMPONENT(PoolOfSparks, T_Pool<Spark>, prefab, initPrefab)
template <class T>
class T_Pool : public Component {
 public:
  using BaseWithoutFields = Component;

  Template prefab;
  int initPrefab = 0;  // so many wait after ResetPool
  Pooled<T> listPool;

  T& GetPoolObject(Object* parent = nullptr) { return listPool.get(prefab, *object, parent); }
  void Remove(T& used) { listPool.giveBack(used); }
  void ResetPool(bool trim) { listPool.fill(prefab, *object, initPrefab, trim); }
};

// Several pools, each by its key; of two entries with one key the first counts. An unknown key throws.
template <class T, class Key>
struct T_PoolHelper {
  Template prefab;
  Key namePrefabs{};
  int initValue = 0;
  bool hasResetDefault = true;  // ResetPool may remove what is too much
  Pooled<T> listPool;
};
template <class T, class Key>
class T_PoolList : public Component {
 public:
  using BaseWithoutFields = Component;

  std::vector<T_PoolHelper<T, Key>> prefabs;

  T& GetPoolObject(const Key& key, Object* parent = nullptr) {
    auto& pool = at(key);
    return pool.listPool.get(pool.prefab, *object, parent);
  }
  void Remove(const Key& key, T& used) { at(key).listPool.giveBack(used); }
  void ResetPool(const Key& key, bool trim) {
    auto& pool = at(key);
    pool.listPool.fill(pool.prefab, *object, pool.initValue, trim && pool.hasResetDefault);
  }

 private:
  T_PoolHelper<T, Key>& at(const Key& key) {
    for (auto& pool : prefabs)
      if (pool.namePrefabs == key) return pool;
    throw std::out_of_range("no pool has this key");
  }
};
