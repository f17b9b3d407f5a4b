// What stands about a guild on its card, and in a row of a list.
#pragma once
#include "menus/guild/guild_panel.h"

void showCard(Object& card, const GuildData& guild);
void showJoin(Button& button, const GuildData& guild);  // or what stands in the way
void showRow(Object& row, const GuildData& guild);      // a tap on it opens the guild
