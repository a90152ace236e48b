#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {
namespace {

constexpr int kTotalWarQuest = 15;

bool isSet(const char* parameter) {
    Model* model = BattleNode::getInstance()->GetModel();
    return model && model->GetValue<int>(parameter) != 0;
}

}  // namespace

bool TotalWarBattleLogic::isTotalWarBattle() {
    BattleNode* battle = BattleNode::getInstance();
    AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    return area && area->getQuestType() == kTotalWarQuest;
}

bool TotalWarBattleLogic::isTotalWarOverKillMode(bool withTurnLimit) {
    if (!isTotalWarBattle()) return false;
    BattleNode* battle = BattleNode::getInstance();
    int limit = battle->getAreaNode()->getTurnLimit();
    if (withTurnLimit && limit > 0 && battle->getTotalTurn() > limit) return false;
    return isSet("total_war_over_kill_mode");
}

bool TotalWarBattleLogic::isTotalWarOnlyAutoPlay() {
    return isTotalWarBattle() && isSet("total_war_only_auto_play_mode");
}

}  // namespace Battle
