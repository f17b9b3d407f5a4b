// The slot machine: three reels that stop one after the other on what was drawn. A tap hurries them.
#include "data/event_tasks.h"
#include "data/name_ctrl.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "menus/slots/slot_rules.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

static int tickets() { return GameRes::getRes(RES_type::SPINTICKET_SLOTMACHINE); }
// Zero means that a free spin is waiting. Using it writes 1, and a spin earned by a film writes 0
// again.
static bool freeSpin() { return DataManager::TutorialSpinSMC == 0; }
static const EnterBadge slotMachineBadge(UIName::SLOTMACHINE,
                                         [] { return freeSpin() || tickets() > 0 || DataManager::HasChipSlotMachine(); });

// A strip of symbols that runs down behind a window. Its last three are the result.
class LineSlotMachine : public Component {
 public:
  // The extra tile fills the gap while one symbol slides out of the window and the next slides in.
  std::vector<Ref<Image>> tiles;  // one more than rows
  float height = 150;             // of one
  bool clicks = false;            // at each that passes

  // A run of 1.1 seconds fills the strip to 17 symbols, as 1.1 * 15 is 16.5, and the result makes
  // it 20. With 0 seconds there is no filler and place() is 1 at once, so the reel simply stands
  // on the result.
  void start(const std::vector<Picture>& symbols, const std::array<int, kRows>& result, float seconds) {
    constexpr float kEachSecond = 15;          // more can't be followed
    strip.assign(shown.begin(), shown.end());  // from what stands there now
    while (float(strip.size()) < seconds * kEachSecond) strip.push_back(looksRandom().pick(symbols));
    // The strip is laid from the bottom up, so the last row goes in first and row 0 ends on top.
    for (int row = kRows - 1; row >= 0; --row) strip.push_back(symbols[size_t(result[size_t(row)])]);
    began = realTime();
    lasts = seconds;
    heard = false;
    update();
  }
  // Moves the start back so that at most this many seconds remain. Half a second into a run of 2,
  // hurry(0.25) puts the start 1.75 seconds ago and place() leaps from 0.25 to 0.875. The min
  // keeps a reel that would stop sooner from being prolonged.
  void hurry(float within) { began = std::min(began, realTime() + within - lasts); }
  // No run counts as a finished one, which also avoids dividing by zero.
  float place() const { return lasts <= 0 ? 1 : std::min(1.0f, float(realTime() - began) / lasts); }  // of its run, which ends at 1
  bool turns() const { return place() < 1; }
  void onFrame(float) override {
    if (!strip.empty()) update();
  }

 private:
  // Which share of the strip has run by: it starts in a moment, turns steadily, and comes softly to its end.
  static float gone(float t) {
    // kAll is the area under the speed curve, 1 - 0.45 / 2 = 0.775, and dividing by it makes the
    // whole run come to 1. The pieces meet without a jump: at t = 0.1 both give about 0.065, at t
    // = 0.65 both about 0.774. Changing kStarts or kStops keeps this true as long as their sum
    // stays within 1.
    constexpr float kStarts = 0.1f, kStops = 0.35f, kAll = 1 - (kStarts + kStops) / 2;
    if (t < kStarts) return t * t / (2 * kStarts) / kAll;
    return t < 1 - kStops ? (t - kStarts / 2) / kAll : 1 - (1 - t) * (1 - t) / (2 * kStops) / kAll;
  }
  void update() {
    // Counted in symbols from the bottom of the strip. A strip of 20 ends at 17, with the last
    // three in the window.
    float at = (float(strip.size()) - kRows) * gone(place());
    int first = int(at);
    // passed remembers the symbol last heard, so a click sounds when the lowest visible one
    // changes and not at each frame.
    if (clicks && turns() && first != std::exchange(passed, first)) audio().PlaySpinFx();
    for (size_t i = 0; i < tiles.size(); ++i) {
      size_t symbol = size_t(first) + i;
      // At the end the extra tile points past the strip and has to be hidden.
      tiles[i]->object->setActive(symbol < strip.size());
      if (symbol >= strip.size()) continue;
      tiles[i]->picture = strip[symbol];
      // The fraction of at slides the tiles down. At rest on 17, with a height of 150, symbols 17,
      // 18 and 19 stand at -150, 0 and 150.
      tiles[i]->get<Rect>()->at = {0, (float(symbol) - at - 1) * height};
    }
    if (turns()) return;
    // Kept for the next start(), which begins with these so that the reel doesn't jump.
    shown.assign(strip.end() - kRows, strip.end());
    // onFrame goes on calling this while the reel stands, so heard limits the sound to one for
    // each run. A reel placed with no run makes none.
    if (lasts > 0 && !std::exchange(heard, true)) audio().PlayPickItemFx();
  }
  std::vector<Picture> strip, shown;  // from the bottom
  double began = 0;
  float lasts = 0;
  int passed = 0;
  bool heard = false;  // how it stopped
};
COMPONENT(LineSlotMachine, Component, tiles, height, clicks)

