// The four lines of guild tech, and the next level of the chosen one.
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "guild/benefits.h"
#include "menus/guild/guild_panel.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

class UIGuildTech : public GuildPanel {
 public:
  // A plate's index is cast to EGuildTechType, and the chosen type is used as an index back into
  // this list, so both orders must agree.
  std::vector<Ref<Object>> listTech;  // by type
  Ref<Image> icon;
  Ref<Label> txtDes, txtShortDes, txtLocked, txtValue1, txtValue2, txtPriceRefresh;
  Ref<Object> arrow, highest;
  Ref<RewardListUI> listResourceRequire;
  Ref<Button> btnUpgrade, btnRefresh, btnRefreshFree;

  void onStart() override;
  void Show() override;
  void RefreshUI() override;

 private:
  void choose(EGuildTechType type);
  void upgrade();
  void celebrate();
  void reset(bool free);

  // Which line the lower part of the panel describes. Each opening and each successful reset put
  // it back to AddHP.
  EGuildTechType chosen = EGuildTechType::AddHP;
};
COMPONENT(UIGuildTech, GuildPanel, listTech, icon, txtDes, txtShortDes, txtLocked, txtValue1, txtValue2, txtPriceRefresh, arrow, highest,
          listResourceRequire, btnUpgrade, btnRefresh, btnRefreshFree)

static constexpr const char* kLocked = "previous_guild_tech_reach_least_level_x";

static void say(const char* key, const std::string& value = "") { UIManager::Instance()->uiToast->GetNoti(key, value); }

void UIGuildTech::onStart() {
  for (size_t i = 0; i < listTech.size(); ++i) listTech[i]->get<Button>()->click.listen(*this, [this, i] { choose(EGuildTechType(i)); });
  btnUpgrade->click.listen(*this, [this] { upgrade(); });
  btnRefresh->click.listen(*this, [this] { reset(false); });
  btnRefreshFree->click.listen(*this, [this] {
    // With nothing spent there is nothing to give back, so he isn't even asked.
    if (guildTech::spent().empty()) return;
    // The question may outlast the panel, so the callback holds a Ref and looks whether the panel
    // is still there before it resets.
    confirm("are_you_sure_refresh_guild_tech_first", "", [self = Ref<UIGuildTech>(this)] {
      if (self) self->reset(true);
    });
  });
}
void UIGuildTech::Show() { choose(EGuildTechType::AddHP); }
void UIGuildTech::choose(EGuildTechType type) {
  chosen = type;
  RefreshUI();
}

