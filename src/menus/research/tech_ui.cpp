/*
 * Shows the line of technologies, which are bought strictly in order and also need a military
 * rank. The list draws the nodes, and a tap on one passes its index to ShowTechInf, which keeps it
 * in shown and fills the details. Small components draw the player's rank, the progress along the
 * line and the gain for his tank. Upgrade takes the price, marks the node, moves the index of the
 * last bought one and then shows the next. That index decides which node is for sale, so
 * SetTechIndex() has to run before nextNode() is read.
 */
#include "menus/research/tech_ui.h"

#include "data/data_manager.h"
#include "data/records.h"
#include "data/tanks.h"
#include "engine/core/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "garage/prices.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/celebration.h"
#include "ui/text_mutil.h"

class TechNode : public Component {
 public:
  Part<Image> before, after, plate, icon, rankIcon;
  Part<Label> bonus, price;
  Part<Object> chosen, rank;
};
COMPONENT(TechNode, Component, before, after, plate, icon, rankIcon, bonus, price, chosen, rank)

static const std::vector<TechDataInfo>& nodes() { return TechData::allDataInfos(); }
// Once everything is bought this lies one past the end, so callers test or clamp it before they
// index nodes().
static int nextNode() { return TechData::lastActiveTechIndex + 1; }
static const Color kAhead(0.5f, 0.55f, 0.65f, 0.8f);  // of what the player hasn't reached yet

// --- the player's rank, and how far the next one is --------------------------------------------------------------------------------------
class TechRank : public Component {
 public:
  Part<Image> icon, fill;
  Part<Label> name, stars;

  void show() {
    const std::vector<MilitaryRank>& ranks = MilitaryRankSO::militaryRank();
    size_t next = size_t(MilitaryRankSO::CurrentMilitaryRankLevel()) + 1;
    icon->picture = ranks[next - 1].militaryIcon;
    name->text = ranks[next - 1].getMilitaryName();
    // starTotal is a callback that may not be set yet; the stars then count as 0.
    int have = MilitaryRankSO::starTotal ? MilitaryRankSO::starTotal() : 0;
    // A rank begins one star above its requireStar. With 30 for this rank and 60 for the next, 40
    // stars give (40 - 31) / (61 - 31) = 0.3. At the last rank the bar is full.
    int from = next > 1 ? ranks[next - 1].requireStar + 1 : 0, to = next < ranks.size() ? ranks[next].requireStar + 1 : have;
    stars->text = next < ranks.size() ? std::to_string(have) + "/" + std::to_string(to) : std::to_string(have);
    fill->amount = to > from ? float(have - from) / float(to - from) : 1;
  }
};
COMPONENT(TechRank, Component, icon, fill, name, stars)

// --- how far the line goes, with the ranks that it needs on its way ----------------------------------------------------------------------
class TechWay : public Component {
 public:
  Part<Image> fill;
  Part<CopyList> ranks;
  Part<Label> count;

  void show() {
    int all = int(nodes().size()), bought = TechData::count();
    std::vector<int> first;  // node of each rank
    for (int i = 0; i < all; ++i)
      if (i == 0 || nodes()[i].level > nodes()[first.back()].level) first.push_back(i);
    ranks->show(int(first.size()), [&](Object& mark, int i) {
      const TechDataInfo& node = nodes()[first[i]];
      Rect& rect = rectOf(mark);
      // The same scale as the bar: node 4 of 20 stands at 0.2, which the fill reaches when the
      // four nodes before it are bought.
      rect.anchors.min = rect.anchors.max = {float(first[i]) / float(all), 0.5f};
      rect.pivot = vec2(0.5f);
      Image& icon = *mark.get<Image>();
      icon.picture = MilitaryRankSO::militaryRank().at(node.level).militaryIcon;
      icon.color = node.isUnlock() ? Color() : kAhead;
    });
    fill->amount = float(bought) / float(all);
    count->text = std::to_string(bought) + "/" + std::to_string(all);
  }
};
COMPONENT(TechWay, Component, fill, ranks, count)

// --- what a node brings the player's tank, in its own numbers ----------------------------------------------------------------------------
class TechGain : public Component {
 public:
  Part<Image> portrait;
  Part<Label> now, then;
  Part<Object> arrow;

  void show(const TechDataInfo& node) {  // one that is bought shows only what the tank has by now
    const Tank& tank = PlayerTank::GetCurrentTank();
    portrait->picture = tank.avatar(tank.evolveLevel());
    now->text = said(node.typeTech, number(node.typeTech));
    // For a bought node the old value and the arrow go, and the second label stands alone.
    for (Object* before : {now->object, arrow.get()}) before->setActive(!node.isActive());
    // number is passed as a function, so both labels read the value in the same way.
    then->text = said(node.typeTech, TechData::with(node, number));
  }

