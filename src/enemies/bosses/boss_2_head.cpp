// A boss with two heads. Each has a health of its own; the first that is broken is gone for good, and the other one's skill takes its
// turns.
#include "battle/battle.h"
#include "enemies/bosses/boss_base.h"
#include "engine/physics/body.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"

class Boss2Head : public BossBase {
 public:
  Ref<Object> PointHead1, PointHead2;
  std::vector<std::string> slotStart, slotHead1, slotHead2;  // of the skeleton: hidden from the start, and when that head breaks
  std::vector<Ref<Object>> head;                             // what is left of each
  std::vector<Ref<Particles>> FXBreak;

  void Initialized() override {
    BossBase::Initialized();
    maxHealth += maxHealth / 2;
    healthHead1 = healthHead2 = maxHealth / 2;
    HideSlot(slotStart);
    HealthBar(0, 0);  // it comes wounded, and the display says so from the start
  }
  void TakeDamage(int damage, vec2 direction, float push) override {
    TwoHeadTakeDamage(damage);
    BossBase::TakeDamage(damage, direction, push);
  }
  void TakeDamgeFlame(int damage) override {
    TwoHeadTakeDamage(damage);
    BossBase::TakeDamgeFlame(damage);
  }

 private:
  // Whichever head its own last shot struck nearer to.
  void TwoHeadTakeDamage(int damage) {
    if (break1Head || isDeath) return;
    (isHead1(hitPoint) ? healthHead1 : healthHead2) -= damage;
    if (healthHead1 <= 0)
      breakHead(0, slotHead1);
    else if (healthHead2 <= 0)
      breakHead(1, slotHead2);
  }
  bool isHead1(vec2 point) const { return glm::distance(point, PointHead1->position()) <= glm::distance(point, PointHead2->position()); }
  void breakHead(int which, const std::vector<std::string>& slots) {
    break1Head = true;
    which == 0 ? skillCf.at(2) = skillCf.at(0) : skillCf.at(0) = skillCf.at(2);
    HideSlot(slots);
    FXBreak[which]->play();
    head[which]->setActive(true);
    for (Body* fallen : head[which]->all<Body>()) fallen->object->setParent(mapObject());
    parts.clear();
  }
  void HideSlot(const std::vector<std::string>& slots) {
    for (const std::string& slot : slots) skeletonAnimation->emptySlot(slot);
  }

  int healthHead1 = 0, healthHead2 = 0;
  bool break1Head = false;
};
COMPONENT(Boss2Head, BossBase, PointHead1, PointHead2, slotStart, slotHead1, slotHead2, head, FXBreak)
