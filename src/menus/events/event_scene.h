// The event that is open in the hub: its picture, time and currency, and what can be reached or swapped in it.
#pragma once
#include "engine/core/object.h"
#include "events/event_data.h"

class Button;
class EventMilestone;
class EventOffer;
class Image;
class Label;
class RecycleList;
class SkeletonView;

class EventSceneUI : public Component {
 public:
  Ref<Label> eventName, eventTime, description, valueCollectionTxt;
  Ref<Image> picture, iconEventCollection;
  Ref<SkeletonView> previewGraphic;
  Ref<RecycleList> fillRewards, exchangeRewards;
  Ref<Object> sceneEvent, sceneNotEvent;

  void Init(int eventId);  // 0: none
  void RefreshEvent();
  void onFrame(float) override;

 private:
  void preview(const EventData& event);
  void FillEventGiftUI(EventMilestone& row, const EventData& event, int index);
  void ExchangeEventGiftUI(EventOffer& row, const EventData& event, int index);
  int id = 0;
};
