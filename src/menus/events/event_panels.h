// What lies over the hub of events: the ranking of one, what its places bring, and more of its currency.
#pragma once
#include "engine/core/object.h"

class Button;
class Image;
class Label;
class RecycleList;
class RewardScrollViewCM;

void closes(Component& panel);  // by the button in its frame

class EventRankUI : public Component {
 public:
  Ref<RecycleList> rankScrollView;
  Ref<Object> rankYou, notiRank;

  void Show(int eventId);
  void onStart() override;

 private:
  void Init();
  int crOpentRank = 0;
  bool isLoading = false;
};

class RewardRankEventUI : public Component {
 public:
  Ref<Image> imgAva, imgFrame;
  Ref<Label> txtName, txtRankIndex;
  Ref<RewardScrollViewCM> rewardScrollViewCM;

  void Show(int eventId);
  void onStart() override;
};

class PopupBuyCollectionUI : public Component {
 public:
  std::vector<Ref<Button>> buyBtns;  // one for each pack

  void Show(int eventId);
  void onStart() override;

 private:
  void take(size_t pack);
  int id = 0;
};
