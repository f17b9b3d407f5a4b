// The vibration switch.
#pragma once
#include "base/saved.h"

namespace PlayerPrefsUtil {
inline const Saved<int> VibrateSetting{"key_config_vibrate", 1};  // 1 on, 0 off
}