// The lever at the machine's side. Pulled down towards the player, it rises again as the reels run out.
class SlotLever : public Component {
 public:
  Part<Rect> arm, ball;

  void show(float run) {  // which part of it is over; at 1 the lever stands
    constexpr float kPulled = 0.12f, kFurthest = 2.3f, kLong = 235;
    // A quarter sine pulls the lever from 0 to 1 in the first 12% of the run, then half a cosine
    // brings it back to 0. Both are 1 where they meet.
    float down = run < kPulled ? std::sin(run / kPulled * kPi / 2) : (1 + std::cos((run - kPulled) / (1 - kPulled) * kPi)) / 2;
    // Fully down, the angle of 2.3 radians is past a right angle, so the height turns negative,
    // about -157, and the ball hangs below the pivot. That is why the arm's length takes the
    // absolute value.
    float height = kLong * std::cos(down * kFurthest), nearer = std::sin(down * kFurthest);
    arm->size.y = std::abs(height);
    arm->at = {0, height / 2};
    ball->at = {0, height};
    // The ball swells as it comes nearer, up to 1.25 when the arm points straight at the player.
    ball->object->setScale(1 + 0.25f * nearer);
  }
};
COMPONENT(SlotLever, Component, arm, ball)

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
  Ref<Label> ticketTxt, priceTxt, popupTitleTxt;
  Ref<Counter> gems;
  Ref<Object> popupBuyChip, highlight;
  Ref<SlotLever> lever;
  std::vector<Ref<Button>> priceChipsUI;
  int priceSpin = 10;  // gems

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
  void RefreshUI() override;
  bool holdsBack() const override { return IsSpinning; }
  void onFrame(float) override;

 private:
  void spin(ESlotMachineChip chip, int chips, const char* event);
  void spinForFilm();
  void SpinChipClick(ESlotMachineChip chip, int chips);
  void ShowPopupBuyChip(ESlotMachineChip chip);
  void OnEndSpin();

  // IsSpinning holds from spin() to OnEndSpin, so it covers the pause after the reels have stopped
  // too.
  bool IsSpinning = false, wins = false;
  bool filmSpin = false;  // earned while the reels turned
  // One popup serves all kinds of chip; this tells its price buttons which kind it was opened for.
  ESlotMachineChip offered = ESlotMachineChip::CHIP_1;
  // spin() has already handed these over; they are kept so that OnEndSpin can show them.
  Gifts listGiff;  // drawn, and granted when the reels stand
};
COMPONENT(UISlotMachine, UIBase, lines, tileSprites, chipBtns, freeSpinButton, ticketSpinButton, goldSpinButton, adsSpinButton, hurry,
          ticketTxt, priceTxt, popupTitleTxt, gems, popupBuyChip, highlight, lever, priceChipsUI, priceSpin)

static constexpr const char* kWhere = "slotmachine";

