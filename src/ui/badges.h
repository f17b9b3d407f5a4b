// Which screens have something to collect or to see. Each feature enters its own test; the tabs and buttons that lead there ask.
//   static const EnterBadge entered(UIName::MAIL, [] { return mailData().CheckMailIsRead(); });
#pragma once
#include <functional>

#include "ui/ui_name.h"

bool hasBadge(UIName screen);  // never one that isn't built

struct EnterBadge {
  EnterBadge(UIName screen, std::function<bool()> waits);
};
