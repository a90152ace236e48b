/*
 * Holds the party's shared hit points, whose turn it is, and the unit chosen for the fever. The
 * pool, the over-heal flag and the current place live in the model, while the maximum is summed
 * from the units at each request, so a change of statuses needs updatePartyStatus to bring the
 * pool back into range. Damage, healing and regeneration end in setCurrentHp or
 * setCurrentOverHealHp, which apply the caps. Init ties the handlers to the states of the turn,
 * and InitWithChildren fills the pool, which it can do only once the units are there to be summed.
 */
#include "Classes/Battle/Common/Unit/PartyNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/BattleRoom.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Enhance/FreqSkillPointStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeFeverUiStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldRegenerateStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

const BattleInformationModel* roomOfBattle() {
    const BattleRoom* room = BattleRoom::getInstance();
    return room ? room->getBattleInformationModel() : nullptr;
}

// Each turn, by statuses; below 0 they hold back the turn's own.
int extraSkillPoints(UnitNode* unit) {
    int sum = 0;
    for (auto* status : activeStatuses<FreqSkillPointStatusNode>(unit)) sum += status->getSkillPoint();
    return sum;
}

}  // namespace

PartyNode* PartyNode::ofBattle() {
    BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getPartyNode() : nullptr;
}

UnitNode* PartyNode::currentUnit() {
    PartyNode* party = ofBattle();
    return party ? party->getCurrent() : nullptr;
}

// "current" counts from 1 as the units' own indices do, so it needs no shift before the lookup.
UnitNode* PartyNode::getCurrent() const {
    return GetModel() ? getUnitAtIndex(GetModel()->GetValue<int>("current")) : nullptr;
}

std::vector<UnitNode*> PartyNode::getUnitList() const {
    return GetChildren<UnitNode>();
}

// In a co-op battle without a room or an own player the list is empty; it doesn't fall back to the
// whole party.
std::vector<UnitNode*> PartyNode::getMineUnitList() const {
    if (!BattleNode::getInstance()->isCooperative()) return getUnitList();
    const BattleInformationModel* room = roomOfBattle();
    const CoopPlayerModel* own = room ? room->getMyOwnModel() : nullptr;
    return own ? getSamePeerIdUnitList(own->getPeerId()) : std::vector<UnitNode*>();
}

// Units without an owner are the host's.
std::vector<UnitNode*> PartyNode::getSamePeerIdUnitList(const std::string& peerId) const {
    std::vector<UnitNode*> units = getUnitList();
    if (!BattleNode::getInstance()->isCooperative()) return units;
    const BattleInformationModel* room = roomOfBattle();
    const CoopPlayerModel* host = room ? room->getHostModel() : nullptr;
    // With "A" as host, asking for "A" gives the units of "A" and those without an owner, while
    // asking for "" gives only the latter.
    const bool isHost = peerId.empty() || (host && host->getPeerId() == peerId);
    auto isOthers = [&](const UnitNode* unit) {
        const std::string owner = unit->getOwnerPeerId();
        return owner != peerId && !(isHost && owner.empty());
    };
    // The units that stay keep their order in the party.
    units.erase(std::remove_if(units.begin(), units.end(), isOthers), units.end());
    return units;
}

UnitNode* PartyNode::getUnitAtIndex(int index) const {
    for (NodeBase* child : children()) {
        // Statuses may be children of the party too, so whatever isn't a unit is passed over.
        auto* unit = dynamic_cast<UnitNode*>(child);
        if (unit && unit->getIndex() == index) return unit;
    }
    return nullptr;
}

int PartyNode::getUnitIndexByViewIndex(int viewIndex) const {
    for (UnitNode* unit : getUnitList()) {
        if (unit->viewIndex == viewIndex) return unit->getIndex();
    }
    // No unit has index 0, so it stands for "not found".
    return 0;
}

long long PartyNode::getRootHp() const {
    long long sum = 0;
    for (UnitNode* unit : getUnitList()) sum += unit->getRootHp();
    return sum;
}

long long PartyNode::getMaxHp() const {
    long long sum = 0;
    for (UnitNode* unit : getUnitList()) sum = Arithmetic::add(sum, unit->getMaxHp());
    // Kept for getMaxHpWithoutRecalculation, which spares its callers the walk over all units and
    // their statuses.
    return lastMaxHp = sum;
}

long long PartyNode::getOverHealMaxHp() const {
    return Arithmetic::multiply(getMaxHp(), 2);
}

void PartyNode::Init() {
    using Self = PartyNode;
    AddStateBeginFunc(StateId::PreemptiveEnemyAttack, &Self::updatePartyStatus);
    AddStateBeginFunc(StateId::InvokeMagnet, &Self::updatePartyStatus);
    AddStateBeginFunc(StateId::PartyRotate, &Self::onPartyRotate);
    AddStateBeginFunc(StateId::Continue, &Self::onContinuePlayer);
    AddStateBeginFunc(StateId::PlayerInput, &Self::onPlayerInput);
    // The turn's rolls are dropped at the end of the rotation, so the next unit in front starts
    // with none.
    AddStateEndFunc(StateId::PartyRotate, &Self::updateProbability);
    GetManager()
        ->GetState(StateId::EnemyAttack)
        ->SetDelegatorM(State::PhaseMessage, this, &Self::onPartyDamageUpdate);
    GetManager()
        ->GetState(StateId::Any)
        ->SetDelegatorM(State::PhaseMessage, this, &Self::onUpdatePartyStatus);
}