 private:
  static float number(TypeTech type) {
    const Tank& tank = PlayerTank::GetCurrentTank();
    switch (type) {
      case TypeTech::Hp:
        return float(tank.GetHp());
      case TypeTech::Damage:
        return float(tank.GetDamage());
      case TypeTech::BossDame:
        // Damage of 1000 with a share of 0.2 shows 1200.
        return float(tank.GetDamage()) * (1 + TechData::share(type));
      default:
        return TechData::share(type) * 100;
    }
  }
  static std::string said(TypeTech type, float number) {
    char text[16];
    // Defence shows as a reduction: 5 becomes "-5%", while 0 stays "0%" without a minus. Other
    // types are rounded to a whole number.
    std::snprintf(text, sizeof text, type != TypeTech::Defence ? "%.0f" : number > 0 ? "-%.3g%%" : "%g%%", double(number));
    return text;
  }
};
COMPONENT(TechGain, Component, portrait, now, then, arrow)

// --- the screen --------------------------------------------------------------------------------------------------------------------------
COMPONENT(UITech, UIBase, rank, way, techScrollView, tileText, descText, priceText, needs, icon, tank, unlockButton, done)

bool UITech::hasTech() {
  int next = nextNode();
  // The bounds test must come first, as next is past the end when all is bought.
  return next < int(nodes().size()) && nodes()[next].isUnlock() && DataManager::GetGold() >= nodes()[next].price;
}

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
  // Keeps the node before the next one in view, so that the player sees where the line has come
  // to.
  techScrollView->jumpTo(std::max(0, next - 1));
  // The cells above were filled with the old choice; RefreshUI ends in ShowTechInf, which refills
  // them with this one.
  shown = next;
  RefreshUI();
}
void UITech::RefreshUI() {
  rank->show();
  way->show();
  ShowTechInf(shown);
}

void UITech::node(TechNode& cell, int index) {
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), next = index == nextNode(), open = tech.isUnlock();
  // Green is bought, orange is next with its rank reached, grey is the rest.
  cell.plate->picture = Picture::named(bought ? "UI/cell-green" : next && open ? "UI/cell-orange" : "UI/cell-grey");
  cell.icon->picture = tech.icon();
  cell.icon->color = bought || next ? Color() : kAhead;
  cell.bonus->text = tech.bonus();
  cell.chosen->setActive(index == shown);
  // An unbought node shows either the rank that it lacks or its price, never both.
  cell.rank->setActive(!bought && !open);
  cell.price->object->parent()->setActive(!bought && open);
  cell.price->text = std::to_string(tech.price);
  cell.rankIcon->picture = MilitaryRankSO::militaryRank().at(tech.level).militaryIcon;
  cell.before->object->setActive(index > 0);
  cell.after->object->setActive(index + 1 < int(nodes().size()));
  const Color reached = Color::hex(0x58c24a), ahead = Color::hex(0x1b2540);
  // The line is drawn in halves: if node 3 is the last bought, its second half and the first half
  // of node 4 are lit, so the line ends at the node for sale.
  cell.before->color = bought || next ? reached : ahead;
  cell.after->color = bought ? reached : ahead;
  Button& button = *cell.plate->get<Button>();
  button.click.clear();
  button.click.listen(*this, [this, index] { ShowTechInf(index); });
}

void UITech::ShowTechInf(int index) {
  shown = index;
  // The mark of the chosen cell depends on shown, so it is set before the cells are refilled.
  techScrollView->refill();
  const TechDataInfo& tech = nodes()[index];
  bool bought = tech.isActive(), open = tech.isUnlock();
  icon->picture = tech.icon();
  UIExtention::SetText(tileText.get(), tech.tileKey);
  UIExtention::SetText(descText.get(), tech.descKey);
  tank->show(tech);
  priceText->text = std::to_string(tech.price);
  done->setActive(bought);
  unlockButton->object->setActive(!bought && open && index == nextNode());
  // Reads the button's state set just above, so the order matters: the hint appears when the node
  // is neither bought nor for sale.
  needs->object->setActive(!bought && !unlockButton->object->active());
  // The rank is reached here, so what remains is to buy the nodes before it.
  if (open)
    UIExtention::SetText(needs.get(), "tech_in_order");
  else
    UIExtention::SetText(needs.get(), "tech_needs_x", {MilitaryRankSO::militaryRank().at(tech.level).getMilitaryName()});
}
void UITech::Upgrade() {
  const TechDataInfo& tech = nodes()[shown];
  // The node may have changed since the button was drawn; without this one could buy out of order
  // or pay twice.
  if (shown != nextNode() || tech.isActive() || !tech.isUnlock()) return;
  // If the price can't be taken, nothing has been changed yet.
  if (!Price{false, tech.price}.take("buy_tech")) return;
  tech.isActive() = true;
  TechData::SetTechIndex();
  audio().PlaySFX(audio().upgradeTank);
  // Kept because ShowTechInf moves shown to the next node, while the effect belongs to the one
  // just bought. After the last node both are the same.
  int bought = shown;
  ShowTechInf(std::min(nextNode(), int(nodes().size()) - 1));
  techScrollView->jumpTo(std::max(0, shown - 1), 0.4f);
  // The list may have no cell for that node at the moment; the purchase stands without the effect.
  if (Object* cell = techScrollView->at(bought)) {
    Object& plate = *cell->get<TechNode>()->plate->object;
    shakeScale(plate, 0.25f, 0.4f);
    sparkle("Effects/upgrade", plate);
  }
}
