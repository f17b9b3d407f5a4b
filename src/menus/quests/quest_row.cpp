#include "menus/quests/quest_row.h"

#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "engine/ui/rect.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"

// The row itself shows another quest at once.
static void rise(Rect& from, const Gifts& gifts, Object& screen) {
  constexpr float kWay = 320, kSeconds = 0.9f, kFade = 0.35f;
  Object& earned = instantiate(Template::named("Prefabs/UI/Earned"), &screen);
  Rect& rect = *earned.get<Rect>();
  rect.goTo(from.middle());
  earned.get<RewardListUI>()->Initialized(gifts, true);
  slideYTo(rect, rect.at.y + kWay, kSeconds).realTime();
  fadeTo(*earned.get<Group>(), 0, kFade).delay(kSeconds - kFade).realTime().onEnd([&earned] { destroy(earned); });
}

void showQuest(Object& row, const ShownQuest& quest, Component& listener) {
  int progress = std::clamp(quest.progress, 0, quest.require);
  row.child("Gifts")->get<RewardListUI>()->Initialized(quest.gifts, false);
  UIExtention::SetText(row.child("About")->get<Label>(), quest.description, {std::to_string(quest.require)});
  row.child("Bar/Fill")->get<Image>()->amount = float(progress) / float(quest.require);
  Label* count = row.child("Bar/Text")->get<Label>();
  if (progress == quest.require)
    UIExtention::SetText(count, "Complete");
  else
    UIExtention::SetValue(count, std::to_string(progress) + "/" + std::to_string(quest.require));
  row.child("Points")->setActive(quest.points > 0);
  row.child("Points/Number")->get<Label>()->text = "+" + std::to_string(quest.points);
  row.child("Ready")->setActive(quest.ready());
  row.child("Done")->setActive(!quest.open);
  Button& claim = *row.child("Claim")->get<Button>();
  claim.object->setActive(quest.open);
  claim.interactable = quest.ready();
  claim.click.clear();
  claim.click.listen(listener, [quest, &row, &listener] {
    rise(*row.child("Gifts")->get<Rect>(), quest.gifts, *listener.object);
    quest.claim();
  });
}
void sortQuests(std::vector<ShownQuest>& quests) {
  auto rank = [](const ShownQuest& quest) { return quest.ready() ? 0 : quest.open ? 1 : 2; };
  std::stable_sort(quests.begin(), quests.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });
}

void showChest(Object& chest, int require, bool reached, bool open, const Gifts& gifts, Object& preview, std::function<void()> claim,
               Component& listener) {
  bool ready = reached && open;
  chest.child("Number")->get<Label>()->text = std::to_string(require);
  chest.child("Glow")->setActive(ready);
  chest.child("Done")->setActive(reached && !open);
  Button& button = *chest.get<Button>();
  button.click.clear();
  button.click.listen(listener, [ready, gifts, claim, &chest, &preview, &listener] {
    constexpr float kShown = 3, kEach = 140, kEdges = 80;
    constexpr vec2 kAbove{0, 180};
    if (ready) return claim();
    preview.setActive(true);
    preview.get<Rect>()->size.x = kEdges + kEach * float(gifts.size());
    preview.get<Rect>()->goTo(chest.get<Rect>()->middle() + kAbove);
    preview.child("Gifts")->get<RewardListUI>()->Initialized(gifts, false);
    listener.cancel("Preview");
    listener.later("Preview", kShown, [&preview] { preview.setActive(false); });
  });
}
