/*
 * Spends a given number of points on the houses of one island after another, with flying tokens,
 * stars and fireworks. begin() sets the state, and onFrame() calls tick() while the button is
 * held. tick() books points at once in `now` and in the house, whereas fill, smoke and stars
 * follow when the token lands. After a finished island celebrate() calls nextIsland, whose owner
 * must answer with go(), or `moving` stays true and building stands still.
 */
#include "island/build_sequence.h"

#include "data/records.h"
#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/particles.h"
#include "engine/stage/solids.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "island/island_object.h"
#include "island/mg_pvp.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"
#include "ui/share_button.h"
#include "ui/text_mutil.h"

COMPONENT(HoldButton, Button)
COMPONENT(BuildSequence, Component, btnHoldToBuild, tfPointHouse, tfPointStar, ready, complete, share, bonus, lesson, iconPointHouse,
          targetStar, recProgress, txtPointToBuild, txtStarValue, txtBonus)

void HoldButton::pressed(const Touch& touch) {
  Button::pressed(touch);
  // A count and not a flag, so that with two fingers down, lifting one still holds the button.
  ++fingers;
}
void HoldButton::released(const Touch& touch) {
  Button::released(touch);
  // Stops at 0: a release arriving after onDisable() would otherwise leave -1, and the next press
  // would reach 0 and not count as holding.
  fingers = std::max(0, fingers - 1);
}
void HoldButton::onDisable() {
  Button::onDisable();
  fingers = 0;
}

void BuildSequence::onCreate() {
  ready->setActive(false);
  complete->setActive(false);
}
void BuildSequence::onDisable() {
  stage = nullptr;
  done = true;
  complete->setActive(false);
  bonus->setActive(false);
  for (Ref<Object> token : std::exchange(tokens, {}))
    if (token) destroy(*token);  // or it would arrive where nobody builds any more
}
void BuildSequence::begin(Diorama& shown, IslandObject& first, const BuildState& from, int points, int lost) {
  constexpr int kTicks = 60;  // three seconds
  stage = &shown;
  now = from;
  left = points;
  toRepair = lost;
  // With a tick each 0.05 seconds, 600 points go in tens for three seconds. 30 points go one by
  // one in half that time, and 100,000 are capped at 200 a tick, which takes 25 seconds.
  perTick = std::clamp(points / kTicks, 1, 200);
  shownStars = from.stars;
  // A run cut short by onDisable() had its tokens destroyed before they landed, so the count has
  // to start anew.
  flying = 0;
  done = false;
  btnHoldToBuild->object->setActive(true);
  lesson->setActive(MGPvP::StepTutorialPP < MGPvP::kRaidsLearnt);
  txtPointToBuild->text = std::to_string(left);
  txtStarValue->text = std::to_string(shownStars);
  go(first);
}
void BuildSequence::go(IslandObject& next) {
  island = &next;
  // Ends the pause that tick() began when the previous island was completed.
  moving = false;
  ready->setActive(true);
  recProgress->object->setActive(true);
  island->curComponentFill()->PlayFxFill(true);
  island->ShowSmoke(toRepair > 0);
  showHouseSign(*recProgress, *stage, *island->curComponentFill());
}

std::string textOf(const DataStatsIsland& bonus) {
  // A value of 0.05 reads as 5%.
  std::string value = "<color=#56ff23>" + std::to_string(std::lround(bonus.value * 100)) + "%</color>";
  return MutilLanguage::getStringWithKey(bonus.des, StateCapText::None, FormatText::F_String, {value});
}

void showHouseSign(Rect& sign, const Diorama& stage, const ComponentFill& house) {
  constexpr float kBelowName = 275;  // of the island
  vec2 top = screenToCanvas(stage.toScreen(house.GetPosProgress(1)));
  // Canvas positions count from the centre, so half the height is the top edge. On a canvas 1920
  // high, a roof at 700 would put the sign at 790, but it is held at 960 - 275 = 685.
  sign.at = {top.x, std::min(top.y + 90, canvasSize().y / 2 - kBelowName)};
  sign.object->child("Text")->get<Label>()->text = std::to_string(house.GetPointRemain());
}
vec2 BuildSequence::placeOf(const ComponentFill& house, float share) const {
  return screenToCanvas(stage->toScreen(house.GetPosProgress(share)));
}

