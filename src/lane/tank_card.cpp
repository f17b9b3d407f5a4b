/*
 * Draws a tank as a card and, in a battle, shows whether it can be played. Init has to come first:
 * it fills the card, stores the tank that showAgainst looks up later, and puts back what showWait
 * had changed. showWait may then be called again and again, as it moves the card only when ready
 * changes.
 */
#include "lane/tank_card.h"

#include "data/data_manager.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "ui/text_mutil.h"

COMPONENT(TankCardUI, Component, face, tankNameTxt, txtLevel, txtMana, tankCdTxt, txtWait, frameCard, tankImage, fillImage, lockOb,
          cooldown, kind, answer, holdStar)

static std::string secondsText(float seconds) {  // 4s, 4.5s
  char text[16];
  std::snprintf(text, sizeof text, "%gs", double(seconds));
  return text;
}

void TankCardUI::Init(const DataTankInfor& tank, bool isUnlock) {
  constexpr int kRow = 5;
  const Tank& known = PlayerTank::ofRecord(tank.tankType);
  data = tank;
  UIExtention::SetText(tankNameTxt.get(), known.name);
  txtLevel->text = "Lv." + std::to_string(tank.levelTank);
  txtMana->text = std::to_string(known.statsCM.manaSpawn);
  tankCdTxt->text = secondsText(known.statsCM.timeSpawnTank);
  frameCard->picture = DataManager::GetFrameCard(known.rality);
  tankImage->picture = known.avatar(tank.evolveLevel);
  kind->picture = pictureOf(known.statsCM.kind);
  kind->object->setActive(known.statsCM.kind != LaneKind::none);
  lockOb->setActive(!isUnlock);
  fillImage->amount = 0;
  txtMana->color = Color();
  shine(isUnlock);
  txtWait->text.clear();
  ready = false;
  face->at.y = 0;
  // Stars beyond five replace the first ones by the second kind: 7 gives five stars, two of them
  // second. With 3, second is -2, so three plain ones are shown.
  int stars = int(known.rality) + tank.evolveLevel, second = std::min(stars - kRow, kRow);
  holdStar->show(std::clamp(stars, 0, kRow), [&](Object& star, int i) {
    star.get<Image>()->picture = Picture::named(i < second ? "Icons/star-second" : "Icons/star");
  });
}

void TankCardUI::shine(bool bright) { frameCard->color = tankImage->color = bright ? Color() : Color::hex(0x8b92a8); }

void TankCardUI::showWait(float rest, float seconds, float mana) {
  constexpr float kRises = 16, kJumps = 70;
  // The larger share counts, as both must be gone: a rest of 0.2 and mana of 0.5 veil half the
  // card.
  fillImage->amount = std::clamp(std::max(rest, mana), 0.0f, 1.0f);
  // Rounded up, so 0.3 seconds still read as 1.
  txtWait->text = rest > 0 ? std::to_string(int(std::ceil(seconds))) : "";
  txtMana->color = mana > 0 ? Color::hex(0xff8a7a) : Color();
  bool now = rest <= 0 && mana <= 0;
  shine(now);
  // Without this, each call would start the movement anew.
  if (std::exchange(ready, now) == now) return;
  stopTweens(*face);
  // Here ready has just changed. With no rest left, either the card became playable and rises, or
  // the mana no longer suffices and it sinks back.
  if (rest <= 0) {
    slideYTo(*face, now ? kRises : 0, 0.15f).ease(Ease::OutBack);
    return;
  }
  slideYTo(*face, kJumps, 0.09f).onEnd([face = face] { slideYTo(*face, 0, 0.22f).ease(Ease::InQuad); });  // it was played
}

void TankCardUI::showAgainst(LaneKind enemy) {
  LaneKind own = PlayerTank::ofRecord(data.tankType).statsCM.kind;
  answer->setActive(stops(own, enemy));
  kind->color = Color().withAlpha(stops(enemy, own) ? 0.35f : 1);
}
