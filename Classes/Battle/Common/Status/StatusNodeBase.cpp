#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Condition/IEveryTimeCountingCondition.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceDelayStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {
namespace {

std::string textOf(const std::string& key) {
    return Quorvane::Localized::textOf("StatusDescription", key);
}

bool isOneOf(int state, std::initializer_list<int> states) {
    return std::find(states.begin(), states.end(), state) != states.end();
}

// Those of the ability itself; without any, those of its first child that has some.
std::vector<IEveryTimeCountingCondition*> countingConditions(const NodeBase* ability) {
    if (!ability) return {};
    auto found = ability->GetChildren<IEveryTimeCountingCondition>();
    for (NodeBase* child : ability->children()) {
        if (!found.empty()) break;
        found = child->GetChildren<IEveryTimeCountingCondition>();
    }
    return found;
}

}  // namespace

StatusNodeBase::~StatusNodeBase() {
    if (abilityNode) abilityNode->forget(this);
}

void StatusNodeBase::Awake() {
    const int owner = number("owner");
    ownerType = owner >= Unit && owner <= Field ? static_cast<OwnerType>(owner) : NoOwner;
    setUpdateTurnState(ownerType);
    // An ability that was at work before an interruption doesn't begin anew.
    conditionActive = number("condition_memory") != 0;
}

void StatusNodeBase::post(int messageType) {
    if (GetManager()) GetManager()->PostMessage(new Message(messageType));
}

void StatusNodeBase::postOwnerUpdate() {
    if (ownerType == Unit || ownerType == Field) post(MessageType::PartyStatusChanged);
    if (ownerType == Enemy || ownerType == Field) post(MessageType::EnemyStatusChanged);
}

bool StatusNodeBase::isFieldTarget(CharacterNode* character) const {
    const auto targets = TargetingStrategy::findSkillTargets(nullptr, text("target"), false, false, false);
    return std::find(targets.begin(), targets.end(), character) != targets.end();
}

// --- Attaching

bool StatusNodeBase::addTo(NodeBase* target, bool override, bool notify) {
    if (checkToleranceStatus(target) || checkToleranceDelayStatus(target)) return false;
    if (!isAbility()) checkOverrideStatus(target, override);
    addToTargetNode(target, notify);
    return true;
}

// One of the target's tolerances keeps the status off, and is used up by it.
template <class Tolerance>
bool StatusNodeBase::isWithstood(NodeBase* target) {
    for (Tolerance* tolerance : activeStatuses<Tolerance>(target)) {
        const int count = tolerance->getToleranceCount();
        if (count == 0 || !tolerance->isTargetStatus(this)) continue;
        if (count > 0) tolerance->setToleranceCount(count - 1);
        if (count == 1) {
            tolerance->deleteNode();
            post(dynamic_cast<EnemyNode*>(target) ? MessageType::EnemyStatusChanged
                                                  : MessageType::PartyStatusChanged);
        }
        return true;
    }
    return false;
}

bool StatusNodeBase::checkToleranceStatus(NodeBase* target) {
    return isWithstood<ToleranceStatusNode>(target);
}

bool StatusNodeBase::checkToleranceDelayStatus(NodeBase* target) {
    return isWithstood<ToleranceDelayStatusNode>(target);
}

void StatusNodeBase::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* status : target->GetChildren<StatusNodeBase>()) {
        if (!status->isAbility() && equals(status)) status->deleteNode();
    }
}

void StatusNodeBase::addToTargetNode(NodeBase* target, bool notify) {
    GetManager()->AddChildNow(target, this);
    ownerType = dynamic_cast<EnemyNode*>(target) ? Enemy : dynamic_cast<FieldNode*>(target) ? Field : Unit;
    GetModel()->SetValue("owner", static_cast<int>(ownerType));
    setUpdateTurnState(ownerType);
    setExtraTurn();
    if (isAbility()) findAbility();
    if (notify) postOwnerUpdate();
}

void StatusNodeBase::deleteNode() {
    if (GetManager()) GetManager()->PostDestroyNode(this);
}

void StatusNodeBase::deleteNodeImmediately() {
    if (GetManager()) GetManager()->DestroyNodeNow(this);
}

// --- Turns

