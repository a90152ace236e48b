/*
 * Passes battle events on to the conditions that listen for them. Conditions are registered in one
 * list; for each listener interface an audience is picked out of it by dynamic_cast and kept until
 * a condition comes or goes. The event methods tell their audience in order of registration.
 * Separately, updateStatusConditions has the abilities of the units, the party and the board
 * update themselves by their conditions, and the display is asked to refresh units or show an
 * ability.
 */
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <algorithm>
#include <iterator>
#include <tuple>

namespace Battle {
namespace {

// Made at the first getInstance and gone after destroy; a later getInstance starts with no
// conditions registered.
StatusConditionManager* instance = nullptr;

// Who listens to one kind of event. Sought at the first event after conditions have come: hits are many.
template <class Interface>
struct Audience {
    struct Entry {
        StatusConditionNodeBase* node;  // null: gone
        Interface* listener;
    };
    std::vector<Entry> entries;
    bool isOutdated = true;

    // Blanks the entries instead of erasing them, because tell may be walking through this very
    // vector when a condition goes. The next rebuild drops the blanks.
    void forget(const StatusConditionNodeBase* node) {
        for (Entry& entry : entries) {
            if (entry.node == node) entry.node = nullptr;
        }
        isOutdated = true;
    }
};

}  // namespace

struct StatusConditionManager::Listeners {
    template <class Interface, class... Parameters, class... Arguments>
    void tell(void (Interface::*event)(Parameters...), Arguments&&... arguments) {
        auto& audience = std::get<Audience<Interface>>(audiences);
        // Rebuilt only when no event is under way, since clearing the vector would pull it from
        // under an outer loop. A condition added during an event thus hears of nothing, nested
        // events included, until the next outermost one.
        if (audience.isOutdated && depth == 0) {
            audience.entries.clear();
            for (StatusConditionNodeBase* node : nodes) {
                if (auto* listener = dynamic_cast<Interface*>(node))
                    audience.entries.push_back({node, listener});
            }
            audience.isOutdated = false;
        }
        ++depth;
        for (const auto& entry : audience.entries) {
            // Looked at just before the call, as an earlier listener may have removed this one.
            // The arguments are not forwarded, because the next listener needs them as well.
            if (entry.node) (entry.listener->*event)(arguments...);
        }
        --depth;
    }