// --- what they are -----------------------------------------------------------------------------------------------------------------------
static std::string valueText(EGuildTechType type, int level) {
  char text[24];
  // %g drops needless zeros: 2.5 becomes "+2.5%" and 3.0 becomes "+3%". Shield is told in seconds,
  // the other types in percent.
  std::snprintf(text, sizeof text, "+%g%s", double(guildTech::amount(type, level)), type == EGuildTechType::AddShield ? " s" : "%");
  return text;
}
static void showPlate(Object& plate, EGuildTechType type, bool chosen) {
  // A locked line stays in view and can be chosen, but its icon and level are dimmed. What it
  // still needs is told below the plates once it is chosen.
  bool open = GuildManager::levelsToUnlock(type) == 0;
  plate.child("Chosen")->setActive(chosen);
  plate.child("Lock")->setActive(!open);
  plate.child("Icon")->get<Image>()->color = Color::hex(open ? 0xffffff : 0x5f6880);
  Label& level = *plate.child("Level")->get<Label>();
  // The line has one entry of data for each level, so their number is also its highest level:
  // level 3 of 10 entries reads "3/10".
  level.text = std::to_string(guildTech::level(type)) + "/" + std::to_string(guildTech::line(type).data.size());
  level.color = Color::hex(open ? 0x67ff34 : 0xadbab0);
}
static void showPrice(RewardListUI& list, const Gifts& price) {
  // The list has to be filled first, since the loop recolours the cells that this makes, the i-th
  // cell for the i-th part of the price.
  list.Initialized(price, false);
  for (int i = 0; i < int(price.size()); ++i) {
    const GiftData& each = price[size_t(i)];
    bool affordable = DataManager::GetResourceAmount(each.rewardType) >= each.amount;
    // The colour is set in both cases, so that a cell once marked as too dear loses the mark when
    // he can pay.
    list.cells->item(i).child("Amount")->get<Label>()->color = affordable ? Color() : Color::hex(0xff7468);
  }
}
void UIGuildTech::RefreshUI() {
  for (size_t i = 0; i < listTech.size(); ++i) showPlate(*listTech[i], EGuildTechType(i), EGuildTechType(i) == chosen);
  const DataGroupGuildTech& line = guildTech::line(chosen);
  // The next level stops at the last one. With 10 levels, level 4 gives next 5, while level 10
  // gives next 10, and that equality is how the code below knows that the line is finished.
  int level = guildTech::level(chosen), next = std::min(level + 1, int(line.data.size()));
  // Borrowed from the chosen plate, so the large icon can't differ from the small one.
  icon->picture = listTech.at(size_t(chosen))->child("Icon")->get<Image>()->picture;
  UIExtention::SetText(txtDes.get(), line.keyDes);
  txtShortDes->text = line.shortDes;
  int missing = GuildManager::levelsToUnlock(chosen);
  txtLocked->object->setActive(missing > 0);
  UIExtention::SetText(txtLocked.get(), kLocked, {std::to_string(missing)});
  // At the highest level the first value, the arrow and the upgrade button are hidden. The second
  // value stays, and as next equals level there, it shows what he has.
  bool further = next > level;  // else what he has stands alone
  highest->setActive(!further);
  for (Object* each : {btnUpgrade->object, txtValue1->object, arrow.get()}) each->setActive(further);
  showPrice(*listResourceRequire, guildTech::price(chosen));
  txtValue1->text = valueText(chosen, level);
  txtValue2->text = valueText(chosen, next);
  txtPriceRefresh->text = std::to_string(guildTables().priceRefresh);
  // Exactly one of the two refresh buttons is in view, and the free one goes first while free
  // refreshes are left.
  bool free = GuildManager::freeRefreshes > 0;
  btnRefreshFree->object->setActive(free);
  btnRefresh->object->setActive(!free);
}

// --- what he does with them --------------------------------------------------------------------------------------------------------------
void UIGuildTech::upgrade() {
  using enum guildTech::Answer;
  // guildTech::upgrade decides whether the step can be made; here its answer is only turned into a
  // message or a redraw. The enum names brought in above hide the panel's own members, so
  // `highest` in this switch is an answer and not the object of that name.
  switch (guildTech::upgrade(chosen)) {
    case locked:
      return say(kLocked, std::to_string(GuildManager::levelsToUnlock(chosen)));
    case highest:
      return say("tech_max");
    case tooDear:
      return say("not_enought_resource_to_upgrade_tech");
    case done:
      // The redraw comes first, so that the labels already hold their new values when they jump.
      RefreshUI();
      celebrate();
  }
}
void UIGuildTech::celebrate() {
  audio().PlaySFX(audio().upgradeTank);
  sparkle("Effects/upgrade", *icon->object);
  for (Object* changed : {txtValue1->object, txtValue2->object, listTech[size_t(chosen)]->child("Level")}) jump(*changed);
}
// Shared by the paid and the free button. Only a price too high is told; other refusals leave the
// panel as it was. Success chooses the first line again, which redraws all the plates with the
// levels after the reset.
void UIGuildTech::reset(bool free) {
  guildTech::Answer answer = guildTech::reset(free);
  if (answer == guildTech::Answer::tooDear) return say("not_enought_resource_to_refresh_guild_tech");
  if (answer != guildTech::Answer::done) return;
  choose(EGuildTechType::AddHP);
}