void BuildSequence::onFrame(float) {
  constexpr double kEach = 0.05;
  if (!building() || !island) return;
  if (!moving) showHouseSign(*recProgress, *stage, *island->curComponentFill());
  // Having spent all points isn't enough: tokens may still fly, or an island may be changing.
  // `done` is set before the callback, so building() is false from then on and the callback comes
  // once.
  if (left == 0 && flying == 0 && !moving) {
    done = true;
    ready->setActive(false);
    island->curComponentFill()->PlayFxFill(false);
    if (onCompleteBuild) onCompleteBuild();
  } else if (left > 0 && !moving && (btnHoldToBuild->isHold() || input().held(Control::fire)) && realTime() >= lastTime + kEach) {
    lastTime = realTime();
    tick();
  }
}
void BuildSequence::tick() {
  if (lesson->active()) {
    lesson->setActive(false);
    MGPvP::StepTutorialPP = MGPvP::kRaidsLearnt;
  }
  ComponentFill& house = *island->curComponentFill();
  // The smallest of the three keeps a tick within one house: with 10 a tick, 25 left and 4 still
  // needed, 4 are spent and the next tick starts on what follows.
  int points = std::min({perTick, left, house.GetPointRemain()});
  left -= points;
  btnHoldToBuild->object->setActive(left > 0);
  house.pointValue += points;
  txtPointToBuild->text = std::to_string(left);

  BuildState after = islands::AddProgressIsland(now, points);
  // `next` is the id of the island that follows if these points finished this one, otherwise -1.
  int stars = after.stars - now.stars, next = after.idIsland != now.idIsland ? after.idIsland : -1;
  now = after;
  int built = house.pointValue;
  // The token carries the numbers as of this tick, because by its landing 0.7 seconds later the
  // house and `now` may have moved on.
  fly(*tfPointHouse, iconPointHouse->object->position(), placeOf(house, float(built) / float(house.data.require)), 260, 0.7f,
      [=, this, house = Ref(&house)] {
        toRepair -= points;
        if (island) island->ShowSmoke(toRepair > 0);
        if (house) arrived(*house, built, stars, next);
      });
  if (!house.complete()) return;
  house.PlayFxFill(false);
  if (next >= 0) {
    moving = true;
  } else {
    // Moves on at once, so the next tick fills the next house while tokens for this one are still
    // in the air.
    ++island->idxHouseActive;
    island->curComponentFill()->SetFill(0);
    island->curComponentFill()->PlayFxFill(true);
  }
}
void BuildSequence::arrived(ComponentFill& house, int built, int stars, int next) {
  audio().PlayFxFillHouse();
  house.UpdateFill(float(built) / float(house.data.require));
  // Only the token that brought the last points goes further. For a house of 100 filled by 30 a
  // tick, those landing with 30, 60 and 90 stop here and the one with 100 sets off the bloom and
  // the stars.
  if (built < house.data.require) return;
  shakeScale(*house.object, 0.12f, 0.5f);
  house.getInParents<IslandObject>()->bloom(house);
  audio().PlayLevelUpFx();
  showBonus();
  sendStars(placeOf(house, 1), stars, next);
}
void BuildSequence::showBonus() {
  constexpr float kLine = 50, kRim = 24;
  std::string text;
  int house = islands::GetCurrentIdxHouse(now.idIsland, now.progress), lines = 0;
  GroupStats stats = islands::GetStatsIsland(now.idIsland).at(house);
  for (const DataStatsIsland& each : stats.data) {
    if (lines++) text += '\n';
    text += textOf(each);
  }
  UIExtention::SetValue(txtBonus.get(), text);
  bonus->get<Rect>()->size.y = kLine * float(lines) + kRim;
  bonus->setActive(false);  // it appears anew
  bonus->setActive(true);
  // Without this the timer of the house before would close the new bonus too early.
  cancel("Bonus");
  later("Bonus", 2, [this] { bonus->setActive(false); });
}
void BuildSequence::sendStars(vec2 from, int stars, int next) {
  constexpr int kMost = 10;
  int tokens = std::clamp(stars, 1, kMost);  // a house without stars leads on as well
  for (int i = 0; i < tokens; ++i) {
    bool last = i == tokens - 1;
    // The last token takes the remainder: 23 stars make ten tokens, nine of 2 and one of 5. With
    // no stars there is a single token worth 0.
    int share = last ? stars - stars / tokens * (tokens - 1) : stars / tokens;
    ++flying;
    later("Star", 0.1f * float(i), [=, this] {
      // The waiting star was counted as flying already. fly() counts it again within this same
      // call, so onFrame() can't find 0 in between and end the building.
      --flying;
      fly(*tfPointStar, from, targetStar->object->position(), -220, 0.8f, [=, this] {
        audio().PlayPickItemFx();
        txtStarValue->text = std::to_string(shownStars += share);
        shakeScale(*targetStar->object, 0.25f, 0.2f);
        if (last && next >= 0) run(celebrate(next));
      });
    });
  }
}

