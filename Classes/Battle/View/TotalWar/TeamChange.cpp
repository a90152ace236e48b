// One team of the corps gives way to the next.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitExchange.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <algorithm>

namespace Battle {

// The turn has passed on already: when the last unit's turn begins, the team's last has. The battle changes
// teams with the turn after that.
void TotalWarBattleScene::endPartyRotateState() {
    SoloBattleScene::endPartyRotateState();
    const BattleNode* battle = BattleNode::getInstance();
    const int limit = battle->getAreaNode()->getTurnLimit();
    const bool isLastTurn = limit > 0 && battle->getTotalTurn() >= limit;
    const auto units = static_cast<int>(PartyNode::ofBattle()->getUnitList().size());
    const UnitNode* current = PartyNode::currentUnit();
    if (current && current->getIndex() == units && !isLastTurn)
        battleManager->getRootModel()->SetValue("total_war_change_team", 1);
}

void TotalWarBattleScene::beginTeamRotateState() {
    const int next = TotalWarBattleLogic::getTeamIndex() + 1;
    if (next < teamCount) battleManager->getRootModel()->SetValue("total_war_current_team_index", next);
}

void TotalWarBattleScene::updateTeamRotateState(float) {
    if (TotalWarBattleLogic::getTeamIndex() != teamIndex) {
        teamIndex = TotalWarBattleLogic::getTeamIndex();
        teamRotation();
    }
    const auto& panels = partyLayer->getUnitLayers();
    const bool isMoving = std::any_of(panels.begin(), panels.end(), [](const UnitLayer* panel) {
        return panel->getNumberOfRunningActions() > 0;
    });
    if (isMoving || battleManager->isNextStateRequested()) return;
    auto* conditions = StatusConditionManager::getInstance();
    const StatisticNode* statistic = StatisticNode::getInstance();
    conditions->onUpdateBattleTurn(statistic->getTotalTurn(), static_cast<float>(statistic->getFloorTurn()));
    conditions->startConditionsUpdate();
    battleManager->goToNextState();
}

// The panels leave and come back with the next team's units.
void TotalWarBattleScene::teamRotation() {
    constexpr float kSeconds = 0.2f, kFar = 10000;
    std::vector<UnitLayer*> panels = partyLayer->getUnitLayers();
    std::sort(panels.begin(), panels.end(), [](const UnitLayer* one, const UnitLayer* other) {
        return one->getPositionX() < other->getPositionX();
    });
    for (std::size_t i = 0; i < panels.size(); ++i) {
        UnitLayer* panel = panels[i];
        panel->clearDamageLabels();
        panel->setViewIndex(static_cast<int>(i) + 1);
        const Vec2 place = panel->getPosition();
        const bool isLast = i + 1 == panels.size();
        const auto away = [this, isLast] {
            if (!isLast) return;
            changeUnit();
            startChangeToTeam();
        };
        panel->runAction(engine::Sequence::create(engine::MoveTo::create(kSeconds, place - Vec2(kFar, 0)),
                                                  engine::CallFunc::create(away),
                                                  engine::MoveTo::create(kSeconds, place)));
    }
    partyLayer->hideDamageAndHealLabel();
    battleManager->getRootModel()->SetValue("total_war_change_team", 0);
    showTeamNumber();
}

// What lies on the field concerns every team; all else has gone with the last one.
void TotalWarBattleScene::changeUnit() {
    PartyNode* party = PartyNode::ofBattle();
    const std::vector<UnitNode*> units = party->getUnitList();
    std::vector<NodeBase*> owners(units.begin(), units.end());
    owners.push_back(BattleNode::getInstance()->getPuzzleNode());
    owners.push_back(party);
    for (const NodeBase* owner : owners) {
        for (auto* status : owner->GetChildren<StatusNodeBase>()) battleManager->DestroyNodeNow(status);
    }

    const std::unique_ptr<Model> team(BattleMediator::createTotalWarPartyModel(information, teamIndex));
    const std::vector<Model*> members = team->children();
    for (UnitNode* unit : units) {
        const auto place = static_cast<std::size_t>(unit->getIndex() - 1);
        if (place >= members.size()) continue;
        team->RemoveChild(members[place]);
        exchangeUnit(*unit, std::unique_ptr<Model>(members[place]));
    }
    // Only now, for some look at their companions.
    for (UnitNode* unit : units) {
        unit->invokeAbilityWithCallback([this, unit] {
            StatusConditionManager::getInstance()->onTransform(unit);
            partyLayer->updateHp();
        });
    }
    for (UnitLayer* panel : partyLayer->getUnitLayers()) {
        panel->resetChargeGaugeUI();
        panel->resetAttackerNode();
        panel->resetWaitNode();
        panel->resetTurnIcon();
        panel->resetSkillMaxImage();
        panel->resetCPCountImage();
        panel->updateStatus();
    }
    party->initHp();
    partyLayer->updateHp();
}

void TotalWarBattleScene::startChangeToTeam() {
    drainBoard([this, hold = BattleManager::holdState()] { onChangeToTeam(); });
}

void TotalWarBattleScene::onChangeToTeam() {
    refillBoard();
    PartyNode::ofBattle()->onTeamRotate();
}

void TotalWarBattleScene::updateTotalWarEnemyActionChangeState(float) {
    if (battleManager->isNextStateRequested()) return;
    BlockManager* panels = puzzleLayer->getBlockManager();
    if (static_cast<float>(panels->allBlocks().size()) < static_cast<float>(panels->getBlockMax()) * 0.5f)
        return;
    if (const FloorNode* floor = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()) {
        for (EnemyNode* enemy : floor->getEnemies()) enemy->setChangeFormState();
    }
    battleManager->goToNextState();
}

}  // namespace Battle
