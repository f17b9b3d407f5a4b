// Research: a line of nodes, bought one after the other, each with a military rank that it needs.
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

class UITech : public UIBase {
 public:
  Ref<RecycleList> techScrollView;
  Ref<Label> tileText, descText, priceText, needs;
  Ref<Image> icon;
  Ref<Button> unlockButton;
  Ref<Object> done;  // the shown node is bought

  static bool hasTech();  // the next one can be bought now

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;

 private:
  void node(Object& cell, int index);
  void ShowTechInf(int index);
  void Upgrade();

  int shown = 0;
};

COMPONENT(UITech, UIBase, techScrollView, tileText, descText, priceText, needs, icon, unlockButton, done)

static const std::vector<TechDataInfo>& nodes() { return TechData::allDataInfos(); }
static int nextNode() { return TechData::lastActiveTechIndex + 1; }
static Picture iconOf(const TechDataInfo& node) { return Picture::named(node.typeTech == TypeTech::Hp ? "Icons/heart" : "Icons/attack"); }
static std::string bonusOf(const TechDataInfo& node) { return "+" + std::to_string(std::lround(node.value())); }

bool UITech::hasTech() {
  int next = nextNode();
  return next < int(nodes().size()) && nodes()[next].isUnlock() && DataManager::GetGold() >= nodes()[next].price;
}
static const EnterBadge techBadge(UIName::TECH, UITech::hasTech);

void UITech::SetUp() {
  UIBase::SetUp();
  unlockButton->click.listen(*this, [this] { Upgrade(); });
}
void UITech::Show() {
  UIBase::Show();
  TechData::SetTechIndex();
  techScrollView->fill = [this](Object& cell, int index) { node(cell, index); };
  techScrollView->show(int(nodes().size()));
  int next = std::min(nextNode(), int(nodes().size()) - 1);
  techScrollView->jumpTo(std::max(0, next - 1));
  ShowTechInf(next);
}
void UITech::RefreshUI() { ShowTechInf(shown); }

void UITech::node(Object& cell, int index) {
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), next = index == nextNode(), open = tech.isUnlock();
  Object& plate = *cell.child("Plate");
  plate.get<Image>()->picture = Picture::named(bought ? "UI/cell-green" : next && open ? "UI/cell-orange" : "UI/cell-grey");
  Image& sign = *plate.child("Icon")->get<Image>();
  sign.picture = iconOf(tech);
  sign.color = bought || next ? Color() : Color(0.5f, 0.55f, 0.65f, 0.8f);
  plate.child("Bonus")->get<Label>()->text = bonusOf(tech);
  plate.child("Chosen")->setActive(index == shown);
  Object& rank = *cell.child("Rank");
  rank.setActive(!bought && !open);
  rank.child("Icon")->get<Image>()->picture = MilitaryRankSO::militaryRank().at(tech.level).militaryIcon;
  cell.child("Before")->setActive(index > 0);
  cell.child("After")->setActive(index + 1 < int(nodes().size()));
  const Color reached = Color::hex(0x58c24a), ahead = Color::hex(0x1b2540);
  cell.child("Before")->get<Image>()->color = bought || next ? reached : ahead;
  cell.child("After")->get<Image>()->color = bought ? reached : ahead;
  Button& button = *plate.get<Button>();
  button.click.clear();
  button.click.listen(*this, [this, index] { ShowTechInf(index); });
}

void UITech::ShowTechInf(int index) {
  shown = index;
  techScrollView->refill();
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), open = tech.isUnlock();
  icon->picture = iconOf(tech);
  UIExtention::SetText(tileText.get(), tech.tileKey);
  UIExtention::SetText(descText.get(), tech.descKey);
  descText->text += "  " + bonusOf(tech);
  priceText->text = std::to_string(tech.price);
  done->setActive(bought);
  unlockButton->object->setActive(!bought && open && index == nextNode());
  needs->object->setActive(!bought && !unlockButton->object->active());
  if (open)
    UIExtention::SetText(needs.get(), "tech_in_order");
  else
    UIExtention::SetText(needs.get(), "tech_needs_x", {MilitaryRankSO::militaryRank().at(tech.level).getMilitaryName()});
}
void UITech::Upgrade() {
  const TechDataInfo& tech = nodes()[shown];
  if (shown != nextNode() || tech.isActive() || !tech.isUnlock()) return;
  if (DataManager::GetGold() < tech.price) {
    Hide();
    openShop(1);
    return UIManager::Instance()->ShowToast("not_enough_gold");
  }
  tech.isActive() = true;
  DataManager::AddCoin(-tech.price, 0, "buy_tech", true);
  TechData::SetTechIndex();
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlaySFX(audio->upgradeTank);
  int bought = shown;
  ShowTechInf(std::min(nextNode(), int(nodes().size()) - 1));
  techScrollView->jumpTo(std::max(0, shown - 1), 0.4f);
  if (Object* cell = techScrollView->at(bought)) shakeScale(*cell->child("Plate"), 0.25f, 0.4f);
  UIManager::Instance()->RefreshUI();
}