void PartyNode::InitWithChildren() {
    // A resumed battle goes on with the hit points it had.
    BattleNode* battle = BattleNode::getInstance();
    // The saved pool already holds the bonus of the first turn. Setting the flag keeps
    // updatePartyStatus from adding it again.
    if (battle && battle->isRestart() && battle->isFirstTurnUpdated()) {
        hadFirstInput = true;
    } else {
        initHp();
    }
}

// --- Hit points

void PartyNode::setCurrentHp(long long points) {
    // Asked once and reused, since each call sums all units anew.
    const long long most = getMaxHp();
    if (isStayOverHealed()) {
        // With a maximum of 1000 and the flag set, 1500 stays 1500. At 900 the surplus is used up,
        // so the flag falls and the pool is capped at 1000 from then on.
        if (points >= most) return setCurrentOverHealHp(points);
        setStayOverHealed(false);
    }
    GetModel()->SetValue("hp", std::min(points, most));
    if (auto* statistic = StatisticNode::getInstance()) statistic->setMaxHP(most);
}

void PartyNode::setCurrentOverHealHp(long long points) {
    GetModel()->SetValue("hp", std::min(points, getOverHealMaxHp()));
    // Read back after the cap, so the statistic gets what the pool really holds, 1500 of 1000 for
    // instance, and not the plain maximum.
    if (auto* statistic = StatisticNode::getInstance()) statistic->setMaxHP(getCurrentHp());
}

void PartyNode::setOverHealed(long long points) {
    const long long healed = Arithmetic::add(getCurrentHp(), points);
    setCurrentOverHealHp(healed);
    // Only a real surplus sets the flag: 900 + 300 of 1000 does, 900 + 100 doesn't.
    if (healed > getMaxHp()) setStayOverHealed(true);
}

void PartyNode::setHealHp(long long points) {
    // A full pool gains nothing. It is written back by the over-heal path because setCurrentHp
    // would cut an unflagged 1200 of 1000 down to 1000.
    if (getCurrentHp() >= getMaxHp()) return setCurrentOverHealHp(getCurrentHp());
    setCurrentHp(Arithmetic::add(getCurrentHp(), points));
    setStayOverHealed(false);
}

void PartyNode::damaged(long long points) {
    // Without the flag a surplus absorbs no damage. At 1200 of 1000 a hit of 300 leaves 700; with
    // the flag it would leave 900.
    if (!isStayOverHealed() && getCurrentHp() > getMaxHp()) setCurrentHp(getMaxHp());
    setCurrentHp(std::max(0LL, getCurrentHp() - points));
}

void PartyNode::rateDamaged(float rate) {
    // Rounded up, so a small share still costs a point: a tenth of 1001 is 101.
    const long long points = Arithmetic::truncate(std::ceil(static_cast<float>(getMaxHp()) * rate));
    setCurrentHp(std::max(0LL, getCurrentHp() - points));
}

void PartyNode::regenerate() {
    // Regeneration must not bring a defeated party back; that is left to onContinuePlayer.
    if (!isAlive()) return;
    const auto ofField = activeStatuses<FieldRegenerateStatusNode>(battleField());
    // Fractions are added up and rounded once at the end: three heals of 0.4 give 1, where
    // rounding each would give 0.
    float sum = 0;
    for (UnitNode* unit : getUnitList()) {
        for (auto* status : activeStatuses<RegenerateStatusNode>(unit)) sum += status->getHealValue(unit);
        for (auto* status : ofField) {
            if (status->isTarget(unit)) sum += status->getHealValue(unit);
        }
    }
    const long long points = Arithmetic::round(sum);
    if (points <= 0) return;
    setHealHp(points);
    auto* message = new Message(MessageType::Heal);
    // The message carries the full heal, not the gain: at 950 of 1000 a heal of 100 is told as
    // 100, though the pool rises by 50.
    message->SetValue(MessageParameter::Heal, points);
    message->SetValue(MessageParameter::Type, "heal_party");
    GetManager()->PostMessage(message);
}

void PartyNode::updatePartyStatus() {
    // Writing the pool back to itself applies the cap again. Without the over-heal flag, 1000
    // becomes 800 when the maximum has dropped to 800.
    setCurrentHp(getCurrentHp());
    // What lowers the maximum has been taken away already.
    if (!hadFirstInput && getEnhancedHp() != 0) {
        setCurrentHp(Arithmetic::add(getCurrentHp(), std::max(0LL, getEnhancedHp())));
        hadFirstInput = true;
    }
    auto* message = new Message(MessageType::PartyStatusUpdated);
    message->SetValue(MessageParameter::PropertyName, "partyMaxHp");
    GetManager()->PostMessage(message);
}

