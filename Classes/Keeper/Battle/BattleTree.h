#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <functional>
#include <memory>
#include <vector>

class BattleInformationModel;
namespace Battle {
class BattleModel;
}

// A battle's models: made from what the screens have gathered, and read again once it is over.
// BattleModel.h tells how they hang together.

// Called now and then while the models are built, where a room of players wants to be kept alive; may be
// empty.
using BuildProgress = std::function<void()>;

std::unique_ptr<Battle::BattleModel> buildBattle(BattleInformationModel* battle,
                                                 const BuildProgress& progress);
// For a solo battle it first writes into the information who fights (`coopPlayers`, `coopUnits`).
Battle::Model* buildParty(BattleInformationModel* battle);
Battle::Model* buildArea(BattleInformationModel* battle, const BuildProgress& progress);
// All that the server and the result screens want to know. Null when the master data lack the stage.
BattleInformationModel* readBattle(const Battle::Model& root);

// A number that only the player who began the battle can go on with.
int battleCheckNumber();

// ---- The tree ----

Battle::Model* makePart(const char* type);
Battle::Model* addPart(Battle::Model* parent, const char* type);
std::vector<Battle::Model*> partsOf(const Battle::Model* parent, const char* type);
Battle::Model* partOf(const Battle::Model* parent, const char* type);  // the first; null without one
