// Sorting, shuffling and picking, in the way that the game's tables and lists rely on.
#pragma once
#include <stdexcept>
#include <vector>

#include "engine/core/random.h"

// In place, the last element as pivot. Its comparisons are often "less or equal", which the standard sort must not be given, and the
// order of equal elements is part of the game: tables are looked up in it. Not stable.
struct SortCtrl {
  template <class List, class Before>
  static void Sort(List& list, Before before) {
    sort(list, before, 0, int(std::size(list)) - 1);
  }

 private:
  template <class List, class Before>
  static void sort(List& list, Before& before, int low, int high) {
    while (low < high) {
      int at = low - 1;
      for (int j = low; j < high; ++j)
        if (before(list[j], list[high])) std::swap(list[++at], list[j]);
      std::swap(list[++at], list[high]);
      sort(list, before, low, at - 1);
      low = at + 1;
    }
  }
};

struct S_RandomU {
  // Each place is exchanged with any other of the range, places already done included.
  template <class List>
  static void Shuffle(List& list, int start = 0, int end = -1) {
    int count = int(std::size(list));
    if (end >= count || end < start) end = count - 1;
    start = std::max(0, start);
    for (int i = start; i < end; ++i) std::swap(list[i], list[playRandom().range(start, end + 1)]);
  }
  // One at random, but for those left out; one of several equal elements counts as left out once.
  template <class T>
  static T RandomIgno(std::vector<T> list, const std::vector<T>& leftOut) {
    for (const T& each : leftOut)
      if (auto found = std::find(list.begin(), list.end(), each); found != list.end()) list.erase(found);
    if (list.empty()) throw std::out_of_range("nothing is left to pick from");
    return list[playRandom().range(0, int(list.size()))];
  }
  template <class T>
  static T RandomIgno(std::vector<T> list, const T& leftOut) {
    return RandomIgno(std::move(list), std::vector<T>{leftOut});
  }
};