void StatusNodeBase::setUpdateTurnState(OwnerType type) {
    if (type == NoOwner || !GetManager()) return;
    if (type == Unit) turnStateId = StateId::DecreaseStatusTurn;
    if (type == Enemy) turnStateId = StateId::DecreaseEnemyStatusTurn;
    if (type == Field) turnStateId = StateId::DecreaseFieldStatusTurn;
    auto listen = [this](int id, void (StatusNodeBase::*handler)()) {
        State* state = GetManager()->GetState(id);
        if (!state) return;
        state->removeDelegate(this);  // a second owner of the kind must not count twice
        state->SetDelegator(State::PhaseBegin, this, handler);
    };
    listen(turnStateId, &StatusNodeBase::updateStatusTurn);
    listen(StateId::Continue, &StatusNodeBase::onContinuState);
    if (TotalWarBattleLogic::isTotalWarBattle()) {
        listen(StateId::TotalWarDecreaseFieldStatusTurn, &StatusNodeBase::updateStatusTurn);
    }
}

void StatusNodeBase::setExtraTurn() {
    auto* battle = dynamic_cast<BattleManager*>(GetManager());
    if (!battle) return;
    const StateSnapshot state = battle->getCurrentState();
    const int last = getLastMainStateId();
    if (state.isState(StateId::EnemySkill)) {
        const bool inPartysPhase =
            isOneOf(last, {StateId::PreemptiveEnemyAttack, StateId::AbilitySkillDamage, StateId::Skill,
                           StateId::PartyAttack, StateId::EnemyBadStatusDamage, StateId::FeverAttack,
                           StateId::NeighborDeadEnemySkillJudge});
        GetModel()->SetValue("extra_turn", inPartysPhase ? 0 : 1);
    } else if (turnStateId == StateId::DecreaseEnemyStatusTurn &&
               (state.isState(StateId::EnemyChangeFormSkill) ||
                state.isState(StateId::TotalWarEnemyChangeFormSkill))) {
        const bool inPartysPhase = isOneOf(last, {StateId::PreemptiveEnemyAttack, StateId::AbilitySkillDamage,
                                                  StateId::PlayerInput, StateId::Skill});
        GetModel()->SetValue("extra_turn", inPartysPhase ? 0 : 1);
    }
}

void StatusNodeBase::updateStatusTurn() {
    if (!isAbility()) updateTurn();
}

void StatusNodeBase::updateTurn() {
    if (isAbility()) return;
    if (int extra = number("extra_turn"); extra > 0) return GetModel()->SetValue("extra_turn", extra - 1);
    if (getTurn() < 0) return;
    GetModel()->SetValue("turn", std::max(getTurn() - 1, 0));
    if (getTurn() == 0) deleteNode();
    postOwnerUpdate();
}

void StatusNodeBase::onContinuState() {
    updateStatusTurn();
    GetModel()->SetValue("extra_turn", 0);
    GetModel()->SetValue("invoked_ability", 0);
}

// --- Abilities

AbilitySkillNodeBase* StatusNodeBase::findAbility() {
    const PartyNode* party = abilityNode ? nullptr : PartyNode::ofBattle();
    const UnitNode* unit = party ? party->getUnitAtIndex(number("invoker_index")) : nullptr;
    if (!unit) return abilityNode;
    for (auto* ability : unit->GetChildren<AbilitySkillNodeBase>()) {
        if (ability->getSkillIndex() != number("skill_index")) continue;
        abilityNode = ability;
        ability->remember(this);
        break;
    }
    return abilityNode;
}

bool StatusNodeBase::checkConditionActive() {
    if (!isAbility()) return true;
    AbilitySkillNodeBase* ability = findAbility();
    return ability && ability->isConditionActive();
}

void StatusNodeBase::remember(bool active) {
    if (active == conditionActive) return;
    conditionActive = active;
    GetModel()->SetValue("condition_memory", active ? 1 : 0);
}

// It acts when its conditions come true. Where they hold on, only a new count lets it act again.
void StatusNodeBase::noteCondition(bool active) {
    const bool hasChanged = active != conditionActive;
    if (!hasChanged && !(active && actsByCount() && hasCounted())) return;
    remember(active);
    NodeBase* owner = GetParent();
    if (!owner) return;
    if (hasChanged) StatusConditionManager::getInstance()->updateOwnerStatus(owner);
    if (!active) return;
    if (actsByCount() && isEveryTimeCondition()) return actForCount(hasChanged);
    invokeAbility(owner, 1);
}

