// The players that the server's stand-in knows by their records. Features that make up others enter theirs.
#pragma once
#include "account/user_record.h"
#include "engine/core/event.h"

std::optional<DataUserInfor> storedUser(const std::string& id);  // as others may see him

// Players who have chosen cards for the lane battle.
std::vector<DataUserInfor> bestCommanders();    // of this season
std::vector<DataUserInfor> latestCommanders();  // who played last

// A season of the lane battle lasts four weeks, from a Monday on.
int64_t laneSeasonBegan(int64_t now);
std::vector<DataUserInfor> bestCommandersOf(int64_t season);  // as it ended: their ids and ratings alone

// A player asks for this one alone: he means to fight him.
inline Event<const std::string&, DataUserInfor&> onUserAsked;  // by whom, and the answer

struct EnterUsers {
  EnterUsers(std::function<std::optional<DataUserInfor>(const std::string& id)> find);
};
