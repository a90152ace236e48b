#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <string>

namespace Battle {

// The root of a battle: how it began, how it stands, how it ended. Its children, in this order:
//
//     TutorialBattleModel      only until the player has finished the tutorial
//     StatisticModel           a ScoreModel for each floor, and the battle's log
//     PuzzleModel              the board
//     FieldModel
//     PartyModel               its units, each with its skills
//     AreaModel                the stage: DropAggregateModel, then the floors with their enemies
//
// Times are texts like "1970-01-01 09:00:00"; an empty one means that there is no limit.
class BattleModel : public Model {
public:
    static constexpr const char* kTypeName = "BattleModel";
    BattleModel() : Model(kTypeName) {}
    void InitModelParams() override;

    // What no battle can do without, to be told to developers: "a floor (FloorModel in AreaModel)". "" when
    // nothing is missing.
    std::string findMissing() const;

    // The battle is entered again, after a defeat or from its backup. Not a part of the backup.
    bool isRestart() const { return restart; }
    void setRestart(bool newRestart) { restart = newRestart; }

private:
    bool restart = false;
};

}  // namespace Battle
