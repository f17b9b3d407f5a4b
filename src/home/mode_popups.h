// Tells of a way to play that has just opened, and leads there.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;
struct UnlockObject;

class FeatureUnlockUI : public UIBase {
 public:
  Ref<Button> confirm;
  Ref<Image> iconImg;
  Ref<Label> tileText, descText;

  static bool waits();  // something has opened that the player wasn't told of
  static void tell();

  void Initialized(const UnlockObject& unlocked, std::function<void()> onConfirm);
  void OnClickConfirm();
  void SetUp() override;

 private:
  const UnlockObject* unlockObject = nullptr;  // of the table, which stays
  std::function<void()> confirmCb;
};
