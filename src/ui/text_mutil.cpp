/*
 * Ties labels to translated texts: a TextMutil keeps key, capitals and values, and fills its label
 * again whenever the language changes. SetText() adds one where needed, while SetValue() empties
 * its key so that a plain value stays.
 */
#include "ui/text_mutil.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/label.h"

COMPONENT(TextMutil, Component, key, stateCap, stateFormat, objectFormat)

void TextMutil::onCreate() {
  setText();
  MutilLanguage::Instance().OnChange.listen(*this, [this] { setText(); });
}
bool TextMutil::setText() {
  Label* label = get<Label>();
  if (key.empty() || !label) return false;
  label->text = MutilLanguage::getStringWithKey(key, stateCap, stateFormat, objectFormat);
  return true;
}

void UIExtention::SetValue(Label* label, const std::string& value, float sizeRate) {
  if (!label) return logWarning("trokit: ex=there is no label for \"" + value + "\"");
  if (TextMutil* text = label->get<TextMutil>()) text->key.clear();  // it must not fill the label again
  label->sizeRate = sizeRate;
  label->text = value;
}
void UIExtention::SetText(Label* label, const std::string& key, const std::vector<std::string>& values, StateCapText cap, float sizeRate) {
  // An empty key leaves the label as it was.
  if (key.empty()) return;
  if (!label) return logWarning("trokit: ex=there is no label for the text " + key);
  TextMutil* text = label->get<TextMutil>();
  if (!text) text = &label->object->add<TextMutil>();
  text->key = key;
  text->stateCap = cap;
  text->stateFormat = values.empty() ? FormatText::None : FormatText::F_String;
  text->objectFormat = values;
  label->sizeRate = sizeRate;
  // Only now, with all fields set, as setText() reads them.
  text->setText();
}
void UIExtention::SetTimeSince(Label* label, int64_t time) {
  // In milliseconds, and a time in the future counts as 0; a difference of 3725000 reads
  // 01h:02m:05s.
  int64_t since = std::max<int64_t>(0, clocks().utc - time), seconds = since / 1000;
  char today[40];
  std::snprintf(today, sizeof today, "%02dh:%02dm:%02ds", int(seconds / 3600), int(seconds / 60 % 60), int(seconds % 60));
  SetText(label, "Time_remain_history_cm", {since < kDay ? today : timeLeftText(since)});
}
