// Where something waits for the player that costs nothing: a gift, a free turn, a letter. Each feature enters its own test; the tabs and
// buttons that lead there ask.
//   static const EnterBadge entered(UIName::MAIL, [] { return mailData().CheckMailIsRead(); });
#pragma once
#include <functional>

#include "ui/ui_name.h"

bool hasBadge(UIName screen);  // never one that isn't built
bool badgesChanged();          // since the last call: time alone brings some

struct EnterBadge {
  EnterBadge(UIName screen, std::function<bool()> waits);
};
