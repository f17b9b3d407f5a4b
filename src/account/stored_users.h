// The players that the server's stand-in knows by their records. Features that make up others enter theirs.
#pragma once
#include "account/user_record.h"
#include "engine/core/event.h"

std::optional<DataUserInfor> storedUser(const std::string& id);  // as others may see him
std::vector<DataUserInfor> storedUsers();                        // those that play

// A player asks for this one alone: he means to fight him.
inline Event<const std::string&, DataUserInfor&> onUserAsked;  // by whom, and the answer

struct EnterUsers {
  EnterUsers(std::function<std::optional<DataUserInfor>(const std::string& id)> find);
};