void UISlotMachine::SetUp() {
  UIBase::SetUp();
  using enum ESlotMachineChip;
  freeSpinButton->click.listen(*this, [this] {
    // Each way to pay follows the same order: refuse during a spin, check, take the price, then
    // spin. spin() itself checks no payment.
    if (IsSpinning || !freeSpin()) return;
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
      // A film can end in three situations. With the machine gone or out of sight, the spin
      // becomes a ticket; with the reels turning, it is remembered for OnEndSpin; otherwise it
      // starts right away.
      if (!self || !self->object->activeInTree()) return void(GameRes::AddRes(RES_type::SPINTICKET_SLOTMACHINE, 1, kWhere));  // for later
      self->IsSpinning ? void(self->filmSpin = true) : self->spinForFilm();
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
      // Looked up at the click from the same table that filled the popup, so what is paid is what
      // was shown.
      const slotRules::PriceChipData& price = slotRules::prices(offered).at(i);
      if (DataManager::GetGem() < price.Price) {
        popupBuyChip->setActive(false);
        Hide();
        return openShop(1);
      }
      DataManager::AddGem(-price.Price, 0, kWhere, true);
      DataManager::Chip(offered) += price.Amount;
      popupBuyChip->setActive(false);
    });
  hurry->click.listen(*this, [this] {
    constexpr float kFirst = 0.25f, kNext = 0.15f;
    // The reels get 0.25, 0.4 and 0.55 seconds at most, so they still stop one after the other.
    for (size_t i = 0; i < lines.size(); ++i) lines[i]->hurry(kFirst + kNext * float(i));
  });
  priceTxt->text = std::to_string(priceSpin);
}
void UISlotMachine::Show() {
  UIBase::Show();
  popupBuyChip->setActive(false);
  highlight->setActive(false);
  // Places resting symbols with a run of 0 seconds. In the middle of a spin this would end the run
  // and replace the result on the strips.
  if (!IsSpinning)
    for (Ref<LineSlotMachine> line : lines) line->start(tileSprites, slotRules::result(int(tileSprites.size()), false)[0], 0);
  RefreshUI();
}
void UISlotMachine::Hide(bool hasShowOutAnim) {
  if (IsSpinning) return;
  UIBase::Hide(hasShowOutAnim);
}
void UISlotMachine::Back() {
  // During a spin Hide() does nothing, so going back hurries the reels instead of leaving.
  if (IsSpinning) return hurry->press();
  popupBuyChip->active() ? popupBuyChip->setActive(false) : UIBase::Back();
}
void UISlotMachine::RefreshUI() {
  bool free = freeSpin();
  freeSpinButton->object->setActive(free);
  adsSpinButton->object->setActive(!free);
  ticketSpinButton->object->setActive(tickets() > 0);
  ticketTxt->text = "x" + std::to_string(tickets());
  for (Ref<Button> button : {freeSpinButton, adsSpinButton, ticketSpinButton, goldSpinButton}) button->interactable = !IsSpinning;
  hurry->object->setActive(IsSpinning);
  if (!IsSpinning) gems->set(DataManager::GetGem());  // or it would tell what the reels will bring
  for (size_t i = 0; i < chipBtns.size(); ++i) {
    chipBtns[i].chipValueTxt->text = "x" + std::to_string(DataManager::Chip(ESlotMachineChip(i)));
    for (Ref<Button> button : {chipBtns[i].chipBtn1, chipBtns[i].chipBtn10, chipBtns[i].buyChip}) button->interactable = !IsSpinning;
  }
}

void UISlotMachine::ShowPopupBuyChip(ESlotMachineChip chip) {
  offered = chip;
  popupBuyChip->setActive(true);
  auto type = RewardType(int(RewardType::CHIP_SLOTMACHINE_1) + int(chip));
  popupTitleTxt->text = ItemData::GetItemName(type);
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
  // With too few chips nothing is taken, and the popup offers more of that kind.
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
  // The runs last 1.1, 1.55 and 2 seconds. The last reel is the slowest, which is why onFrame
  // moves the lever by it.
  for (size_t i = 0; i < lines.size(); ++i) lines[i]->start(tileSprites, grid[i], kFirst + kNext * float(i));
  highlight->setActive(false);
  wins = slotRules::wins(grid);
  audio().PlaySFX(audio().slotMachine);
  // The price is gone by now and the reward not yet in, so the counter shows just the payment.
  // RefreshUI leaves it alone until the spin is over.
  gems->set(DataManager::GetGem());
  DataManager::ReceiveGift(false, false, NameCtrl::SlotMachine, {}, listGiff);  // the player's, even if the game ends now
  RefreshUI();
}
void UISlotMachine::spinForFilm() {
  spin(ESlotMachineChip::CHIP_1, 1, "");
  // Has to follow spin(), which may write 1 here. The buttons were drawn before this change, so
  // they are refreshed again.
  DataManager::TutorialSpinSMC = 0;  // a free one follows
  RefreshUI();
}
// What the reels show is seen for a moment before the reward covers it.
void UISlotMachine::onFrame(float) {
  lever->show(lines.back()->place());
  constexpr float kSeen = 0.4f, kWonSeen = 1.4f;
  // Runs at every frame, so pending("End") keeps the finish from being scheduled again during the
  // pause.
  if (!IsSpinning || pending("End") || std::any_of(lines.begin(), lines.end(), [](auto& line) { return line->turns(); })) return;
  highlight->setActive(wins);
  later("End", wins ? kWonSeen : kSeen, [this] { OnEndSpin(); });
}
void UISlotMachine::OnEndSpin() {
  IsSpinning = false;
  // A spin earned meanwhile is handed to showGifts rather than started here, where it would run
  // into the showing of this reward. The exchange clears the flag, so it is played once.
  auto next = [self = Ref<UISlotMachine>(this)] {
    if (self && std::exchange(self->filmSpin, false)) self->spinForFilm();
  };
  // Shows without granting again. The list is emptied as it is passed on, leaving listGiff free
  // for the next draw.
  DataManager::showGifts(next, false, std::exchange(listGiff, {}));
}
