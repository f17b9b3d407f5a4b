// A plain boss: what makes it special are its attacks.
#include "enemies/bosses/boss_base.h"

class BossDevilKabut : public BossBase {};
COMPONENT(BossDevilKabut, BossBase)
