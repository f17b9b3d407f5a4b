// Sorting and shuffling, in the way that the game's tables and lists rely on.
#pragma once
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
};
