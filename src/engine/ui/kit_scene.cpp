// Brings the kit's scene to life; also an example of how a screen uses the widgets.
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "engine/ui/slider.h"

namespace {
// onCreate ties the widgets to what they do, and onStart then fills the lists and the health bar.
class KitScene : public Component {
 public:
  Ref<Counter> energy, gold, gems;
  Ref<Button> play, buy;
  Ref<Slider> volume;
  Ref<RecycleList> list, store;
  Ref<Object> health, popup, toast;

  void onCreate() override;
  void onStart() override;

 private:
  void say(const std::string& text);
  void showHealth(float part);
  void fillRow(Object& row, int index);
  Tween toastMotion;
};

void KitScene::onCreate() {
  // Each plus raises its own counter by half and 10 more: 100 becomes 160.
  for (Counter* counter : {energy.get(), gold.get(), gems.get()})
    counter->plus->click.listen(*this, [counter] { counter->set(counter->amount * 3 / 2 + 10); });
  play->click.listen(*this, [this] { popup->setActive(true); });
  // 150 gems become 30; with fewer than 120 nothing is taken and the toast says why.
  buy->click.listen(*this, [this] { gems->amount >= 120 ? gems->set(gems->amount - 120) : say("Not enough gems"); });
  for (const char* name : {"Watch", "Refuse", "Confirm", "SoldOut", "Settings", "Mail", "Guild", "Trophy", "Home"})
    for (Button* button : object->all<Button>())
      if (button->object->name == name)
        button->click.listen(*this, [this, name, button] {
          // Read at the tap, not when the listener is added, so the toast shows the label's
          // present text. A button without a label gives its object's name.
          auto label = button->object->getInChildren<Label>();
          say("You pressed " + (label ? label->text : name));
        });
  for (const char* name : {"Frame/Close", "Frame/Buttons/No", "Frame/Buttons/Yes"})
    popup->child(name)->get<Button>()->click.listen(*this, [this] { popup->setActive(false); });
  // A second listener on Yes, beside the one above that closes the popup.
  popup->child("Frame/Buttons/Yes")->get<Button>()->click.listen(*this, [this] { gems->set(gems->amount + 50); });
  volume->changed.listen(*this, [this](float value) { showHealth(value); });
  // Both fill functions are set before onStart shows the lists.
  list->fill = [this](Object& row, int index) { fillRow(row, index); };
  store->fill = [](Object& cell, int index) {
    const char* icons[] = {"Icons/gold", "Icons/energy", "Icons/gem", "Icons/chest", "Icons/rocket", "Icons/shield", "Icons/gift"};
    // The remainder keeps the cast within the six ranks: cells 0, 1, 2 get grey, red, orange.
    cell.get<RewardCell>()->set(Picture::named(icons[index % 7]), "x" + std::to_string(index + 1), Rank(index * 5 % 6));
  };
}

void KitScene::onStart() {
  list->show(100);
  store->show(60);
  // Otherwise the bar follows only the slider's changed event, so it needs its first value here.
  showHealth(volume->value);
}

void KitScene::showHealth(float part) {
  health->child("Fill")->get<Image>()->amount = part;
  // A part of 0.25 reads "500 / 2000".
  health->child("Text")->get<Label>()->text = std::to_string(std::lround(part * 2000)) + " / 2000";
}

void KitScene::say(const std::string& text) {
  // Off and on again, so that a toast still showing becomes active anew and whatever pops in on
  // that starts over.
  toast->setActive(false);
  toast->setActive(true);
  toast->child("Text")->get<Label>()->text = text;
  Rect& rect = rectOf(*toast);
  Group& group = *toast->get<Group>();
  // The last message's fade would otherwise go on paling this one, and its onEnd would hide it too
  // early.
  toastMotion.stop();
  rect.at.y = -30;
  // The last fade may have left it at 0.
  group.alpha = 1;
  slideYTo(rect, 60, 0.2f).ease(Ease::OutBack).realTime();
  // Stays for 1.5 seconds, fades in 0.3, and only then is switched off.
  toastMotion = fadeTo(group, 0, 0.3f).delay(1.5f).realTime().onEnd([this] { toast->setActive(false); });
}

void KitScene::fillRow(Object& row, int index) {
  static const char* icons[] = {"Icons/star", "Icons/trophy", "Icons/boss", "Icons/garage", "Icons/flame"};
  static const char* names[] = {"Earn stars", "Win battles", "Beat a boss", "Upgrade", "Burn tanks"};
  // Sample progress from 0 to 10: row 0 has 10, row 1 has 17 % 11 = 6.
  int done = (index * 7 + 10) % 11;
  row.child("Icon")->get<Image>()->picture = Picture::named(icons[index % 5]);
  row.child("Name")->get<Label>()->text = std::string(names[index % 5]) + " " + std::to_string(index + 1);
  row.child("Bar/Fill")->get<Image>()->amount = done / 10.0f;
  row.child("Bar/Text")->get<Label>()->text = std::to_string(done) + " / 10";
  Button& claim = *row.child("Claim")->get<Button>();
  // Full in rows 0, 11, 22 and so on; the others show the disabled button.
  claim.interactable = done == 10;
  // Rows are filled again for other indices. Without this, a tap would also claim the rewards the
  // row stood for before.
  claim.click.clear();
  claim.click.listen(*this, [this, index] { say("Reward " + std::to_string(index + 1) + " claimed"); });
}
}  // namespace
COMPONENT(KitScene, Component, energy, gold, gems, play, buy, volume, list, store, health, popup, toast)
