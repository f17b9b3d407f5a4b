// Quests of timed events, and what they have in common with the tasks of the tank pass.
#pragma once
#include "data/event_tasks.h"
#include "menus/quests/quest_row.h"

struct EventData;
class RecycleList;

// With its text, its picture and, while it counts, the way to where it is done. How far it is stays to be told.
ShownQuest questOf(const EventData& event, ETaskName task, const std::string& text, int require);
void showQuests(RecycleList& list, std::vector<ShownQuest> quests, Component& listener);  // what can be claimed first

class EventQuestUI : public Component {
 public:
  Ref<RecycleList> holdQuest;
  Ref<Label> how;

  void Show(int eventId);
  void Refresh();
  void onStart() override;

  static std::vector<const struct EventQuest*> of(const EventData& event);  // that this player can do
  static bool waits(const EventData& event);

 private:
  int id = 0;
};