// With all of the ability's effects that act by counts, as they see the same one. hasBegun: the conditions
// didn't hold before it.
void StatusNodeBase::actForCount(bool hasBegun) {
    const int count = getInvokeCount();
    const bool counted = hasCounted();
    std::vector<StatusNodeBase*> acting;
    for (StatusNodeBase* status : abilityNode->getStatuses()) {
        if (!status->actsByCount()) {
            status->isConditionActive();  // before the conditions count anew, which may end them
        } else if (status->GetParent() && (status == this || counted || !status->conditionActive)) {
            acting.push_back(status);
        }
    }
    // What held before goes on holding: the ability's strengths depend on it.
    for (auto* condition : countingConditions(abilityNode)) {
        hasBegun ? condition->countingConditionReset() : condition->resetCount();
    }
    for (StatusNodeBase* status : acting) status->remember(status->checkConditionActive());
    for (StatusNodeBase* status : acting) {
        status->invokeAbility(status->GetParent(), count);
        status->GetModel()->SetValue("invoked_ability", 0);  // the next count may come in the same turn
    }
}

bool StatusNodeBase::isConditionActive() {
    const bool active = checkConditionActive();
    if (isAbility() && StatusConditionManager::getInstance()->isConditionsUpdateStarted())
        noteCondition(active);
    return active;
}

void StatusNodeBase::updateConditionActive() {
    if (!isAbility() && !StatusConditionManager::getInstance()->isConditionsUpdateStarted()) return;
    noteCondition(checkConditionActive());
}

void StatusNodeBase::onDecreaseAbilityTurn() {
    const bool active = checkConditionActive();
    if (active != conditionActive && GetParent()) {
        StatusConditionManager::getInstance()->updateOwnerStatus(GetParent());
    }
    remember(active);
    GetModel()->SetValue("previous_condition", 0);
    GetModel()->SetValue("invoked_ability", 0);
}

bool StatusNodeBase::isEveryTimeCondition() const {
    return !countingConditions(abilityNode).empty();
}

bool StatusNodeBase::hasCountingCondition() {
    return abilityNode && !abilityNode->GetChildren<IEveryTimeCountingCondition>().empty();
}

int StatusNodeBase::getInvokeCount() {
    int count = 0;
    for (auto* condition : countingConditions(abilityNode)) count += condition->getCount();
    return count == 0 ? 1 : count;
}

int StatusNodeBase::getTotalInvokeCount() const {
    int count = 0;
    for (auto* condition : countingConditions(abilityNode)) count += condition->getTotalCount();
    return count;
}

bool StatusNodeBase::invokeAbility(NodeBase* owner, int count) {
    if (!isAbility()) return false;
    if (isInvokedAbility()) return true;
    GetModel()->SetValue("invoked_ability", 1);
    onInvokeAbility(owner, count);
    return true;
}

bool StatusNodeBase::hasCounted() const {
    const auto conditions = countingConditions(abilityNode);
    return std::any_of(conditions.begin(), conditions.end(),
                       [](auto* condition) { return condition->getCount() > 0; });
}

bool StatusNodeBase::isWeaponEffect() const {
    return abilityNode && abilityNode->isWeaponAbility();
}
bool StatusNodeBase::isPotentialAbility() const {
    return abilityNode && abilityNode->isPotentialAbility();
}
bool StatusNodeBase::isLeaderSkillAbility() const {
    return abilityNode && abilityNode->isLeaderSkillAbility();
}
int StatusNodeBase::getWeaponId() const {
    return abilityNode ? abilityNode->getWeaponId() : 0;
}

// --- Texts

std::string StatusNodeBase::getDescriptionWithKey(std::string key, bool showTurns, bool showCount) {
    return textOf(key) + getTermText(showTurns, showCount);
}

std::string StatusNodeBase::getDescriptionWithKey(std::string key, int number, bool showTurns,
                                                  bool showCount) {
    return Quorvane::Number::format(number, textOf(key)) + getTermText(showTurns, showCount);
}

std::string StatusNodeBase::getDescriptionWithKey(std::string key, std::string text, bool showTurns,
                                                  bool showCount) {
    return Quorvane::String::format(text, textOf(key)) + getTermText(showTurns, showCount);
}

std::string StatusNodeBase::getTermText(bool showTurns, bool showCount) {
    if (isAbility()) return "";
    std::string term;
    if (showTurns && getTurn() > 0) term += ' ' + Quorvane::Number::format(getTurn(), textOf("REMAIN_TURN"));
    const int count = static_cast<int>(real("val"));
    if (showCount && count > 0) term += ' ' + Quorvane::Number::format(count, textOf("REMAIN_TIME"));
    return term;
}

}  // namespace Battle
