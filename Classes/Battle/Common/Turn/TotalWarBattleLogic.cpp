/*
 * Answers questions about a total war battle by reading the models afresh at each call, so nothing
 * is kept here between calls. The area's model tells the kind of battle and the turn limit, the
 * battle's model holds the mode switches and the team index, and the player's data supplies the
 * corps. The mode questions ask for the kind of battle first, which also makes sure that a battle
 * with a model exists before its switches are read.
 */
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Model/AreaModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/framework/Battle/Model/Model.h"

#include <cstring>

namespace Battle {
namespace {

constexpr int kTotalWarQuest = 15;

// Enemies ask while the battle is being made, when the nodes aren't linked yet: the models are.
const Model* areaModel() {
    const BattleNode* battle = BattleNode::getInstance();
    if (!battle || !battle->GetModel()) return nullptr;
    if (const AreaNode* area = battle->getAreaNode()) return area->GetModel();
    // Until the area node is linked, its model is found among the children of the battle's model
    // by the text of its type.
    for (const Model* child : battle->GetModel()->children()) {
        if (std::strcmp(child->GetType(), AreaModel::kTypeName) == 0) return child;
    }
    return nullptr;
}

// Needs an existing battle node, so callers check isTotalWarBattle first.
bool isSet(const char* parameter) {
    Model* model = BattleNode::getInstance()->GetModel();
    return model && model->GetValue<int>(parameter) != 0;
}

}  // namespace

bool TotalWarBattleLogic::isTotalWarBattle() {
    const Model* area = areaModel();
    return area && area->GetValue<int>("quest_type") == kTotalWarQuest;
}

bool TotalWarBattleLogic::isTotalWarOverKillMode(bool withTurnLimit) {
    if (!isTotalWarBattle()) return false;
    // The area model can't be null here, as the check above has just read it.
    const int limit = areaModel()->GetValue<int>("turn_limit");
    // With a limit of 10, turn 10 still counts and turn 11 doesn't. A limit of 0 or less never
    // ends the mode.
    if (withTurnLimit && limit > 0 && BattleNode::getInstance()->getTotalTurn() > limit) return false;
    return isSet("total_war_over_kill_mode");
}

bool TotalWarBattleLogic::isTotalWarOnlyAutoPlay() {
    return isTotalWarBattle() && isSet("total_war_only_auto_play_mode");
}

TotalWarCorpsModel* TotalWarBattleLogic::getCorps() {
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    return list->getCorpsFromIndex(list->currentCorpsIndex);
}

int TotalWarBattleLogic::getTeamIndex() {
    return BattleNode::getInstance()->GetModel()->GetValue<int>("total_war_current_team_index");
}

int TotalWarBattleLogic::drawFeverChangeUnitId() {
    // Outside total war the corps isn't asked for at all, and the answer is 0.
    TotalWarCorpsModel* corps = isTotalWarBattle() ? getCorps() : nullptr;
    return corps ? corps->getFeverChangeUnitId(getTeamIndex()) : 0;
}

}  // namespace Battle
