// The slot machine: three reels that stop one after the other on what was drawn. A tap hurries them.
#include "data/event_tasks.h"
#include "data/name_ctrl.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "menus/slots/slot_rules.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/reward_popups.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

static const EnterBadge badge(UIName::SLOTMACHINE, DataManager::HasChipSlotMachine);

// A strip of symbols that runs down behind a window. Its last three are the result.
class LineSlotMachine : public Component {
 public:
  std::vector<Ref<Image>> tiles;  // one more than rows
  float height = 150;             // of one

  void start(const std::vector<Picture>& symbols, const std::array<int, kRows>& result, float seconds) {
    constexpr int kTurns = 20;
    strip.assign(shown.begin(), shown.end());  // from what stands there now
    while (int(strip.size()) < kTurns + kRows) strip.push_back(looksRandom().pick(symbols));
    for (int row = kRows - 1; row >= 0; --row) strip.push_back(symbols[size_t(result[size_t(row)])]);
    began = realTime();
    lasts = seconds;
    heard = false;
    update();
  }
  void finish() { lasts = 0; }
  bool turns() const { return place() < 1; }
  void onFrame(float) override {
    if (!strip.empty()) update();
  }

 private:
  float place() const { return lasts <= 0 ? 1 : std::min(1.0f, float(realTime() - began) / lasts); }
  void update() {
    float t = 1 - place(), last = float(strip.size()) - kRows;
    float at = last * (1 - t * t * t);  // it slows down as it comes to its end
    int first = int(at);
    for (size_t i = 0; i < tiles.size(); ++i) {
      size_t symbol = size_t(first) + i;
      tiles[i]->object->setActive(symbol < strip.size());
      if (symbol >= strip.size()) continue;
      tiles[i]->picture = strip[symbol];
      tiles[i]->get<Rect>()->at = {0, (float(symbol) - at - 1) * height};
    }
    if (turns()) return;
    shown.assign(strip.end() - kRows, strip.end());
    if (AudioManager* audio = AudioManager::IfExists(); audio && lasts > 0 && !std::exchange(heard, true)) audio->PlayPickItemFx();
  }
  std::vector<Picture> strip, shown;  // from the bottom
  double began = 0;
  float lasts = 0;
  bool heard = false;  // how it stopped
};
COMPONENT(LineSlotMachine, Component, tiles, height)

struct HoldBtnChipUI {
  Ref<Button> chipBtn1, chipBtn10, buyChip;
  Ref<Label> chipValueTxt;
};
RECORD(HoldBtnChipUI, chipBtn1, chipBtn10, buyChip, chipValueTxt)

class UISlotMachine : public UIBase {
 public:
  std::vector<Ref<LineSlotMachine>> lines;
  std::vector<Picture> tileSprites;
  std::vector<HoldBtnChipUI> chipBtns;  // of each kind
  Ref<Button> freeSpinButton, ticketSpinButton, goldSpinButton, adsSpinButton, hurry;
  Ref<Object> popupBuyChip, highlight;
  std::vector<Ref<Button>> priceChipsUI;
  int priceSpin = 20;  // gems

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  void spin(ESlotMachineChip chip, int chips, const char* event);
  void SpinChipClick(ESlotMachineChip chip, int chips);
  void ShowPopupBuyChip(ESlotMachineChip chip);
  void OnEndSpin();

  bool IsSpinning = false, wins = false;
  ESlotMachineChip offered = ESlotMachineChip::CHIP_1;
  Gifts listGiff;  // drawn, and granted when the reels stand
};
COMPONENT(UISlotMachine, UIBase, lines, tileSprites, chipBtns, freeSpinButton, ticketSpinButton, goldSpinButton, adsSpinButton, hurry,
          popupBuyChip, highlight, priceChipsUI, priceSpin)

static constexpr const char* kWhere = "slotmachine";
static int tickets() { return GameRes::getRes(RES_type::SPINTICKET_SLOTMACHINE); }

