#pragma once

#include "server/Call.h"

namespace world {

// What the built-in server answers, an area a file. A new one gets a line here and in WorldServer.cpp.
void addAccountAnswers(Answers& answers);
void addBattleAnswers(Answers& answers);
void addCampaignAnswers(Answers& answers);
void addCoopAnswers(Answers& answers);
void addFriendAnswers(Answers& answers);
void addGachaAnswers(Answers& answers);
void addGiftAnswers(Answers& answers);
void addGrowthAnswers(Answers& answers);
void addHomeAnswers(Answers& answers);
void addLoginAnswers(Answers& answers);
void addMissionAnswers(Answers& answers);
void addPurchaseAnswers(Answers& answers);
void addQuestAnswers(Answers& answers);
void addRaidAnswers(Answers& answers);
void addRankingAnswers(Answers& answers);
void addShopAnswers(Answers& answers);
void addStoreAnswers(Answers& answers);
void addTotalWarAnswers(Answers& answers);
void addTraversalAnswers(Answers& answers);
void addUnitAnswers(Answers& answers);

// Home greets a newcomer with nothing but his first seven presents; later a day has a notice or tells who has
// borrowed a unit.
bool isNewcomer(const Player& player);
// What the first login of a day adds to its answer.
void tellCampaigns(Call& call, Json& answer);
// When the player may draw a scratch card again; 0: he never has.
std::time_t nextScratch(const Player& player);

}  // namespace world