    std::vector<StatusConditionNodeBase*> nodes;
    // std::get finds an audience by its type, so an interface must stand here exactly once; a new
    // kind of event needs an entry before tell compiles for it.
    std::tuple<
        Audience<StatusConditionNodeBase>, Audience<IFeverConditionNode>, Audience<IEveryTurnConditionNode>,
        Audience<IFloorConditionNode>, Audience<IEnemySkillConditionNode>, Audience<ITransformConditionNode>,
        Audience<IUnitAttackToEnemyCondition>, Audience<IEnemyAttackToUnitCondition>,
        Audience<IJustEnemyAttackToUnitCondition>, Audience<IBattleStartConditionNode>,
        Audience<ISkillConditionNode>, Audience<ICrackPanelCondition>, Audience<IWithStatusConditionNode>>
        audiences;
    int depth = 0;  // an event may lead to another
};

StatusConditionManager::StatusConditionManager() : listeners(std::make_unique<Listeners>()) {}
// Defined here because unique_ptr must see Listeners complete to delete it.
StatusConditionManager::~StatusConditionManager() = default;

StatusConditionManager* StatusConditionManager::getInstance() {
    if (!instance) instance = new StatusConditionManager;
    return instance;
}

void StatusConditionManager::destroy() {
    delete instance;
    instance = nullptr;
}

void StatusConditionManager::addConditionNode(StatusConditionNodeBase* node) {
    listeners->nodes.push_back(node);  // still being made: what it listens to is seen later
    // All audiences go stale: a cast during construction sees only the bases built so far and
    // can't tell which interfaces the finished object has.
    std::apply([](auto&... audiences) { ((audiences.isOutdated = true), ...); }, listeners->audiences);
}

void StatusConditionManager::removeConditionNode(StatusConditionNodeBase* node) {
    auto& nodes = listeners->nodes;
    auto found = std::find(nodes.begin(), nodes.end(), node);
    if (found == nodes.end()) return;
    nodes.erase(found);
    std::apply([node](auto&... audiences) { (audiences.forget(node), ...); }, listeners->audiences);
}

// --- What happens

void StatusConditionManager::onBattleStart() {
    listeners->tell(&IBattleStartConditionNode::onBattleStart);
}
void StatusConditionManager::onPlayerInput() {
    listeners->tell(&IBattleStartConditionNode::onPlayerInput);
}
void StatusConditionManager::onContinueBattle() {
    listeners->tell(&StatusConditionNodeBase::onContinueBattle);
}
void StatusConditionManager::onUpdateFloor(int floorIndex, int floorCount) {
    listeners->tell(&IFloorConditionNode::onUpdateFloor, floorIndex, floorCount);
}
void StatusConditionManager::onUpdateBattleTurn(int totalTurn, float floorTurn) {
    // The turn listeners come first, then the skill conditions are cleared for the new turn. The
    // floor's turn loses its fraction: 2.5 is told as 2.
    listeners->tell(&IEveryTurnConditionNode::onUpdateBattleTurn, totalTurn, static_cast<int>(floorTurn));
    listeners->tell(&ISkillConditionNode::onUpdateSkillConditionAbility);
}
void StatusConditionManager::onUpdateStatusNode() {
    listeners->tell(&IWithStatusConditionNode::onUpdateStatus);
}
void StatusConditionManager::onStartFever() {
    listeners->tell(&IFeverConditionNode::onStartFever);
}
void StatusConditionManager::onEndFever() {
    listeners->tell(&IFeverConditionNode::onEndFever);
}
void StatusConditionManager::onSkillInvoke(CharacterNode* invoker) {
    listeners->tell(&ISkillConditionNode::onSkillInvoke, invoker);
}
void StatusConditionManager::onTransform(CharacterNode* character) {
    listeners->tell(&ITransformConditionNode::onTransform, character);
}

void StatusConditionManager::onCrackPanel(const std::vector<BurstBlockInfo>& records) {
    std::vector<BurstBlockInfo> counting;
    std::copy_if(records.begin(), records.end(), std::back_inserter(counting),
                 [](const BurstBlockInfo& record) { return record.has(BurstBlockInfo::PanelCondition); });
    // A tap without a panel flagged PanelCondition isn't told at all, so the panel conditions
    // don't count it among their taps. The list lives only for this call; a listener that needs it
    // later has to copy it.
    if (!counting.empty()) listeners->tell(&ICrackPanelCondition::onCrackPanel, counting);
}

void StatusConditionManager::onAttackToTarget(CharacterNode* attacker, CharacterNode* target) {
    // The casts sort a hit by who deals it and who takes it; between two units or two enemies
    // neither branch runs.
    const bool isByUnit = dynamic_cast<UnitNode*>(attacker), isOnUnit = dynamic_cast<UnitNode*>(target);
    if (isByUnit && dynamic_cast<EnemyNode*>(target)) onUnitAttackToEnemy(attacker, target);
    if (isOnUnit && dynamic_cast<EnemyNode*>(attacker)) onEnemyAttackToUnit(attacker, target);
}
void StatusConditionManager::onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target) {
    listeners->tell(&IUnitAttackToEnemyCondition::onUnitAttackToEnemy, attacker, target);
}
void StatusConditionManager::onUnitAttackEnd() {
    listeners->tell(&IUnitAttackToEnemyCondition::onUnitAttackEnd);
}
void StatusConditionManager::onUnitAttackExit() {
    listeners->tell(&IUnitAttackToEnemyCondition::onUnitAttackExit);
}
void StatusConditionManager::onEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {
    listeners->tell(&IEnemyAttackToUnitCondition::onEnemyAttackToUnit, attacker, target);
    // The second round begins only once the first has gone through its listeners. The ends are not
    // chained like this: onEnemyAttackEnd and onJustEnemyAttackEnd each need their own call.
    onJustEnemyAttackToUnit(attacker, target);
}
void StatusConditionManager::onEnemyAttackEnd() {
    listeners->tell(&IEnemyAttackToUnitCondition::onEnemyAttackEnd);
}
void StatusConditionManager::onJustEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {
    listeners->tell(&IJustEnemyAttackToUnitCondition::onJustEnemyAttackToUnit, attacker, target);
}
void StatusConditionManager::onJustEnemyAttackEnd() {
    listeners->tell(&IJustEnemyAttackToUnitCondition::onJustEnemyAttackEnd);
}
void StatusConditionManager::onEnemySkillEnd() {
    listeners->tell(&IEnemySkillConditionNode::onEnemySkillEnd);
}
void StatusConditionManager::resetAllConditions() {
    listeners->tell(&StatusConditionNodeBase::onConditionReset);
}

// --- What the abilities make of it

void StatusConditionManager::updateStatusConditions() {
    // Nothing is updated before conditionsUpdateStarted is set, or without a party. Enemies are
    // not among the owners visited.
    PartyNode* party = conditionsUpdateStarted ? PartyNode::ofBattle() : nullptr;
    if (!party) return;
    std::vector<NodeBase*> owners;
    for (UnitNode* unit : party->getUnitList()) owners.push_back(unit);
    owners.push_back(party);
    if (PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode()) owners.push_back(board);
    for (NodeBase* owner : owners) {
        for (auto* status : owner->GetChildren<StatusNodeBase>()) {
            if (status->isAbility()) status->updateConditionActive();
        }
    }
}

void StatusConditionManager::updateOwnerStatus(NodeBase* owner) {
    if (!display) return;
    if (auto* unit = dynamic_cast<UnitNode*>(owner)) return display->updateStatusSoon(unit);
    // A unit refreshes only itself, above; the party or the board refreshes all units, and other
    // owners none.
    if (!dynamic_cast<PartyNode*>(owner) && !dynamic_cast<PuzzleNode*>(owner)) return;
    if (PartyNode* party = PartyNode::ofBattle()) {
        for (UnitNode* unit : party->getUnitList()) display->updateStatusSoon(unit);
    }
}

void StatusConditionManager::showInvokeAbility(CharacterNode* character, bool bugmaxEffect,
                                               bool leaderSkillAbility, bool weaponAbility) {
    // The cast gives null for a null character or one that isn't a unit, and then nothing is
    // shown.
    auto* unit = dynamic_cast<UnitNode*>(character);
    if (unit && display) display->showInvokeAbility(unit, bugmaxEffect, leaderSkillAbility, weaponAbility);
}

}  // namespace Battle
