// The cards of the lane battle. A deck fights as one: whoever has brought some of his tanks further than others needn't leave those at
// home.
#pragma once
#include "data/tanks.h"

std::vector<DataTankInfor> deckOf(const std::optional<std::vector<DataTankInfor>>& tanks);  // those that fight

double strengthOf(const DataTankInfor& tank);               // compared with itself at the level at which all costs and kinds are even
double strengthOf(const std::vector<DataTankInfor>& deck);  // of its cards on average
int levelFor(double strength, const DataTankInfor& tank);   // at which this one is about so strong, as far as it has evolved
void fightAsOne(std::vector<DataTankInfor>& tanks);         // gives all cards among them the level of their average strength

std::vector<RewardType> bestDeck();  // the player's strongest tank of each kind, and then whoever is strongest
bool strongerStaysOut();             // with these all of his cards would be clearly stronger
