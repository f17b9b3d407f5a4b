// The player himself: his name, his portrait and its frame, and how far he has come.
#pragma once
#include "ui/ui_base.h"

class CopyList;
class Image;
class Label;
class Tabs;

class ProfileUI : public UIBase {
 public:
  Ref<Label> playerNameText, starText, powerText, militaryText, rankCommander, txtStar;
  Ref<Image> militaryIcon, avatar, frame;
  Ref<Button> infoMilitary, nameEdit, avatarButton, btnLogin, btnSynData, btnSaveCache;
  Ref<Object> userInfo, avatarPopup;  // one of them shows
  Ref<Tabs> kinds;                    // portraits, frames
  Ref<CopyList> choices;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override { Refresh(); }
  void Back() override;

 private:
  void Refresh();
  void choose(bool open);
  void showChoices();
  void OnSelectClick(int i);
  void onClickSaveCache();
};
