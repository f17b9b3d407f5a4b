// The players that the server's stand-in knows by their records. Features that make up others enter theirs.
#pragma once
#include "account/user_record.h"

std::optional<DataUserInfor> storedUser(const std::string& id);  // as others may see him
std::vector<DataUserInfor> storedUsers();                        // those that play

struct EnterUsers {
  EnterUsers(std::function<std::optional<DataUserInfor>(const std::string& id)> find);
};
