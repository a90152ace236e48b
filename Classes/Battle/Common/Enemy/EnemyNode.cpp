/*
 * Takes an enemy through hits, form changes, death, return, its turn countdown and the handing
 * over of loot. The form's values are reached through state_index, so raising that index switches
 * them together. A hit lowers the points and then marks the enemy as dead or as changing form;
 * changeForm and resurrection do the actual switch in a later call. Listening follows life: a
 * fatal hit withdraws the per-turn handlers, and resurrection puts them back. In a total war the
 * forms share their hit points and a following form does not count as a revival.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Model/DropModel.h"
#include "Classes/Battle/Common/Node/DropNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ChargeStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeAttributeStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldRegenerateStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

// Where an enemy listens only while it lives
constexpr int kStatesOfTheLiving[] = {StateId::Any, StateId::PlayerInput, StateId::PuzzleEnd,
                                      StateId::PartyRotate};

}  // namespace

EnemyNode::~EnemyNode() = default;

void EnemyNode::InitWithChildren() {
    if (isAlive()) {
        AddStateBeginFunc(StateId::EnemyDrop, &EnemyNode::onEnemyDrop);
        // Once these states end, a death that happened before counts as old, and
        // hasDiedCurrentTurn no longer reports it.
        for (int state :
             {StateId::NeighborDeadEnemySkill, StateId::NeighborDeadEnemySkillJudge, StateId::Continue}) {
            AddStateEndFunc(state, &EnemyNode::updateDeadState);
        }
        for (int state : {StateId::EnemyAllDeadJudge, StateId::TotalWarEnemyAllDeadJudge}) {
            AddStateEndFunc(state, &EnemyNode::onEnemyAllDeadJudgeEnd);
        }
        subscribeTurnStates();
    } else {
        // A body that is still marked as such keeps its mark; otherwise a dead enemy starts out as
        // a soul.
        if (!isDeadBodyState()) setSoulState();
        // The battle was interrupted before its loot was gathered.
        if (number("regist_drop") == 0) AddStateBeginFunc(StateId::EnemyDrop, &EnemyNode::onEnemyDrop);
    }
    // Comes last because the state may just have been set to Soul. An enemy that starts out dead
    // is thereby recorded as dead and isn't taken for one that died in this turn.
    updateDeadState();
}

// The states used here have to match kStatesOfTheLiving, from which damaged withdraws the enemy. A
// state added here alone would go on calling a dead enemy.
void EnemyNode::subscribeTurnStates() {
    GetManager()->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &EnemyNode::onAddNode);
    AddStateBeginFunc(StateId::PlayerInput, &EnemyNode::updateBreakBlocks);
    AddStateBeginFunc(StateId::PuzzleEnd, &EnemyNode::updateBreakBlocks);
    AddStateBeginFunc(StateId::PartyRotate, &EnemyNode::clearBreakBLocks);
}

// --- Forms

EnemyStateDataNode* EnemyNode::formAt(int index) const {
    if (index < 0) return nullptr;
    for (NodeBase* child : children()) {
        auto* form = dynamic_cast<EnemyStateDataNode*>(child);
        // The index falls only when the child is a form, so other children don't count. For index
        // 1 and the children form, drop, form, the first form lowers it to 0, the drop is passed
        // over and the second form is returned.
        if (form && index-- == 0) return form;
    }
    return nullptr;
}

template <class T>
T EnemyNode::ofForm(T (EnemyStateDataNode::*value)() const) const {
    // Without a current form the answer is T(): 0 for numbers, an empty string for names.
    const EnemyStateDataNode* form = getCurrentStateData();
    return form ? (form->*value)() : T();
}

EnemyStateDataNode* EnemyNode::getAfterStateData() const {
    const int next = getCurrentGaugeIndex() + 1;
    // isRevivable is false throughout a total war, so the check against the number of forms is
    // made here directly for that case.
    const bool exists = TotalWarBattleLogic::isTotalWarBattle() ? next < getGaugeMax() : isRevivable();
    return exists ? formAt(next) : nullptr;
}

int EnemyNode::getAfterUnitId() const {
    const EnemyStateDataNode* form = getAfterStateData();
    return form ? form->getId() : 0;
}

void EnemyNode::countUpCurrentGauge() {
    // Stops at the last form: with 3 forms, index 1 becomes 2, and 2 stays 2.
    setCurrentGaugeIndex(std::min(getCurrentGaugeIndex() + 1, getGaugeMax() - 1));
}

bool EnemyNode::isRevivable() const {
    return !TotalWarBattleLogic::isTotalWarBattle() && getCurrentGaugeIndex() + 1 < getGaugeMax();
}

bool EnemyNode::isCurrentStateHpEmpty() const {
    // In the total war's over-kill mode, points at 0 don't count as empty. isAlive then stays
    // true, and damaged marks neither a death nor a form change.
    return !TotalWarBattleLogic::isTotalWarOverKillMode(true) && getHp() <= 0;
}

int EnemyNode::getUnitId() const {
    return ofForm(&EnemyStateDataNode::getId);
}
int EnemyNode::getBaseUnitId() const {
    return ofForm(&EnemyStateDataNode::getBaseId);
}
std::string EnemyNode::getName() const {
    return ofForm(&EnemyStateDataNode::getName);
}
int EnemyNode::getRarity() const {
    return ofForm(&EnemyStateDataNode::getRarity);
}
int EnemyNode::getSize() const {
    return ofForm(&EnemyStateDataNode::getSize);
}
std::string EnemyNode::getTribeMainId() const {
    return ofForm(&EnemyStateDataNode::getTribeMainId);
}
std::string EnemyNode::getTribeMainName() const {
    return ofForm(&EnemyStateDataNode::getTribeMainName);
}
std::string EnemyNode::getTribeSubId() const {
    return ofForm(&EnemyStateDataNode::getTribeSubId);
}
std::string EnemyNode::getTribeSubName() const {
    return ofForm(&EnemyStateDataNode::getTribeSubName);
}
std::string EnemyNode::getType() const {
    return ofForm(&EnemyStateDataNode::getType);
}
std::string EnemyNode::getTypeName() const {
    return ofForm(&EnemyStateDataNode::getTypeName);
}
long long EnemyNode::getHp() const {
    return ofForm(&EnemyStateDataNode::getHp);
}
int EnemyNode::getMaxHpPlus() const {
    return ofForm(&EnemyStateDataNode::getMaxHpPlus);
}
long long EnemyNode::getAttackBase() const {
    return ofForm(&EnemyStateDataNode::getAttack);
}
int EnemyNode::getAttackPlus() const {
    return ofForm(&EnemyStateDataNode::getAttackPlus);
}
long long EnemyNode::getDefenseBase() const {
    return ofForm(&EnemyStateDataNode::getDefense);
}
int EnemyNode::getDefensePlus() const {
    return ofForm(&EnemyStateDataNode::getDefensePlus);
}

BlockAttribute EnemyNode::getAttribute() const {
    // A status that changes the attribute overrides the form. The form is asked without ofForm so
    // that a missing one gives None by name instead of the enum's zero value.
    if (auto* change = GetChild<ChangeAttributeStatusNode>()) return change->getChangeAttribute();
    const EnemyStateDataNode* form = getCurrentStateData();
    return form ? form->getAttribute() : BlockAttribute::None;
}

// The model takes over the form's values, and all enhancements work on those.
long long EnemyNode::getMaxHp() {
    // Written anew on each call, since the current form may have changed since the last one. That
    // is why this getter, like those for attack and defense, isn't const.
    GetModel()->SetValue("max_hp", ofForm(&EnemyStateDataNode::getMaxHp));
    GetModel()->SetValue("max_hp_plus", getMaxHpPlus());
    return CharacterNode::getMaxHp();
}

long long EnemyNode::getAttack() {
    GetModel()->SetValue("attack", getAttackBase());
    GetModel()->SetValue("attack_plus", getAttackPlus());
    return CharacterNode::getAttack();
}

long long EnemyNode::getDefense() {
    GetModel()->SetValue("defense", getDefenseBase());
    GetModel()->SetValue("defense_plus", getDefensePlus());
    return CharacterNode::getDefense();
}

// --- Hit points, death and return

void EnemyNode::setHp(long long points) {
    if (TotalWarBattleLogic::isTotalWarBattle()) {
        // All forms get the same points, so moving on to the next form in a total war neither
        // refills nor loses any.
        for (EnemyStateDataNode* form : getAllStateData()) form->setHp(points);
    } else if (EnemyStateDataNode* form = getCurrentStateData()) {
        form->setHp(points);
    }
}

void EnemyNode::damaged(long long damage, bool uncounted) {
    // Never falls below 0: 50 points hit by 80 leave 0, not -30. A guts status may then replace
    // the result; it is given the form's plain maximum, not the enhanced one of getMaxHp.
    long long left = std::max(0LL, getHp() - damage);
    if (auto* guts = GetChild<GutsStatusNode>()) {
        left = guts->getApplyHP(left, ofForm(&EnemyStateDataNode::getMaxHp), damage);
    }
    setHp(left);
    // An empty form with another to follow still counts as alive. The first branch is therefore
    // the final death, while the second only marks the change and leaves the index to changeForm.
    if (!isAlive()) {
        for (int state : kStatesOfTheLiving) GetManager()->GetState(state)->removeDelegate(this);
        setDeadBodyState();
    } else if (isCurrentStateHpEmpty()) {
        setChangeFormState();
    }
    StatisticNode* statistic = uncounted ? nullptr : StatisticNode::getInstance();
    if (statistic) statistic->onEnemyDamaged(damage);
}

void EnemyNode::damaged(long long damage, EnemyDeadType type) {
    const bool wasEmpty = isCurrentStateHpEmpty();
    damaged(damage, false);
    if (wasEmpty && isCurrentStateHpEmpty()) setDeadType(type);
}

// Hit points above a fallen maximum stay.
long long EnemyNode::heal(long long points) {
    const long long before = getHp();
    // With a maximum of 100, healing 30 takes 80 to 100 and returns 20. At 120 the inner minimum
    // gives 100, the outer maximum keeps 120, and the result is 0.
    const long long after = std::max(before, std::min(getMaxHp(), Arithmetic::add(before, points)));
    setHp(after);
    return after - before;
}

void EnemyNode::regenerate() {
    if (!isAlive()) return;
    float sum = 0;
    for (auto* status : activeStatuses<FieldRegenerateStatusNode>(battleField())) {
        const bool waits = status->GetModel()->GetValue<int>("extra_turn") > 0;
        // Statuses with extra turns left are still waiting and add nothing yet.
        if (!waits && status->isTarget(this)) sum += status->getHealValue(this);
    }
    // Rounded once after adding up, so fractions from several statuses count together.
    const long long points = Arithmetic::round(sum);
    if (points <= 0) return;
    const long long actual = heal(points);
    DamageInfo record;
    record.target = this;
    // The record carries the points before the cap, while EnemyHealActual carries the real rise,
    // which is 0 at full health. The message goes out in both cases.
    record.value = points;
    record.animationId = "enemy_heal";
    auto* message = new Message(MessageType::Heal);
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
    message->SetValue(MessageParameter::Type, "heal_enemy");
    message->SetValue(MessageParameter::EnemyHealActual, actual);
    GetManager()->PostMessage(message);
}

void EnemyNode::updateDeadState() {
    recordedDead = isSoulEnemyLayer() || isDeadBodyState();
}

bool EnemyNode::hasDiedCurrentTurn() const {
    // Compares the present state with the one noted by the last updateDeadState, so it is true
    // from the death until the next note.
    return !recordedDead && (isSoulEnemyLayer() || isDeadBodyState());
}

void EnemyNode::changeForm() {
    // The index goes up first, so whoever handles the message posted below already reads the new
    // form.
    countUpCurrentGauge();
    setWaitState();
    const StateSnapshot state = static_cast<BattleManager*>(GetManager())->getCurrentState();
    // Statuses survive the change when it happens in this total war state; in other states the new
    // form starts without them.
    if (!state.isState(StateId::TotalWarEnemyActionChange)) removeAllStatusNode();
    justChangedForm = true;
    auto* message = new Message(MessageType::EnemyChangeForm);
    message->SetValue(MessageParameter::Invoker, this);
    GetManager()->PostMessage(message);
}

void EnemyNode::resurrection() {
    // Goes on only for an enemy that is finally dead. One with a form to follow belongs to
    // changeForm.
    if (isAlive() || isRevivable()) return;
    countUpCurrentGauge();
    // Has to come before resetTurn, which would otherwise take the turn from a delay or hurry
    // status left over from before the death.
    removeAllStatusNode();
    resetTurn(true);
    setWaitState();
    // One point is enough to make isAlive true again. In a total war setHp gives it to all forms.
    heal(1);
    clearBreakBLocks();
    // Takes back the handlers that the fatal hit removed.
    subscribeTurnStates();
}

void EnemyNode::removeAllStatusNode() {
    // A list of its own, so deleting the statuses doesn't disturb the loop. One message covers
    // them all, and none is sent when there were none.
    const auto statuses = GetChildren<StatusNodeBase>();
    for (StatusNodeBase* status : statuses) status->deleteNodeImmediately();
    if (!statuses.empty()) GetManager()->PostMessage(new Message(MessageType::EnemyStatusChanged));
}

// --- Turns

int EnemyNode::getTurn() const {
    return ofForm(&EnemyStateDataNode::getTurn);
}
int EnemyNode::getActedTurn() const {
    return ofForm(&EnemyStateDataNode::getActedTurn);
}

void EnemyNode::updateActedTurn() {
    if (EnemyStateDataNode* form = getCurrentStateData()) form->updateActedTurn();
}

void EnemyNode::setMaxTurn(int turns) {
    if (EnemyStateDataNode* form = getCurrentStateData()) form->setMaxTurn(turns);
}

void EnemyNode::setTurn(int turn, bool notify) {
    if (EnemyStateDataNode* form = getCurrentStateData()) form->setTurn(turn);
    if (notify) GetManager()->PostMessage(new Message(MessageType::EnemyStatusChanged));
}

void EnemyNode::updateTurn() {
    const bool isHeldUp = hasActiveStatus<SleepStatusNode>(this) && hasActiveStatus<HackingStatusNode>(this);
    if (!isCurrentStateHpEmpty() && !isHeldUp) setTurn(getTurn() - 1, true);
}

void EnemyNode::resetTurn(bool notify) {
    // The form's maximum is the normal start. A delay status takes precedence over a hurry status
    // when both are present.
    int turn = ofForm(&EnemyStateDataNode::getMaxTurn);
    if (auto* delay = GetChild<DelayStatusNode>()) {
        turn = delay->getHurriedTurn();
    } else if (auto* hurry = GetChild<HurryStatusNode>()) {
        turn = hurry->getHurriedTurn();
    }
    setTurn(turn, notify);
}

bool EnemyNode::canUseSkill() const {
    // A count below 0 is due just as 0 is. This and isAttackable look at different statuses, so
    // one answer can't stand in for the other.
    return getTurn() <= 0 && !hasActiveStatus<HungupStatusNode>(this) &&
           !hasActiveStatus<ChargeStatusNode>(this);
}

bool EnemyNode::isAttackable() const {
    return getTurn() <= 0 && !hasActiveStatus<SleepStatusNode>(this) &&
           !hasActiveStatus<HackingStatusNode>(this);
}

void EnemyNode::onAddNode(Message* message) {
    if (message->GetType() == MessageType::BlockBurstEnd) {
        const PuzzleLayer* board = PuzzleLayer::getCurrent();
        if (!board) return;
        const auto& cracked = board->getBrokenBlockKinds();
        // Added to and not replaced, since several bursts can end within a turn. clearBreakBLocks
        // empties the list when the party rotates.
        frozenCracks.insert(frozenCracks.end(), cracked.begin(), cracked.end());
    }
    // The size check protects the two reads below, which take the parent from place 0 and the new
    // child from place 1.
    if (message->GetType() != MessageType::AddChild || message->getParameters().size() < 2) return;
    auto node = [&](std::size_t place) {
        auto* parameter = Drelm::Framework::Battle::parameterAs<NodeBase*>(message->getParameters()[place]);
        // A parameter of another type gives null, which then matches neither this enemy nor a
        // status.
        return parameter ? parameter->GetValue() : nullptr;
    };
    // Nodes added elsewhere are announced here too, and a status on another enemy must not reset
    // this one's turn.
    if (node(0) != this) return;
    if (dynamic_cast<HurryStatusNode*>(node(1))) resetTurn(true);
    if (dynamic_cast<DelayStatusNode*>(node(1))) resetTurn(false);
}

// --- Drops

int EnemyNode::getDropEggID() const {
    for (auto* drop : GetChildren<DropNode>()) {
        // The first drop with an id other than 0 decides; drops without an egg are passed over.
        if (int egg = drop->GetModel()->GetValue<int>("egg_id")) return egg;
    }
    return 0;
}

int EnemyNode::getDropBit() const {
    for (auto* drop : GetChildren<DropNode>()) {
        if (int bit = drop->GetModel()->GetValue<int>("bit")) return bit;
    }
    return 0;
}

int EnemyNode::getDropEggColor() const {
    auto* drop = GetChild<DropNode>();
    return drop ? drop->GetModel()->GetValue<int>("egg_rare") : 3;
}

void EnemyNode::registEnemyDrop() {
    // The flag makes repeated calls harmless: AreaNode can ask for the whole area and onEnemyDrop
    // can follow without the loot being counted twice.
    if (isAlive() || number("regist_drop") == 1) return;
    if (NodeBase* gained = GetManager()->FindNodeByType("DropAggregateNode")) {
        for (auto* drop : GetChildren<DropNode>()) {
            // The gathering node gets a copy, so the enemy's own drops stay in place for
            // getDropEggID and the like.
            GetManager()->PostCreateNode(gained, drop->GetModel()->copyModel());
        }
    }
    GetModel()->SetValue("regist_drop", 1);
}

void EnemyNode::onEnemyDrop() {
    // A living enemy stays subscribed and is asked again in the next drop state. A dead one hands
    // over its loot and then stops listening.
    if (isAlive()) return;
    registEnemyDrop();
    GetManager()->GetState(StateId::EnemyDrop)->removeDelegate(this);
}

// --- Skills

std::string EnemyNode::getSkillName() const {
    return decidedSkill ? decidedSkill->getSkillName() : "";
}
std::string EnemyNode::getSkillComment() const {
    return decidedSkill ? decidedSkill->getSkillComment() : "";
}
std::string EnemyNode::getSkillTitle() const {
    return decidedSkill ? decidedSkill->getSkillTitle() : "";
}

std::vector<std::string> EnemyNode::getSkillAnimationIds() const {
    std::vector<std::string> ids;
    for (EnemyStateDataNode* form : getAllStateData()) {
        for (auto* skill : form->GetChildren<SkillNodeBase>()) {
            const std::vector<std::string> own = skill->getAnimationIds();
            // Each skill's ids go in front of those gathered so far, in their own order: a, b and
            // then c give c, a, b.
            ids.insert(ids.begin(), own.begin(), own.end());
        }
    }
    return ids;
}

void EnemyNode::onSkillReplaced(SkillNodeBase* old, EnemySkillNodeBase* skill) {
    // Keeps the decision from pointing to the replaced node. If the new skill is null, the names
    // turn empty and invokeSkill does nothing.
    if (decidedSkill == old) decidedSkill = skill;
}

void EnemyNode::invokeSkill() {
    if (decidedSkill) decidedSkill->invoke(this);
}

void EnemyNode::invokeChargePanelSkill() {
    // Looks at the enemy's direct children, so the skills below the forms aren't found here.
    if (auto* skill = GetChild<SkillNodeBase>()) skill->invoke(this);
}

// --- The turn's panels

void EnemyNode::updateBreakBlocks() {
    // Rebuilt from the damage controller's full record on each call. Without the clearing, the
    // calls at player input and at puzzle end would count the same panels twice.
    breakBlocks.clear();
    DamageController* damage = static_cast<BattleManager*>(GetManager())->getDamageController();
    for (const auto& tap : damage->getBreakInfoGroup()) {
        // The grouping by tap is dropped; what remains is one flat list of attribute and kind per
        // broken panel.
        for (const BurstBlockInfo& panel : tap) breakBlocks.push_back({panel.attribute, panel.blockType});
    }
}

void EnemyNode::clearBreakBLocks() {
    breakBlocks.clear();
    frozenCracks.clear();
}

}  // namespace Battle
