/*
 * Drives the course of a battle by hooking handlers to the manager's states and keeping the
 * battle's numbers and texts in the node's model. Init binds the handlers; some of them move the
 * manager on to the next state themselves, others only do their work and leave that step to
 * someone else. Burst panels feed the fever gauge, which raises the fever level as it fills. Floor
 * and turn numbers are passed to the StatusConditionManager before its conditions are updated. The
 * party, area, board and field are found among the children and cached, so a battle without them
 * yields null.
 */
#include "Classes/Battle/Common/Node/BattleNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/Look/PlayBgmStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

#include <algorithm>
#include <cmath>

using Quorvane::DateTime;

namespace Battle {
namespace {

// Set by the constructor, so the battle made last is the one that getInstance returns.
BattleNode* instance = nullptr;

// setFeverLevel in the header holds the level at 100 with a number of its own, and the gauge level
// at 99, so all three must change together. With 101 here alone, the loop in setFeverPoint would
// never end once level 100 has a full gauge.
constexpr int kMaxFeverLevel = 100;

// The cast is unchecked: a node passed here must belong to a BattleManager.
BattleManager* managerOf(const NodeBase* node) {
    return static_cast<BattleManager*>(node->GetManager());
}

// Without an area or a current floor nothing is told, and the conditions keep what they heard
// last.
void tellFloor(const AreaNode* area) {
    const FloorNode* floor = area ? area->getCurrentFloor() : nullptr;
    if (!floor) return;
    StatusConditionManager::getInstance()->onUpdateFloor(floor->getIndex(),
                                                         static_cast<int>(area->getFloors().size()));
}

void tellTurn() {
    const StatisticNode* statistic = StatisticNode::getInstance();
    if (!statistic) return;
    StatusConditionManager::getInstance()->onUpdateBattleTurn(statistic->getTotalTurn(),
                                                              static_cast<float>(statistic->getFloorTurn()));
}

}  // namespace

BattleNode::BattleNode() : NodeBase(kTypeName) {
    instance = this;
}

BattleNode::~BattleNode() {
    // A newer battle may have taken the place before this one is destroyed; it must not be wiped
    // out then.
    if (instance == this) instance = nullptr;
}

BattleNode* BattleNode::getInstance() {
    return instance;
}

void BattleNode::link() const {
    // The values must stand in the order of the fields of Links. The count of children stored last
    // is what links() compares to decide whether to search again; with no children it is 0, as in
    // a fresh Links, so the null pointers stand without a search.
    found = {GetChild<PartyNode>(), GetChild<AreaNode>(), GetChild<PuzzleNode>(), GetChild<FieldNode>(),
             children().size()};
}

// --- Times, kept as texts

DateTime BattleNode::getBattleStartTime() const {
    return DateTime::fromString(text("start_time"));
}
DateTime BattleNode::getNextHelpAll() const {
    return DateTime::fromString(text("cooperation_all"));
}
DateTime BattleNode::getNextHelpFriend() const {
    return DateTime::fromString(text("cooperation_friend"));
}
DateTime BattleNode::getNextHelpSns() const {
    return DateTime::fromString(text("cooperation_sns"));
}
void BattleNode::setNextHelpAll(const DateTime& time) {
    GetModel()->SetValue("cooperation_all", time.toString());
}
void BattleNode::setNextHelpFriend(const DateTime& time) {
    GetModel()->SetValue("cooperation_friend", time.toString());
}
void BattleNode::setNextHelpSns(const DateTime& time) {
    GetModel()->SetValue("cooperation_sns", time.toString());
}

// Reading also tidies up: a choice that no longer holds is set back to -1 in the model. With three
// enemies, index 3 is past the end and gives -1, and so does index 1 once that enemy is dead. No
// other enemy is chosen in its place.
int BattleNode::getTargetEnemyIndex() {
    const int index = number("target_enemy_index");
    if (index == -1) return -1;
    AreaNode* area = getAreaNode();
    FloorNode* floor = area ? area->getCurrentFloor() : nullptr;
    if (floor && index >= 0) {
        auto enemies = floor->getEnemies();
        // Converted only after the check for negative numbers, which would turn into huge places.
        auto place = static_cast<std::size_t>(index);
        if (place < enemies.size() && enemies[place]->isAlive()) return index;
    }
    setTargetEnemyIndex(-1);
    return -1;
}

// --- The fever's gauge

int BattleNode::getMaxFeverPoint(int gaugeLevel) {
    // Grows with the square of the level: level 1 gives floor(0.6) + 10 = 10, level 2 gives 12,
    // level 3 gives 15 and level 10 gives 70. The product is made in long long, so that a large
    // level doesn't overflow an int.
    const float product = static_cast<float>(1LL * gaugeLevel * gaugeLevel) * 0.6f;
    return std::max(1, Arithmetic::truncate<int>(static_cast<double>(std::floor(product)) + 10));
}

void BattleNode::feverLevelUp() {
    int points = getFeverPoint();
    // The price is taken by the old gauge level, so this has to come before the levels are raised.
    // The step from 99 to 100 takes nothing, which leaves the gauge full at the highest level.
    if (getFeverLevel() < kMaxFeverLevel - 1) points -= getMaxFeverPoint(getFeverGaugeLevel());
    setFeverLevel(getFeverLevel() + 1);
    setFeverGaugeLevel(getFeverGaugeLevel() + 1);
    GetModel()->SetValue("fever_point", std::max(points, 0));
}

// Sets the points outright instead of adding to them; negative ones become 0. At level 100 they
// are held at what fills gauge level 99, which is 5890.
void BattleNode::setFeverPoint(int points, bool notify) {
    points = std::max(points, 0);
    if (getFeverLevel() >= kMaxFeverLevel) points = std::min(points, getMaxFeverPoint(kMaxFeverLevel - 1));
    // Stored before the loop, because feverLevelUp reads the points from the model and writes the
    // rest back.
    GetModel()->SetValue("fever_point", points);
    // One call can raise several levels. From level 0 and gauge level 1, 25 points pay 10, then
    // 12, and end at level 2 with 3 points, short of the 15 needed next.
    while (getFeverLevel() < kMaxFeverLevel && getFeverPoint() >= getMaxFeverPoint(getFeverGaugeLevel()))
        feverLevelUp();
    if (notify) GetManager()->PostMessage(new Message(MessageType::FeverPointChanged));
}

// --- What the battle itself does in its states

void BattleNode::Init() {
    using Self = BattleNode;
    // Message handlers run for messages that arrive during their state, begin and end handlers
    // when it is entered or left. onFeverModeEnd is bound to the beginning of Fever, so the gauge
    // is emptied on entering it.
    AddStateMessageFunc(StateId::PlayerInput, &Self::onTapPuzzle);
    AddStateMessageFunc(StateId::Puzzle, &Self::onAllBlockCracked);
    AddStateMessageFunc(StateId::Laser, &Self::onAllBlockCracked);
    AddStateBeginFunc(StateId::BattleStart, &Self::seedTurn);
    AddStateBeginFunc(StateId::FloorStart, &Self::onFloorStart);
    AddStateBeginFunc(StateId::FloorEnd, &Self::onFloorEnd);
    AddStateBeginFunc(StateId::Fever, &Self::onFeverModeEnd);
    AddStateBeginFunc(StateId::Continue, &Self::onContinueState);
    AddStateBeginFunc(StateId::BattleEnd, &Self::onBattleEndState);
    AddStateBeginFunc(StateId::PartyRotate, &Self::onTurnEnd);
    AddStateEndFunc(StateId::PartyRotate, &Self::onPartyRotationEnd);
    AddStateBeginFunc(StateId::AbilitySkill, &Self::invokeAbilitySkill);
    AddStateBeginFunc(StateId::DecreaseStatusTurn, &Self::onDecreaseAbilityTurn);
    AddStateBeginFunc(StateId::AppearEnemyCompleted, &Self::onAppearEnemyCompleted);
    AddStateBeginFunc(StateId::PlayerInput, &Self::onPlayerInput);
}

void BattleNode::onTapPuzzle(Message* message) {
    UnitNode* unit = PartyNode::currentUnit();
    if (message->GetType() == MessageType::Tap && unit) unit->decreaseTapCount();
}

// Serves both Puzzle and Laser. Each burst panel may arm a crash skill, count for the fever, or do
// both: a bomb with status 0x12 carries both bits.
void BattleNode::onAllBlockCracked(Message* message) {
    if (message->GetType() != MessageType::BlockBurstEnd) return;
    constexpr int kCountsForFever = 0x02, kFiresCrashSkill = 0x10;
    int panels = 0;
    for (const BurstBlockInfo& panel :
         message->GetValue<std::vector<BurstBlockInfo>>(MessageParameter::BurstInfos)) {
        if (panel.blockType == BlockType::Bomb && (panel.burstStatus & kFiresCrashSkill)) {
            // The skill belongs to the unit noted in the panel, which need not be the current one.
            UnitNode* unit = getPartyNode()->getUnitAtIndex(panel.unitIndex);
            if (unit)
                managerOf(this)->getDamageController()->addCrashSkillInvoker(unit,
                                                                             static_cast<int>(panel.value));
        }
        // What the Remain kinds burst adds nothing to the fever, nor does anything cracked by a
        // laser.
        const bool isRemainder = panel.blockType == BlockType::RemainBurst ||
                                 panel.blockType == BlockType::RemainPaint ||
                                 panel.blockType == BlockType::RemainColorBreak;
        if ((panel.burstStatus & kCountsForFever) && panel.crackerType != BlockType::Laser && !isRemainder)
            ++panels;
    }
    setFeverPoint(getFeverPoint() + panels, true);
    // In the Laser state the points are added, but the manager is not moved on from here.
    if (!managerOf(this)->getCurrentState().isState(StateId::Laser)) endTapPuzzle();
}

// Without a current unit the message says that no taps are left.
void BattleNode::endTapPuzzle() {
    const UnitNode* unit = PartyNode::currentUnit();
    const bool hasTaps = unit && unit->getCurrentTapCount() > 0;
    GetManager()->PostMessage(
        new Message(hasTaps ? MessageType::PuzzleEndTapsLeft : MessageType::PuzzleEndNoTapsLeft));
    managerOf(this)->goToNextState();
}

void BattleNode::onFloorStart() {
    setTargetEnemyIndex(-1);
    // The scene hears of the state later and may send the battle elsewhere.
    managerOf(this)->goToNextStateAfter(0.01f);
}

void BattleNode::onFloorEnd() {
    AreaNode* area = getAreaNode();
    if (area && area->hasNext()) {
        area->forwardToNextFloor();
        // Asked again after moving forward: if nothing follows now, the floor just entered is the
        // last one.
        if (!area->hasNext()) {
            GetManager()->PostMessage(new Message(MessageType::LastFloor));
            for (auto* music : getPartyNode()->GetChildren<PlayBgmStatusNode>()) {
                // Music that comes from an ability is only stopped, and its node stays with the
                // party; other music goes at once together with its node.
                if (music->isAbility()) {
                    music->stopPlay();
                } else {
                    GetManager()->DestroyNodeNow(music);
                }
            }
        }
    } else {
        GetManager()->PostMessage(new Message(MessageType::LastFloorCleared));
    }
    managerOf(this)->goToNextState();
}

void BattleNode::onContinueState() {
    // Filling the gauge exactly raises the level by one and leaves 0 points; at gauge level 3, 15
    // points are set and spent at once. At level 100 the gauge just stays full.
    setFeverPoint(getMaxFeverPoint(getFeverGaugeLevel()), true);
    StatusConditionManager::getInstance()->onContinueBattle();
}

void BattleNode::onBattleEndState() {
    constexpr int kCleared = 3;
    setResult(kCleared);
}

void BattleNode::onTurnEnd() {
    // Raised before seeding, since seedTurn works the new turn's number into the seed.
    GetModel()->SetValue("total_turn", getTotalTurn() + 1);
    seedTurn();
}

// In a common battle all programs draw alike from here on, also where one of them had drawn once too often.
void BattleNode::seedTurn() {
    if (!isCooperative()) return;
    constexpr unsigned long kStep = 7919;
    // Each turn gets a seed of its own from the shared one: 1000 at turn 2 gives 1000 + 2 * 7919 =
    // 16838. A text without digits counts as 0. All three generators start from the same value.
    const unsigned long seed = std::strtoul(text("random_seed").c_str(), nullptr, 10) +
                               kStep * static_cast<unsigned long>(getTotalTurn());
    for (RandomKey key : {RandomKey::Board, RandomKey::Battle, RandomKey::Roulette})
        RandomGenerator::getInstance(key)->initialize(seed);
}

void BattleNode::onPartyRotationEnd() {
    // Floor and turn go first, so that the update starts with the current numbers.
    tellFloor(getAreaNode());
    tellTurn();
    StatusConditionManager::getInstance()->startConditionsUpdate();
}

// The conditions are updated on every visit, the units' abilities are invoked only on the first;
// the flag in the model makes later visits pass straight on.
void BattleNode::invokeAbilitySkill() {
    StatusConditionManager::getInstance()->startConditionsUpdate();
    if (number("invoked_ability") == 0) {
        for (UnitNode* unit : getPartyNode()->getUnitList()) unit->invokeAbility();
        GetModel()->SetValue("invoked_ability", 1);
    }
    managerOf(this)->goToNextState();
}

// Counts down the abilities of all units first, then the ability statuses on units, party and
// board. Statuses that don't come from an ability are left alone, and so are those on the field.
void BattleNode::onDecreaseAbilityTurn() {
    std::vector<NodeBase*> owners;
    for (UnitNode* unit : getPartyNode()->getUnitList()) {
        for (auto* ability : unit->GetChildren<AbilitySkillNodeBase>()) ability->onDecreaseAbilityTurn();
        owners.push_back(unit);
    }
    owners.push_back(getPartyNode());
    if (NodeBase* board = getPuzzleNode()) owners.push_back(board);
    for (NodeBase* owner : owners) {
        for (auto* status : owner->GetChildren<StatusNodeBase>()) {
            if (status->isAbility()) status->onDecreaseAbilityTurn();
        }
    }
}

void BattleNode::onAppearEnemyCompleted() {
    tellFloor(getAreaNode());
    // The floor is told each time enemies have appeared, the rest happens once. onBattleStart also
    // needs a total turn of exactly 1 and follows the update of the conditions.
    if (!isFirstTurnUpdated()) {
        tellTurn();
        auto* conditions = StatusConditionManager::getInstance();
        conditions->startConditionsUpdate();
        auto* statistic = StatisticNode::getInstance();
        if (statistic && statistic->getTotalTurn() == 1) conditions->onBattleStart();
        GetModel()->SetValue("first_turn_update", 1);
    }
    managerOf(this)->goToNextState();
}

void BattleNode::onPlayerInput() {
    StatusConditionManager::getInstance()->onPlayerInput();
}

bool BattleNode::isRestart() const {
    // A model of another class counts as no restart.
    auto* battle = dynamic_cast<const BattleModel*>(GetModel());
    return battle && battle->isRestart();
}

int BattleNode::getMode() const {
    return GetModel()->GetValue<int>("mode");
}

int BattleNode::getFeverLevel() const {
    return GetModel()->GetValue<int>("fever_level");
}

bool BattleNode::hasOption(const std::string& word) const {
    AreaNode* area = getAreaNode();
    return area && area->hasOption(word);
}

bool BattleNode::isBlockAvailable(BlockAttribute attribute) const {
    // The place in the list is the numeric value of the attribute, so the order must follow
    // BlockAttribute. Value 0 and values past the end have no parameter and count as available.
    static constexpr const char* kParameters[] = {nullptr,      "red_block",    "green_block",
                                                  "blue_block", "yellow_block", "heal_block"};
    auto index = static_cast<std::size_t>(attribute);
    if (index == 0 || index >= std::size(kParameters)) return true;
    return GetModel()->GetValue<int>(kParameters[index]) == 1;
}

int BattleNode::getBlockSerial() const {
    return GetModel()->GetValue<int>("block_serial");
}

void BattleNode::setBlockSerial(int serial) {
    GetModel()->SetValue("block_serial", serial);
}

bool BattleNode::isSkipedPlayerInput() const {
    PartyNode* party = getPartyNode();
    UnitNode* unit = party ? party->getCurrent() : nullptr;
    // Having such a status is enough; whether it is active isn't asked.
    return unit &&
           (!unit->GetChildren<SleepStatusNode>().empty() || !unit->GetChildren<HackingStatusNode>().empty());
}

}  // namespace Battle