void PartyNode::onUpdatePartyStatus(Message* message) {
    if (message->GetType() == MessageType::PartyStatusChanged) updatePartyStatus();
}

void PartyNode::onPartyDamageUpdate(Message* message) {
    constexpr int kCheckParty = 6;
    // damaged and rateDamaged leave the pool at 0 without posting anything; the party's death is
    // told from here.
    if (message->GetType() == kCheckParty && !isAlive())
        GetManager()->PostMessage(new Message(MessageType::PartyDead));
}

// --- Turns

void PartyNode::rotate() {
    const int current = GetModel()->GetValue<int>("current");
    // The last unit is followed by the first: of four, 4 goes to 1. This needs indices that run
    // from 1 without gaps, or getCurrent finds no unit.
    GetModel()->SetValue("current", current < static_cast<int>(getUnitList().size()) ? current + 1 : 1);
}

void PartyNode::onTeamRotate() {
    // Lets the new team's bonus fill the pool at the next updatePartyStatus, as at the start of a
    // battle.
    hadFirstInput = false;
    if (UnitNode* unit = getCurrent()) unit->resetTapCount();
}

void PartyNode::onPartyRotate() {
    BattleRoom* room = BattleRoom::getInstance();
    if (room && BattleNode::getInstance()->isCooperative()) room->onCoopPartyRotate();
    // Must come before getCurrent, so that the taps reset are those of the unit whose turn begins.
    rotate();
    if (UnitNode* unit = getCurrent()) unit->resetTapCount();
    // All units gain the turn's point, not just the one in front. A hung-up unit gets none, nor
    // does one whose extra points sum to less than 0.
    for (UnitNode* unit : getUnitList()) {
        if (!hasActiveStatus<HungupStatusNode>(unit) && extraSkillPoints(unit) >= 0)
            unit->addSkillPoint(1, false);
    }
}

// Pays out the extra points above 0. Those below 0 have already had their effect in onPartyRotate
// by holding back the turn's point, so a unit with 2 extra gets 1 there and 2 here.
void PartyNode::additionalSpBoost() {
    for (UnitNode* unit : getUnitList()) {
        const int points = hasActiveStatus<HungupStatusNode>(unit) ? 0 : extraSkillPoints(unit);
        if (points > 0) unit->addSkillPoint(points, false);
    }
}

float PartyNode::getBugmaxEffectInvokeRate(int effectId, float rate) {
    // emplace leaves an entry that exists alone, so the first rate given for an effect wins. After
    // 0.3, a call with 0.8 returns 0.3 too, until updateProbability clears the map.
    return bugmaxRates.emplace(effectId, rate).first->second;
}

void PartyNode::cureAllDebuffStatus() {
    // Statuses hang on the party, on the puzzle or on single units, so all of these are searched.
    std::vector<NodeBase*> owners{this, PuzzleNode::getInstance()};
    for (UnitNode* unit : getUnitList()) owners.push_back(unit);
    for (NodeBase* owner : owners) {
        for (auto* status : owner->GetChildren<StatusNodeBase>()) {
            // Abilities stay whatever they answer; other statuses go only if they allow it on a
            // continue.
            if (!status->isAbility() && status->canCureOnContinue()) GetManager()->PostDestroyNode(status);
        }
    }
}

void PartyNode::onContinuePlayer() {
    setHealHp(getMaxHp());
    if (UnitNode* unit = getCurrent()) unit->resetTapCount();
    cureAllDebuffStatus();
    if (isFloorCleared()) GetManager()->PostMessage(new Message(MessageType::EnemyDead));
    // The cast isn't checked, so the party has to run under a BattleManager.
    static_cast<BattleManager*>(GetManager())->goToNextState();
}

// --- Fever

void PartyNode::prepareFever() {
    // One entry for each status, not for each unit: a unit with two of three statuses holds two of
    // the three chances.
    std::vector<std::pair<ChangeFeverUiStatusNode*, UnitNode*>> choices;
    for (UnitNode* unit : getUnitList()) {
        for (auto* status : activeStatuses<ChangeFeverUiStatusNode>(unit)) choices.emplace_back(status, unit);
    }
    // Cleared first, so a fever without such a status doesn't keep the last one's look and owner.
    feverType = 0;
    feverOwner = nullptr;
    // Leaves before the draw, so no random number is taken from the battle's generator when there
    // is nothing to choose.
    if (choices.empty()) return;
    const int chosen =
        RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(static_cast<int>(choices.size()));
    const auto& [status, unit] = choices[static_cast<std::size_t>(chosen)];
    feverType = status->getFeverType();
    feverOwner = unit;
}

int PartyNode::getPartyCost() const {
    int cost = 0;
    for (const UnitNode* unit : getUnitList()) cost += unit->getCost();
    return cost;
}

int PartyNode::getActiveUnitId() const {
    UnitNode* unit = getCurrent();
    return unit ? unit->getUnitId() : 0;
}

int PartyNode::getActiveBaseUnitId() const {
    UnitNode* unit = getCurrent();
    return unit ? unit->getBaseUnitId() : 0;
}

}  // namespace Battle
