// The campaign as a map: a chapter of eight levels at a time, its star chests, and a panel that starts a level.
#pragma once
#include "base/saved.h"
#include "ui/ui_base.h"

class Image;
class Label;
class LevelSltPopup;
class MapLevel;
class RecycleList;
struct Tank;

class AdventureMapUI : public UIBase {
 public:
  Ref<Image> map;
  Ref<Label> chapterName, position, chestText;
  std::vector<Ref<MapLevel>> levelStlBtns;
  Ref<Button> btnLeft, btnRight, btnList, btnChest, btnPlay;
  Ref<Object> chestGlow, chapterList;
  Ref<RecycleList> chapters;
  Ref<LevelSltPopup> popup;

  static Saved<int> ChapterChestClaim(int chapter) { return {"chapter_chest_claim_key_" + std::to_string(chapter), 0}; }

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void Back() override;
  void ShowPopup(int level, const Tank* with = nullptr);  // from which it can be fought; none: with the tank that he drives

 private:
  void SetChapter(int chapter);
  void SetUpBtn(MapLevel& button, int level);
  void OnClickListChapter();
  void OnClickChest();

  int currentChapter = -1;
};
