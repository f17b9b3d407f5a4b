#include "menus/research/tech_ui.h"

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
#include "ui/ui_manager.h"

class TechNode : public Component {
 public:
  Part<Image> before, after, plate, icon, rankIcon;
  Part<Label> bonus;
  Part<Object> chosen, rank;
};
COMPONENT(TechNode, Component, before, after, plate, icon, rankIcon, bonus, chosen, rank)

COMPONENT(UITech, UIBase, techScrollView, tileText, descText, priceText, needs, icon, unlockButton, done)

static const std::vector<TechDataInfo>& nodes() { return TechData::allDataInfos(); }
static int nextNode() { return TechData::lastActiveTechIndex + 1; }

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
  techScrollView->fill = [this](Object& cell, int index) { node(*cell.get<TechNode>(), index); };
  techScrollView->show(int(nodes().size()));
  int next = std::min(nextNode(), int(nodes().size()) - 1);
  techScrollView->jumpTo(std::max(0, next - 1));
  ShowTechInf(next);
}
void UITech::RefreshUI() { ShowTechInf(shown); }

void UITech::node(TechNode& cell, int index) {
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), next = index == nextNode(), open = tech.isUnlock();
  cell.plate->picture = Picture::named(bought ? "UI/cell-green" : next && open ? "UI/cell-orange" : "UI/cell-grey");
  cell.icon->picture = tech.icon();
  cell.icon->color = bought || next ? Color() : Color(0.5f, 0.55f, 0.65f, 0.8f);
  cell.bonus->text = tech.bonus();
  cell.chosen->setActive(index == shown);
  cell.rank->setActive(!bought && !open);
  cell.rankIcon->picture = MilitaryRankSO::militaryRank().at(tech.level).militaryIcon;
  cell.before->object->setActive(index > 0);
  cell.after->object->setActive(index + 1 < int(nodes().size()));
  const Color reached = Color::hex(0x58c24a), ahead = Color::hex(0x1b2540);
  cell.before->color = bought || next ? reached : ahead;
  cell.after->color = bought ? reached : ahead;
  Button& button = *cell.plate->get<Button>();
  button.click.clear();
  button.click.listen(*this, [this, index] { ShowTechInf(index); });
}

void UITech::ShowTechInf(int index) {
  shown = index;
  techScrollView->refill();
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), open = tech.isUnlock();
  icon->picture = tech.icon();
  UIExtention::SetText(tileText.get(), tech.tileKey);
  UIExtention::SetText(descText.get(), tech.descKey);
  descText->text += "  " + tech.bonus();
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
  audio().PlaySFX(audio().upgradeTank);
  int bought = shown;
  ShowTechInf(std::min(nextNode(), int(nodes().size()) - 1));
  techScrollView->jumpTo(std::max(0, shown - 1), 0.4f);
  if (Object* cell = techScrollView->at(bought)) shakeScale(*cell->get<TechNode>()->plate->object, 0.25f, 0.4f);
}
