// Fills the label on its object from a text's key, and again when the language changes.
#pragma once
#include "engine/core/object.h"
#include "sdk/languages.h"

class Label;

class TextMutil : public Component {
 public:
  std::string key;
  StateCapText stateCap = StateCapText::None;
  FormatText stateFormat = FormatText::None;
  std::vector<std::string> objectFormat;  // what its places are filled with

  bool setText();  // false without a key
  void onCreate() override;
};

// How all screens write their texts. A failure is logged and leaves the text as it was; so does an empty key.
namespace UIExtention {
void SetValue(Label* label, const std::string& value, float sizeRate = 1);
void SetText(Label* label, const std::string& key, const std::vector<std::string>& values = {}, StateCapText cap = StateCapText::None,
             float sizeRate = 1);
void SetTimeSince(Label* label, int64_t time);  // 2d:8h ago, 07h:05m:09s ago
}  // namespace UIExtention
