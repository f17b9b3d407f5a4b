// The settings store by key, and the vibration switch. What always has the same key is better a Saved<T>.
#pragma once
#include "base/saved.h"

class PlayerPrefsBase {
 public:
  static PlayerPrefsBase& Instance() {
    static PlayerPrefsBase one;
    return one;
  }
  int getInt(const std::string& key, int initial) const { return saved::read(key, initial); }
  void setInt(const std::string& key, int value) const { saved::write(key, value); }
  float getFloat(const std::string& key, float initial) const { return saved::read(key, initial); }
  void setFloat(const std::string& key, float value) const { saved::write(key, value); }
  std::string getString(const std::string& key, const std::string& initial) const { return saved::read(key, initial); }
  void setString(const std::string& key, const std::string& value) const { saved::write(key, value); }
  bool HasKey(const std::string& key) const { return saved::exists(key); }
};

namespace PlayerPrefsUtil {
inline const Saved<int> VibrateSetting{"key_config_vibrate", 1};  // 1 on, 0 off
}
