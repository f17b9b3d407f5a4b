/*
 * Places 1 to 3 show their cup in the row's "Medal" child, which must exist; others, such as 0 or
 * 4, hide it.
 */
#include "ui/medal.h"

#include "engine/ui/image.h"

bool showMedal(Object& row, int place) {
  static constexpr const char* kCups[] = {"Icons/trophy", "Icons/trophy-silver", "Icons/trophy-bronze"};
  bool first = place >= 1 && place <= int(std::size(kCups));
  Object& medal = *row.child("Medal");
  medal.setActive(first);
  if (first) medal.get<Image>()->picture = Picture::named(kCups[place - 1]);
  return first;
}
