/*
 * Holds the one raid that battle and screens share, and describes both sides of it: the player
 * from his saved data, a made-up opponent by chance.
 */
#include "battle/level/raid.h"

#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/random.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"

Raid& raid() {
  // Made on the first call and then kept, so a raid's values stay until somebody overwrites them.
  static Raid it;
  return it;
}

RaidUser myRaidUser() {
  GameHelper* device = GameHelper::Instance();
  return {GameRes::PlayerName(), device ? device->countryCode : "", DataManager::AvatarID(), DataManager::FrameId()};
}
RaidUser madeUpOpponent() {
  Random& chance = looksRandom();
  auto any = [&](const std::vector<std::string>& list, const char* none) {
    return list.empty() ? none : list[chance.range(0, int(list.size()))];
  };
  return {any(Name::namesUser(), "Rusty"), any(Name::countries(), "us"), chance.range(0, int(AvatarData::avatars().size())),
          chance.range(0, int(AvatarData::frames().size()))};
}
