/*
 * Draws a card for each tank in PlayerTank::all() and hands the index of a tapped one to chosen,
 * which the owner has to set before a tap can arrive. TankList::refresh fills the cards anew and
 * marks the tank to save for, if PlayerTank::next() gives one.
 */
#include "garage/tank_list.h"

#include "base/numbers.h"
#include "data/data_manager.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "ui/text_mutil.h"

COMPONENT(TankList, Component, back, cards)

class TankTile : public Component {
 public:
  Part<Image> frame, portrait;
  Part<Label> name, level;
  Part<CopyList> stars;
  Part<Object> price, lock, used, next, fresh;

  void show(const Tank& tank, bool isNext);  // isNext: to save for

 private:
  void showPrice(const Tank& tank);
};
COMPONENT(TankTile, Component, frame, portrait, name, level, stars, price, lock, used, next, fresh)

void TankTile::show(const Tank& tank, bool isNext) {
  constexpr int kRow = 5;
  bool owned = tank.isUnlock();
  int count = int(tank.rality) + tank.evolveLevel();
  frame->picture = DataManager::GetFrameCard(tank.rality);
  portrait->picture = tank.avatar(tank.evolveLevel());
  frame->color = portrait->color = owned ? Color() : Color::hex(0x8b92a8);
  UIExtention::SetText(name.get(), tank.name);
  UIExtention::SetText(level.get(), "lv_x", {std::to_string(tank.level())});
  level->object->setActive(owned);
  stars->show(std::min(count, kRow), [&](Object& star, int i) {
    // With 7 stars five images show, and the first 7 - 5 = 2 take the second look; with 3 stars
    // three show, all plain.
    star.get<Image>()->picture = Picture::named(i < count - kRow ? "Icons/star-second" : "Icons/star");
  });
  showPrice(tank);
  lock->setActive(!owned);
  used->setActive(&PlayerTank::GetCurrentTank() == &tank);
  next->setActive(isNext);
  fresh->setActive(tank.keyData == PlayerTank::unvisited.get());
}
// Of a tank that the garage itself sells.
void TankTile::showPrice(const Tank& tank) {
  static const std::map<UnlockType, const char*> signs = {
      {UnlockType::COIN, "Icons/gold"}, {UnlockType::GEM, "Icons/gem"}, {UnlockType::WATCH_ADS, "Icons/film"}};
  auto sign = signs.find(tank.unlockType);
  // Tanks won in other ways have no entry in signs and so show no price, as do tanks already
  // owned.
  bool sold = !tank.isUnlock() && sign != signs.end();
  price->setActive(sold);
  if (!sold) return;
  price->child("Icon")->get<Image>()->picture = Picture::named(sign->second);
  // 99999 is written out in full, 100000 goes through shortNumber.
  price->child("Number")->get<Label>()->text = tank.price < 100'000 ? std::to_string(tank.price) : shortNumber(tank.price);
}

void TankList::refresh() {
  const std::vector<Tank>& tanks = PlayerTank::all();
  const Tank* next = PlayerTank::next();
  cards->show(int(tanks.size()), [&](Object& card, int i) {
    card.name = tanks[size_t(i)].keyData;
    card.get<TankTile>()->show(tanks[size_t(i)], next == &tanks[size_t(i)]);
    Button& button = *card.get<Button>();
    // Filling again adds a listener each time, so the old one has to go first or one tap would
    // call chosen repeatedly.
    button.click.clear();
    button.click.listen(*this, [this, i] { chosen(i); });
  });
}
