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
  Part<Image> frame, portrait, currency;
  Part<Label> name, level;
  Part<CopyList> stars;
  Part<Object> lock, used, next;

  void show(const Tank& tank);
};
COMPONENT(TankTile, Component, frame, portrait, currency, name, level, stars, lock, used, next)

void TankTile::show(const Tank& tank) {
  constexpr int kRow = 5;
  bool owned = tank.isUnlock();
  int count = int(tank.rality) + tank.evolveLevel();
  frame->picture = DataManager::GetFrameCard(tank.rality);
  portrait->picture = tank.avatar(tank.evolveLevel());
  frame->color = portrait->color = owned ? Color() : Color::hex(0x8b92a8);
  UIExtention::SetText(name.get(), tank.name);
  bool gems = tank.unlockType == UnlockType::GEM, forSale = !owned && (gems || tank.unlockType == UnlockType::COIN);
  level->text = owned ? "Lv." + std::to_string(tank.level()) : forSale ? shortNumber(tank.price) : "";
  rectOf(*level->object).at.x = forSale ? 42 : 18;
  currency->object->setActive(forSale);
  currency->picture = Picture::named(gems ? "Icons/gem" : "Icons/gold");
  stars->show(std::min(count, kRow), [&](Object& star, int i) {
    star.get<Image>()->picture = Picture::named(i < count - kRow ? "Icons/star-second" : "Icons/star");
  });
  lock->setActive(!owned);
  used->setActive(&PlayerTank::GetCurrentTank() == &tank);
  next->setActive(PlayerTank::next() == &tank);
}

void TankList::refresh() {
  const std::vector<Tank>& tanks = PlayerTank::all();
  cards->show(int(tanks.size()), [&](Object& card, int i) {
    card.name = tanks[size_t(i)].keyData;
    card.get<TankTile>()->show(tanks[size_t(i)]);
    Button& button = *card.get<Button>();
    button.click.clear();
    button.click.listen(*this, [this, i] { chosen(i); });
  });
}