// Fireworks over one house after the other. A tap leads on at once.
Routine BuildSequence::celebrate(int next) {
  constexpr double kSeen = 4;
  // `next` is the island to come, so the finished one is next - 1.
  share->about = Chapter::GetNameChapter(next - 1);
  complete->setActive(true);
  bonus->setActive(false);
  recProgress->object->setActive(false);
  sparkle("Effects/confetti", *complete, {0, 120}, 1.3f);
  audio().PlaySFX(audio().evolveTank);
  if (island)
    for (size_t i = 0; i < island->houses.size(); ++i)
      if (Ref<ComponentFill> house = island->houses[i])
        later("Joy", 0.3f * float(i), [this, house] {
          if (!house || !stage) return;
          shakeScale(*house->object, 0.2f, 0.6f);
          sparkle("Effects/salute", *complete, placeOf(*house, 1.4f), 1.8f);
        });
  double end = realTime() + kSeen;
  co_await until([this, end] {
    const Pointer* finger = input().pointer();
    // A tap on the share button doesn't count as leading on, or the button would vanish as it is
    // pressed.
    return realTime() >= end || (finger && finger->pressed && !isOnTopAt(finger->at, *share->object));
  });
  // Fireworks still waiting would otherwise go off after the show has been closed.
  cancel("Joy");
  complete->setActive(false);
  if (nextIsland) nextIsland(next);
}

void BuildSequence::fly(const Object& token, vec2 from, vec2 to, float bend, float seconds, std::function<void()> onEnd) {
  Random& chance = looksRandom();
  Object& copy = instantiate(token, token.parent());
  Rect& rect = *copy.get<Rect>();
  copy.setActive(true);
  from += vec2(chance.range(-24.0f, 24.0f), chance.range(-24.0f, 24.0f));
  // The control point of the curve below. A bend of 260 pushes it left and up by that much, one of
  // -220 right and up by 220, each give or take 60.
  vec2 middle = (from + to) * 0.5f + vec2(chance.range(-60.0f, 60.0f) - bend, std::abs(bend) + chance.range(-60.0f, 60.0f));
  rect.at = from;
  copy.setScale(0.4f);
  scaleTo(copy, chance.range(0.9f, 1.25f), seconds * 0.5f);
  // Landed tokens have been destroyed and their Refs are empty; dropping them here keeps the list
  // to those still in flight.
  std::erase_if(tokens, [](Ref<Object> token) { return !token; });
  tokens.push_back(copy);
  ++flying;
  tween(rect, seconds, [=, &rect](float t) { rect.at = (1 - t) * (1 - t) * from + 2 * (1 - t) * t * middle + t * t * to; })
      .ease(Ease::InOutSine)
      .onEnd([this, &copy, onEnd] {
        --flying;
        destroy(copy);
        onEnd();
      });
}
