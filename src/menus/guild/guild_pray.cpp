// Three prayers a day: for a price, then for a film.
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "guild/benefits.h"
#include "menus/guild/guild_panel.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/watch_film.h"

class PrayerCard : public Component {
 public:
  Part<Label> title, price;
  Part<Image> currency;
  Part<RewardListUI> gifts;
  Part<Button> pray, film;
  Part<Object> done;
};
COMPONENT(PrayerCard, Component, title, price, currency, gifts, pray, film, done)

class UIGuildPray : public GuildPanel {
 public:
  // The index of a card in this list is cast to EGuildPrayType, so the order of the cards decides
  // which prayer each one offers.
  std::vector<Ref<PrayerCard>> listPray;  // by type
  Ref<Label> txtTimeReset;

  void onStart() override;
  void RefreshUI() override;
  void onFrame(float) override;
};
COMPONENT(UIGuildPray, GuildPanel, listPray, txtTimeReset)

static const DataGuildPray& prayerOf(size_t type) {
  // Precondition: the table has a prayer for each card's index, since the entry found is used
  // without a check for the end.
  return *std::ranges::find(guildTables().prayers, EGuildPrayType(type), &DataGuildPray::type);
}
// Both ways of praying end here. The refresh comes after the prayer, so the cards are drawn from
// the new counts.
static void prayAndShow(size_t type, bool byFilm) {
  pray(prayerOf(type), byFilm);
  UIGuild::refresh();
}

void UIGuildPray::onStart() {
  for (size_t i = 0; i < listPray.size(); ++i) {
    listPray[i]->pray->click.listen(*this, [i] { prayAndShow(i, false); });
    // The prayer is made in the callback handed to watchFilm, not at the tap itself.
    listPray[i]->film->click.listen(*this, [i] { watchFilm("pray_guild", [i] { prayAndShow(i, true); }); });
  }
}
static void show(PrayerCard& card, const DataGuildPray& prayer) {
  // What is left of today's prayers decides which control shows. With 1 paid prayer and 2 by film,
  // one paid prayer leaves paid 0 and films 2, so the film button takes the place of the price;
  // after two films only the done mark is left.
  int paid = prayer.maxPrayInday - GuildManager::prayers(prayer.type, false);
  int films = prayer.maxPrayByAdsInday - GuildManager::prayers(prayer.type, true);
  UIExtention::SetText(card.title.get(), prayer.keyTitle);
  card.gifts->Initialized(prayer.resourcesReceived, false, paid <= 0 && films <= 0);
  card.pray->object->setActive(paid > 0);
  // While paid prayers are left the button stays in view with its price, but answers taps only if
  // mayPray agrees.
  card.pray->interactable = mayPray(prayer, false);
  card.currency->picture = prayer.resourcesNeed.Icon();
  card.price->text = std::to_string(prayer.resourcesNeed.amount);
  card.film->object->setActive(paid <= 0 && films > 0);
  card.done->setActive(paid <= 0 && films <= 0);
}
void UIGuildPray::RefreshUI() {
  for (size_t i = 0; i < listPray.size(); ++i) show(*listPray[i], prayerOf(i));
}
void UIGuildPray::onFrame(float) {
  UIExtention::SetText(txtTimeReset.get(), "reset_in_x", {"<color=#67FF34>" + serverClock::leftToday() + "</color>"});
}
