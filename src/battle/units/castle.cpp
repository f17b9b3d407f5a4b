#include "battle/units/castle.h"
COMPONENT(Castle, Component)
