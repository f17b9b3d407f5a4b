// A player as a row of Prefabs/UI/Guild/MemberRow. A tap on it opens his card.
#pragma once
#include "guild/guild_manager.h"

class RecycleList;

void showMember(Object& row, const DataUserInfor& user, const GuildData* guild = nullptr);  // none: his own, where it is known
std::vector<DataUserInfor> ownLast(std::vector<DataUserInfor> members);                     // and himself as he is now
void showAgain(RecycleList& list, int count);                                               // where it stands