void UISlotMachine::SetUp() {
  UIBase::SetUp();
  using enum ESlotMachineChip;
  freeSpinButton->click.listen(*this, [this] {
    if (IsSpinning || DataManager::TutorialSpinSMC != 0) return;
    DataManager::TutorialSpinSMC = 1;
    spin(CHIP_1, 1, "spin_free_click");
  });
  ticketSpinButton->click.listen(*this, [this] {
    if (IsSpinning || tickets() < 1) return;
    GameRes::AddRes(RES_type::SPINTICKET_SLOTMACHINE, -1, kWhere);
    spin(CHIP_1, 1, "slot_machine_ticket_click");
  });
  goldSpinButton->click.listen(*this, [this] {
    if (IsSpinning) return;
    if (DataManager::GetGem() < priceSpin) return UIManager::Instance()->ShowToast("not_enough_gems");
    DataManager::AddGem(-priceSpin, 0, kWhere, true);
    spin(CHIP_1, 1, "slot_machine_gold_click");
  });
  adsSpinButton->click.listen(*this, [this] {
    if (IsSpinning) return;
    FIRhelper::logEvent("slot_machine_ads_click");
    watchFilm(kWhere, [self = Ref<UISlotMachine>(this)] {
      if (!self || self->IsSpinning) return;
      self->spin(CHIP_1, 1, "");
      DataManager::TutorialSpinSMC = 0;  // a free one follows
      self->RefreshUI();
    });
  });
  for (size_t i = 0; i < chipBtns.size(); ++i) {
    auto chip = ESlotMachineChip(i);
    chipBtns[i].chipBtn1->click.listen(*this, [this, chip] { SpinChipClick(chip, 1); });
    chipBtns[i].chipBtn10->click.listen(*this, [this, chip] { SpinChipClick(chip, 10); });
    chipBtns[i].buyChip->click.listen(*this, [this, chip] { ShowPopupBuyChip(chip); });
  }
  popupBuyChip->child("Frame/Close")->get<Button>()->click.listen(*this, [this] { popupBuyChip->setActive(false); });
  for (size_t i = 0; i < priceChipsUI.size(); ++i)
    priceChipsUI[i]->click.listen(*this, [this, i] {
      const slotRules::PriceChipData& price = slotRules::prices(offered).at(i);
      if (DataManager::GetGem() < price.Price) {
        popupBuyChip->setActive(false);
        Hide();
        return openShop(1);
      }
      DataManager::AddGem(-price.Price, 0, kWhere, true);
      DataManager::Chip(offered) += price.Amount;
      popupBuyChip->setActive(false);
      UIManager::Instance()->RefreshUI();
    });
  hurry->click.listen(*this, [this] {
    for (Ref<LineSlotMachine> line : lines) line->finish();
  });
}
void UISlotMachine::Show() {
  UIBase::Show();
  popupBuyChip->setActive(false);
  highlight->setActive(false);
  if (!IsSpinning)
    for (Ref<LineSlotMachine> line : lines) line->start(tileSprites, slotRules::result(int(tileSprites.size()), false)[0], 0);
  RefreshUI();
}
// What was drawn is the player's, however he leaves.
void UISlotMachine::Hide(bool hasShowOutAnim) {
  if (IsSpinning) return;
  UIBase::Hide(hasShowOutAnim);
}
void UISlotMachine::Back() { popupBuyChip->active() ? popupBuyChip->setActive(false) : UIBase::Back(); }
void UISlotMachine::RefreshUI() {
  bool free = DataManager::TutorialSpinSMC == 0;
  freeSpinButton->object->setActive(free);
  adsSpinButton->object->setActive(!free);
  ticketSpinButton->object->setActive(tickets() > 0);
  for (Ref<Button> button : {freeSpinButton, adsSpinButton, ticketSpinButton, goldSpinButton}) button->interactable = !IsSpinning;
  hurry->object->setActive(IsSpinning);
  for (size_t i = 0; i < chipBtns.size(); ++i) {
    chipBtns[i].chipValueTxt->text = "x" + std::to_string(DataManager::Chip(ESlotMachineChip(i)));
    for (Ref<Button> button : {chipBtns[i].chipBtn1, chipBtns[i].chipBtn10, chipBtns[i].buyChip}) button->interactable = !IsSpinning;
  }
}

void UISlotMachine::ShowPopupBuyChip(ESlotMachineChip chip) {
  offered = chip;
  popupBuyChip->setActive(true);
  auto type = RewardType(int(RewardType::CHIP_SLOTMACHINE_1) + int(chip));
  for (size_t i = 0; i < priceChipsUI.size(); ++i) {
    const slotRules::PriceChipData& price = slotRules::prices(chip).at(i);
    Object& card = *priceChipsUI[i]->object->parent();
    card.child("Icon")->get<Image>()->picture = ItemData::GetIcon(type);
    card.child("Amount")->get<Label>()->text = "x" + std::to_string(price.Amount);
    priceChipsUI[i]->object->child("Text")->get<Label>()->text = std::to_string(price.Price);
  }
}
void UISlotMachine::SpinChipClick(ESlotMachineChip chip, int chips) {
  if (IsSpinning) return;
  if (DataManager::Chip(chip) < chips) return ShowPopupBuyChip(chip);
  DataManager::Chip(chip) -= chips;
  spin(chip, chips, "");
}

// --- a spin ------------------------------------------------------------------------------------------------------------------------------
void UISlotMachine::spin(ESlotMachineChip chip, int chips, const char* event) {
  constexpr float kFirst = 1.1f, kNext = 0.45f;
  bool first = !DataManager::TutorialSpinSMC.exists();
  if (first) DataManager::TutorialSpinSMC = 1;
  onEventTask(ETaskName::SLOTMACHINE, 1);
  if (*event) FIRhelper::logEvent(event);
  IsSpinning = true;
  listGiff = slotRules::draw(chip, chips);
  SlotGrid grid = slotRules::result(int(tileSprites.size()), first);
  for (size_t i = 0; i < lines.size(); ++i) lines[i]->start(tileSprites, grid[i], kFirst + kNext * float(i));
  highlight->setActive(false);
  wins = slotRules::wins(grid);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlaySpinFx();
  DataManager::ReceiveGift(false, false, NameCtrl::SlotMachine, {}, listGiff);
  RefreshUI();
}
void UISlotMachine::onFrame(float) {
  if (IsSpinning && std::none_of(lines.begin(), lines.end(), [](Ref<LineSlotMachine> line) { return line->turns(); })) OnEndSpin();
}
void UISlotMachine::OnEndSpin() {
  IsSpinning = false;
  highlight->setActive(wins);
  if (DataManager::showGifts) DataManager::showGifts({}, false, listGiff);
  listGiff.clear();
  UIManager::Instance()->RefreshUI();
}
