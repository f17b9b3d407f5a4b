// Who the player is: every record of him that a server gets begins with it.
#pragma once
#include "data/data_manager.h"
#include "server/base_api.h"

template <class Record>
Record recordOfPlayer() {
  Record me;
  me.fbId = DataManager::FacebookId;
  me.gameCenterId = DataManager::GameCenterId;
  me.googleId = DataManager::GoogleId;
  me.userId = GameRes::PlayerId();
  me.name = GameRes::PlayerName();
  me.country = BaseApi::country();
  me.avaId = DataManager::AvatarID();
  me.frameId = DataManager::FrameId();
  return me;
}
