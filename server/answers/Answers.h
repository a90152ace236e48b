#pragma once

#include "server/Call.h"

namespace world {

// What the built-in server answers, an area a file. A new one gets a line here and in WorldServer.cpp.
void addBattleAnswers(Answers& answers);
void addContestAnswers(Answers& answers);
void addGiftAnswers(Answers& answers);
void addHomeAnswers(Answers& answers);
void addLoginAnswers(Answers& answers);
void addMissionAnswers(Answers& answers);
void addQuestAnswers(Answers& answers);
void addRaidAnswers(Answers& answers);
void addShopAnswers(Answers& answers);
void addUnitAnswers(Answers& answers);

}  // namespace world
