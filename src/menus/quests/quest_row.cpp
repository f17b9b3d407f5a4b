/*
 * Draws one quest or one chest from plain values and leaves the claiming to a callback from the
 * screen. The cells are used again for other quests, so show() drops the old click listeners
 * before adding new ones. A claim on a row first sends a copy of the reward flying up the
 * listener's screen, then runs the callback. A chest either claims or opens the shared preview for
 * a short while.
 */
#include "menus/quests/quest_row.h"

#include "base/numbers.h"
#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "engine/ui/rect.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"

COMPONENT(QuestRow, Component, gifts, about, count, number, fill, picture, points, ready, done, claim, go)
COMPONENT(QuestChest, Component, number, glow, done)

// The row itself shows another quest at once.
static void rise(Rect& from, const Gifts& gifts, Object& screen) {
  constexpr float kWay = 320, kSeconds = 0.9f, kFade = 0.35f;
  Object& earned = instantiate(Template::named("Prefabs/UI/Earned"), &screen);
  Rect& rect = *earned.get<Rect>();
  rect.goTo(from.middle());
  earned.get<RewardListUI>()->Initialized(gifts, true);
  slideYTo(rect, rect.at.y + kWay, kSeconds).realTime();
  // The fade waits 0.55 s and ends with the rise at 0.9 s; its end destroys the copy, which
  // nothing else removes.
  fadeTo(*earned.get<Group>(), 0, kFade).delay(kSeconds - kFade).realTime().onEnd([&earned] { destroy(earned); });
}

// 99,999 is still written in full; shortening begins at 100,000.
static std::string counted(int number) { return number < 100'000 ? std::to_string(number) : shortNumber(number); }

void QuestRow::show(const ShownQuest& quest, Component& listener) {
  int progress = quest.open ? std::clamp(quest.progress, 0, quest.require) : quest.require;  // a claimed place in a ranking may be lost
  gifts->Initialized(quest.gifts, false, !quest.open);
  picture->picture = quest.picture;
  if (quest.text.empty())
    UIExtention::SetText(about.get(), quest.description, {counted(quest.require)});
  else
    about->text = quest.text;
  // require must be above zero, as it divides here: 3 of 4 fills 0.75.
  fill->amount = float(progress) / float(quest.require);
  if (progress == quest.require)
    UIExtention::SetText(count.get(), "Complete");
  else
    UIExtention::SetValue(count.get(), counted(progress) + "/" + counted(quest.require));
  points->setActive(quest.points > 0);
  number->text = "+" + std::to_string(quest.points);
  ready->setActive(quest.ready());
  done->setActive(!quest.open);
  bool leads = quest.open && !quest.ready() && quest.go;
  go->object->setActive(leads);
  go->click.clear();
  go->click.listen(listener, [quest] { quest.go(); });
  // An unfinished quest shows a disabled claim button, unless go takes its place or the event is
  // over.
  claim->object->setActive(quest.ready() || (quest.open && !leads && !quest.over));
  claim->interactable = quest.ready();
  claim->click.clear();
  claim->click.listen(listener, [this, quest, &listener] {
    rise(*gifts->get<Rect>(), quest.gifts, *listener.object);
    quest.claim();
  });
}
void sortQuests(std::vector<ShownQuest>& quests) {
  // Ready is 0, open 1, claimed 2; the stable sort keeps the given order within a rank.
  auto rank = [](const ShownQuest& quest) { return quest.ready() ? 0 : quest.open ? 1 : 2; };
  std::stable_sort(quests.begin(), quests.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });
}

void QuestChest::show(int require, bool reached, bool open, const Gifts& gifts, Object& preview, std::function<void()> claim,
                      Component& listener) {
  bool ready = reached && open;
  number->text = std::to_string(require);
  glow->setActive(ready);
  done->setActive(reached && !open);
  Button& button = *get<Button>();
  button.click.clear();
  button.click.listen(listener, [this, ready, open, gifts, claim, &preview, &listener] {
    constexpr float kShown = 3, kEach = 140, kEdges = 80;
    constexpr vec2 kAbove{0, 180};
    if (ready) return claim();
    preview.setActive(true);
    // Three gifts make it 80 + 3 * 140 = 500 wide.
    preview.get<Rect>()->size.x = kEdges + kEach * float(gifts.size());
    preview.get<Rect>()->goTo(get<Rect>()->middle() + kAbove);
    preview.child("Gifts")->get<RewardListUI>()->Initialized(gifts, false, !open);
    // Without this the timer of an earlier tap would close the new preview too soon.
    listener.cancel("Preview");
    listener.later("Preview", kShown, [&preview] { preview.setActive(false); });
  });
}
