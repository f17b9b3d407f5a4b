// Three prayers a day: for a price, then for a film.
#include "base/numbers.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "guild/benefits.h"
#include "menus/guild/guild_panel.h"
#include "ui/reward_list.h"
#include "ui/reward_popups.h"
#include "ui/text_mutil.h"

class UIGuildPray : public GuildPanel {
 public:
  std::vector<Ref<Object>> listPray;  // by type
  Ref<Label> txtTimeReset;

  void onStart() override;
  void RefreshUI() override;
  void onFrame(float) override;
};
COMPONENT(UIGuildPray, GuildPanel, listPray, txtTimeReset)

static const DataGuildPray& prayerOf(size_t type) {
  return *std::ranges::find(guildTables().prayers, EGuildPrayType(type), &DataGuildPray::type);
}
static void prayAndShow(size_t type, bool byFilm) {
  pray(prayerOf(type), byFilm);
  UIGuild::refresh();
}

void UIGuildPray::onStart() {
  for (size_t i = 0; i < listPray.size(); ++i) {
    listPray[i]->child("Pray")->get<Button>()->click.listen(*this, [i] { prayAndShow(i, false); });
    listPray[i]->child("Film")->get<Button>()->click.listen(*this, [i] { watchFilm("pray_guild", [i] { prayAndShow(i, true); }); });
  }
}
static void show(Object& card, const DataGuildPray& prayer) {
  int paid = prayer.maxPrayInday - GuildManager::prayers(prayer.type, false);
  int films = prayer.maxPrayByAdsInday - GuildManager::prayers(prayer.type, true);
  UIExtention::SetText(card.child("Title")->get<Label>(), prayer.keyTitle);
  card.child("Gifts")->get<RewardListUI>()->Initialized(prayer.resourcesReceived, false);
  Button& button = *card.child("Pray")->get<Button>();
  button.object->setActive(paid > 0);
  button.interactable = mayPray(prayer, false);
  button.object->child("Icon")->get<Image>()->picture = prayer.resourcesNeed.Icon();
  button.object->child("Text")->get<Label>()->text = std::to_string(prayer.resourcesNeed.amount);
  card.child("Film")->setActive(paid <= 0 && films > 0);
  card.child("Done")->setActive(paid <= 0 && films <= 0);
}
void UIGuildPray::RefreshUI() {
  for (size_t i = 0; i < listPray.size(); ++i) show(*listPray[i], prayerOf(i));
}
void UIGuildPray::onFrame(float) {
  std::string left = serverClock::online() ? clockText(kDay - serverClock::now() % kDay) : "----";
  UIExtention::SetText(txtTimeReset.get(), "reset_in_x", {"<color=#67FF34>" + left + "</color>"});
}
