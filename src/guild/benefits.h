// What members buy and earn for themselves: tech, prayers and achievements. It is the player's own, and stays when he leaves the guild.
#pragma once
#include "guild/guild_data.h"

namespace guildTech {
enum class Answer { done, locked, highest, tooDear };

const DataGroupGuildTech& line(EGuildTechType type);
int level(EGuildTechType type);
float amount(EGuildTechType type, int level);  // what a level brings, in all
Gifts price(EGuildTechType type);              // of the next level; nothing after the last
Answer upgrade(EGuildTechType type);

Gifts spent();            // on all levels, as they cost now
Answer reset(bool free);  // all levels for what they cost: once for nothing, then for gems
}  // namespace guildTech

bool mayPray(const DataGuildPray& prayer, bool byFilm);  // today, and he can pay it
void pray(const DataGuildPray& prayer, bool byFilm);

// Once for each step.
bool canClaimAchievement(const DataGroupArchievementGuild& group, int step);
void claimAchievement(const DataGroupArchievementGuild& group, int step);
bool achievementWaits();  // in his guild
