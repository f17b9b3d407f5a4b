/*
 * Turns a prize wheel to a piece that is settled before it starts to move. Spin picks the piece
 * through choose, works out the goal angle and leaves the movement to turnOn; hurry only shortens
 * the way to the same goal. While spinning is set, further calls to Spin are ignored. OnSpinEnd
 * gets the landing piece once the wheel has come to rest.
 */
#include "menus/wheel/picker_wheel.h"

#include "data/formulas.h"
#include "engine/core/random.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sound/audio_manager.h"

RECORD(WheelPiece, rewardType, amount, chance)
COMPONENT(PickerWheel, Component, pieces, places, disc, pointer, duration)

GiftData WheelPiece::prize() const { return formulas::goldOfLevel({{rewardType, amount}}).front(); }

void PickerWheel::onCreate() {
  for (size_t i = 0; i < pieces.size(); ++i) Redraw(int(i));
}
void PickerWheel::Redraw(int piece) {
  const GiftData shown = pieces.at(piece).prize();
  Object& place = *places.at(piece);
  place.child("Icon")->get<Image>()->picture = ItemData::GetIcon(shown.rewardType);
  place.child("Amount")->get<Label>()->text = shown.amount > 1 ? std::to_string(shown.amount) : "";
}

// One that can't come up by chance can't be asked for either.
int PickerWheel::choose(int wanted) const {
  if (wanted >= 0 && pieces.at(wanted).chance > 0) return wanted;
  float sum = 0;
  for (const WheelPiece& piece : pieces) sum += piece.chance;
  float drawn = playRandom().range(0.0f, sum);
  // Remembers the last piece with a chance, in case rounding leaves drawn at zero or above. With
  // chances 50, 0 and 30, a draw of 65 falls to 15, skips the second and ends on the third.
  int last = 0;
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (pieces[i].chance <= 0) continue;
    last = int(i);
    if ((drawn -= pieces[i].chance) < 0) break;
  }
  return last;
}

void PickerWheel::Spin(int piece) {
  constexpr float kTurns = 6, kOffMiddle = 0.36f;  // of a piece, to either side
  if (spinning) return;
  spinning = true;
  landing = choose(piece);
  float each = 360 / float(pieces.size());
  // With 8 pieces each takes 45 degrees, so piece 2 rests at 90, give or take 16.2, clear of the
  // borders 22.5 away.
  float rest = each * (float(landing) + looksRandom().range(-kOffMiddle, kOffMiddle));
  // At least six full turns below the present angle: from 0 to a rest of 90, the goal is 90 - 360
  // * 7 = -2430.
  goal = rest - 360 * (kTurns + std::ceil((rest - angle) / 360));  // clockwise, which is downwards
  OnSpinStart();
  turnOn(duration);
}
void PickerWheel::hurry() {
  constexpr float kLastBit = 0.5f;
  if (!spinning || !turning.running()) return;
  turning.stop();
  // Skips whole turns until at most one is left; a wheel that is already nearer keeps its angle.
  angle = std::min(angle, goal + 360);
  turnOn(kLastBit);
}
void PickerWheel::turnOn(float seconds) {
  turning = count(*this, angle, goal, seconds,
                  [this](float now) {
                    click(now);
                    disc->setLocalAngle(angle = now);
                  })
                .ease(Ease::OutCubic)
                .realTime()
                .onEnd([this] {
                  // Cleared first, so that OnSpinEnd may start the next spin.
                  spinning = false;
                  OnSpinEnd(landing);
                });
}
// The pointer is flicked by each border that passes.
void PickerWheel::click(float now) {
  float each = 360 / float(pieces.size());
  // Pieces are centred on multiples of their width, so the half moves the step to the borders
  // between them.
  int passed = int(std::floor(now / each + 0.5f));
  if (passed == clicks) return;
  clicks = passed;
  audio().PlaySpinFx();
  pointer->setLocalAngle(-16);
  turnTo(*pointer, 0, 0.12f).realTime();
}
void PickerWheel::onDisable() {
  turning.stop();
  spinning = false;
}
