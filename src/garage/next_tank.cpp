/*
 * Shows one tank either with a bar of how much of its price in films, gems or gold is there, or,
 * when wonBy isn't empty, with the text of where it is won.
 */
#include "garage/next_tank.h"

#include "data/data_manager.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/text_mutil.h"

COMPONENT(NextTank, Component, portrait, icon, fill, progress, elsewhere)

void NextTank::show(const Tank& tank, const std::string& wonBy) {
  bool gems = tank.unlockType == UnlockType::GEM, films = tank.unlockType == UnlockType::WATCH_ADS;
  int has = films ? tank.NumberOfAdsView() : gems ? DataManager::GetGem() : DataManager::GetGold();
  portrait->picture = tank.avatar(1);
  icon->picture = Picture::named(films ? "Icons/film" : gems ? "Icons/gem" : "Icons/gold");
  icon->object->setActive(wonBy.empty());
  fill->object->parent()->setActive(wonBy.empty());
  // 150 of 600 fills 0.25; min stops at a full bar, and max keeps a price of 0 from dividing by
  // zero.
  fill->amount = std::min(1.0f, float(has) / float(std::max(1, tank.price)));
  progress->text = std::to_string(std::min(has, tank.price)) + " / " + std::to_string(tank.price);
  elsewhere->object->setActive(!wonBy.empty());
  UIExtention::SetText(elsewhere.get(), wonBy, {std::to_string(tank.island() + 1)});
}
