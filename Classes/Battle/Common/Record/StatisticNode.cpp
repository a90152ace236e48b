/*
 * Turns the battle's messages and state changes into counters in the model and points for the
 * current floor. Init hooks the handlers to the states; from then on hits, heals, skills and taps
 * add to the sums of the running turn. PartyRotate and FloorEnd close a turn: the sums are
 * compared with the largest so far, moved to the previous turn and cleared. Points go to the
 * ScoreNode whose number matches the current floor, so they are dropped while there is no such
 * floor or score. Play time is measured between marks that are also set when the app leaves or
 * returns.
 */
#include "Classes/Battle/Common/Record/StatisticNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateBase.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

namespace Battle {
namespace {

// Set by the constructor and cleared by the destructor; it doesn't own the node.
StatisticNode* instance = nullptr;

// An empty list gives 0, which setTotalPoint then ignores.
long long sumOf(const std::vector<DamageInfo>& records) {
    long long sum = 0;
    for (const DamageInfo& record : records) sum = Arithmetic::add(sum, record.value);
    return sum;
}

// The floor hasn't begun: its first turn is still to come.
bool isFloorBeginning() {
    const int state = getLastMainStateId();
    return state == StateId::FloorStart || state == StateId::BossFloorStart;
}

// "unit01_skill_total"; empty for who isn't one of the party's four places.
std::string unitParameter(const CharacterNode* unit, const char* pattern) {
    // The cast also yields null for a null unit or another kind of character, and both end up as
    // index 0, outside 1 to 4. Place 3 with "unit%02d_skill_total" gives "unit03_skill_total". The
    // longest name in use has 23 characters, so it fits the buffer with its end mark.
    const int index = dynamic_cast<const UnitNode*>(unit) ? unit->getIndex() : 0;
    if (index < 1 || index > 4) return "";
    char name[32];
    std::snprintf(name, sizeof name, pattern, index);
    return name;
}

}  // namespace

// Each hit comes here, so the places in the model are looked up only once.
struct StatisticNode::Amount {
    // The name is a prefix: "heal" finds "heal_total", "heal_average" and so on. The "_prev_turn"
    // value isn't held here, since only decideTurnResult writes it.
    Amount(Model& model, const std::string& name)
        : total(find<long long>(model, name + "_total")),
          average(find<long long>(model, name + "_average")),
          largest(find<long long>(model, name + "_max")),
          inTurn(find<long long>(model, name + "_in_turn")),
          count(find<int>(model, name + "_count")) {}

    template <class T>
    static Parameter<T>* find(Model& model, const std::string& name) {
        // Nothing checks this cast, so T must be the type that StatisticModel gives the parameter.
        return static_cast<Parameter<T>*>(model.GetParam(name.c_str()));
    }

    // Count and total must be raised before the average is taken from them; the new count is also
    // what keeps the first division from dividing by 0. Values of 100 and then 51 give a total of
    // 151, a count of 2 and an average of 75, rounded down.
    void add(long long value) {
        largest->SetValue(std::max(largest->GetValue(), value));
        count->SetValue(count->GetValue() + 1);
        total->SetValue(Arithmetic::add(total->GetValue(), value));
        average->SetValue(total->GetValue() / count->GetValue());
        inTurn->SetValue(Arithmetic::add(inTurn->GetValue(), value));
    }

    // These point into the model and are not freed here, so the model's parameters must outlive
    // them.
    Parameter<long long>*total, *average, *largest, *inTurn;
    Parameter<int>* count;
};

StatisticNode::StatisticNode() : NodeBase(kTypeName) {
    instance = this;
}

StatisticNode::~StatisticNode() {
    // If a newer node has already taken the place, it stays registered.
    if (instance == this) instance = nullptr;
    auto* events = engine::Director::getInstance()->getEventDispatcher();
    // The listeners' callbacks hold a bare pointer to this node, so they must be gone before it
    // is.
    events->removeListener(foregroundListener.get());
    events->removeListener(backgroundListener.get());
}

StatisticNode* StatisticNode::getInstance() {
    return instance;
}

void StatisticNode::Init() {
    // The order must match the enum Kind, because amounts[Attack], amounts[Heal] and
    // amounts[Damage] are picked by position.
    for (const char* name : {"attack", "heal", "damage"}) amounts.emplace_back(*GetModel(), name);

    using Self = StatisticNode;
    // A handler is bound to states, not to a kind of message, so the counting handlers below each
    // test the message type first and return on others.
    auto hear = [this](std::initializer_list<int> states, void (Self::*handler)(Message*)) {
        for (int state : states) {
            GetManager()->GetState(state)->SetDelegatorM(State::PhaseMessage, this, handler);
        }
    };
    hear({StateId::Any}, &Self::onHeal);
    hear({StateId::Any}, &Self::onPartyDamaged);
    hear({StateId::PlayerInput, StateId::PuzzleEnd, StateId::EnemyStartAttack, StateId::PreemptiveEnemyAttack,
          StateId::NeighborDeadEnemySkill, StateId::NeighborDeadEnemySkillJudge, StateId::PartyAttack,
          StateId::Puzzle},
         &Self::onInvokeSkill);
    hear({StateId::AbilitySkillDamage, StateId::Skill}, &Self::onInvokeAttackSkill);
    hear({StateId::Puzzle, StateId::Laser}, &Self::onAllBlockCracked);
    AddStateBeginFunc(StateId::FeverStart, &Self::onFeverStart);
    AddStateBeginFunc(StateId::Continue, &Self::onContinue);
    AddStateBeginFunc(StateId::PartyRotate, &Self::onTurnEnd);
    AddStateBeginFunc(StateId::AppearEnemy, &Self::onAppearEnemy);
    AddStateBeginFunc(StateId::BattleStart, &Self::updatePlayTime);
    AddStateBeginFunc(StateId::BattleEnd, &Self::updatePlayTime);
    AddStateBeginFunc(StateId::PartyRotate, &Self::updatePlayTime);
    AddStateBeginFunc(StateId::Gameover, &Self::onPartyDead);
    // Books the hit points of a last turn that no PartyRotate has closed. If one has, and nothing
    // was reported since, the value is 0 and adds nothing.
    AddStateBeginFunc(StateId::BattleEnd, &Self::updateFloorHP);
    AddStateBeginFunc(StateId::FloorEnd, &Self::onFloorEnd);
    hear({StateId::Any}, &Self::onMessageReceived);

    auto* events = engine::Director::getInstance()->getEventDispatcher();
    auto listen = [=](const char* event, void (Self::*handler)()) {
        // The inner lambda copies this node's pointer and the handler. The listener is returned so
        // that the members can keep it for the destructor.
        auto* listener = engine::CustomEventListener::create(event, [=](auto*) { (this->*handler)(); });
        events->addListener(listener, -1);
        return listener;
    };
    foregroundListener = listen("NOTICE_APP_WILL_ENTER_FOREGROUND", &Self::onEnterForeground);
    backgroundListener = listen("NOTICE_APP_DID_ENTER_BACKGROUND", &Self::onEnterBackground);
    // A battle starts with the full allowance, as each later turn does through decideTurnResult.
    setTotalWarTotalDamageInTurn(TotalWarBattleLogic::getMaxDamageInTurn());
}

void StatisticNode::InitWithChildren() {
    // Until this has run, scores is empty and scoreOfFloor finds nothing.
    scores = GetChildren<ScoreNode>();
}

// --- Taps and skills

void StatisticNode::onAllBlockCracked(Message* message) {
    // Each such message counts as one tap, however many panels burst.
    if (message->GetType() != MessageType::BlockBurstEnd) return;
    const auto& bursts = message->GetValue<std::vector<BurstBlockInfo>>(MessageParameter::BurstInfos);
    const int count = static_cast<int>(bursts.size());
    const int taps = add("tap_total", 1);
    blockBreakInTurn += count;
    // add returns the new sum, and taps is at least 1 after its own add. Taps of 7 and then 4
    // panels give a total of 11, an average of 5, a maximum of 7 and a minimum of 4.
    GetModel()->SetValue("block_break_average", add("block_break_total", count) / taps);
    raise("block_break_max", count);
    // The model starts at 0, which can't be a real minimum here, so the first tap replaces it
    // instead of being compared with it.
    const int fewest = GetModel()->GetValue<int>("block_break_min");
    GetModel()->SetValue("block_break_min", fewest == 0 ? count : std::min(fewest, count));
    add("bomb_break_total",
        static_cast<int>(std::count_if(bursts.begin(), bursts.end(), [](const BurstBlockInfo& panel) {
            return panel.blockType == BlockType::Bomb;
        })));
}

void StatisticNode::onInvokeSkill(Message* message) {
    // An enemy's skill goes into skill_total alone; a party unit's skill also counts for its place
    // and for the turn.
    if (message->GetType() == MessageType::EnemyInvokeSkill) add("skill_total", 1);
    if (message->GetType() != MessageType::InvokeSkill) return;
    const std::string ofUnit =
        unitParameter(nodeIn<UnitNode>(*message, MessageParameter::SkillUser), "unit%02d_skill_total");
    // A user outside the party's four places isn't counted at all.
    if (ofUnit.empty()) return;
    add(ofUnit.c_str(), 1);
    add("skill_total", 1);
    add("skill_in_turn", 1);
}

void StatisticNode::onInvokeAttackSkill(Message* message) {
    if (message->GetType() != MessageType::SkillEffectAnimation) return;
    if (!message->GetParamaer(MessageParameter::DamageInfos)) return;
    const auto& records = message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos);
    // The whole sum is credited to the invoker of the first record. The test for an empty list
    // must come before front().
    const std::string ofUnit =
        records.empty() ? "" : unitParameter(records.front().invoker, "unit%02d_skill_damage_max");
    if (ofUnit.empty()) return;
    // The server's figure has 32 bits and wraps around.
    const int damage = static_cast<int>(static_cast<std::uint32_t>(sumOf(records)));
    // raise ignores a figure that wrapped below the stored one: 3,000,000,000 becomes
    // -1,294,967,296 and leaves the maximum alone, while 5,000,000,000 becomes 705,032,704 and may
    // count.
    raise(ofUnit.c_str(), damage);
    raise("skill_damage_max", damage);
}

// --- Damage and healing

void StatisticNode::setTotalPoint(Amount& amount, long long value) {
    // A hit or heal of 0 must not raise the count, or it would pull down the average.
    if (value == 0) return;
    // The address tells which amount this is, so callers must pass an element of amounts and not a
    // copy.
    if (&amount == &amounts[Attack] && TotalWarBattleLogic::isTotalWarBattle()) {
        const long long before = getTotalWarTotalDamageInTurn();
        calcTotalWarTotalDamageInTurn(value);
        // Only the part that still fitted the allowance is added. With 300 left, a hit of 500
        // leaves 0 and adds 300, though amount.add below takes the full 500. The old allowance has
        // to be read before it is reduced.
        addTotalWarAddDamageInTurn(before - getTotalWarTotalDamageInTurn());
    }
    amount.add(value);
}

// One hit is kept three times: in attackInTurn for the largest turn, in the model's attack values
// and in the floor's points.
void StatisticNode::onEnemyDamaged(long long damage) {
    attackInTurn = Arithmetic::add(attackInTurn, damage);
    setTotalPoint(amounts[Attack], damage);
    updateAttackScore(damage);
}

void StatisticNode::onPartyDamaged(Message* message) {
    if (message->GetType() != MessageType::PartyDamage) return;
    const bool hasType = message->GetParamaer(MessageParameter::DamageType);
    // The hit points that a skill costs are no damage.
    if (hasType && message->GetValue<std::string>(MessageParameter::DamageType) == "spend") return;
    // Without records there is no figure to count, so the message is passed over.
    if (!message->GetParamaer(MessageParameter::DamageInfos)) return;
    const long long damage = sumOf(message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos));
    setTotalPoint(amounts[Damage], damage);
    updateDamageScore(damage);
}

void StatisticNode::onHeal(Message* message) {
    static constexpr int kTypes[] = {MessageType::BlockBreakHeal, MessageType::AttackHeal,
                                     MessageType::EnemyHeal, MessageType::Heal, MessageType::EnemyColorGain};
    // The type only lets the message in; whether enemies or the party were healed depends on which
    // parameter it carries.
    if (std::find(std::begin(kTypes), std::end(kTypes), message->GetType()) == std::end(kTypes)) return;
    if (message->GetParamaer(MessageParameter::DamageInfos)) {  // enemies
        const long long heal =
            sumOf(message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos));
        // The enemies' heals have no average, maximum or count in the model, so they go by name
        // and not through an Amount.
        add("enemy_heal_total", heal);
        add("enemy_heal_in_turn", heal);
        if (!message->GetParamaer(MessageParameter::EnemyHealActual)) return;
        const long long actual = message->GetValue<long long>(MessageParameter::EnemyHealActual);
        add("enemy_actual_heal_total", actual);
        add("enemy_actual_heal_in_turn", actual);
    } else if (message->GetParamaer(MessageParameter::Heal)) {
        const long long heal = message->GetValue<long long>(MessageParameter::Heal);
        setTotalPoint(amounts[Heal], heal);
        updateRecoverScore(heal);
    }
}

// May be called many times in a turn; the largest value stays until updateFloorHP books it and
// sets it back to 0.
void StatisticNode::setMaxHP(long long points) {
    raise("current_turn_max_hp", points);
}

// What has been done in this turn, up to the limit. It grows while getTotalWarTotalDamageInTurn
// shrinks.
long long StatisticNode::getTotalWarAddDamageInTurn() const {
    return GetModel()->GetValue<long long>("totalwar_add_damage_in_turn");
}

void StatisticNode::setTotalWarAddDamageInTurn(long long damage) {
    GetModel()->SetValue("totalwar_add_damage_in_turn", damage);
}

void StatisticNode::addTotalWarAddDamageInTurn(long long damage) {
    // The cap also holds for callers who haven't cut the damage to the allowance first.
    setTotalWarAddDamageInTurn(std::min<long long>(TotalWarBattleLogic::getMaxDamageInTurn(),
                                                   getTotalWarAddDamageInTurn() + damage));
}

// Despite its name this is what may still be done in this turn: it starts at the maximum and
// counts down.
long long StatisticNode::getTotalWarTotalDamageInTurn() const {
    return GetModel()->GetValue<long long>("totalwar_total_damage_in_turn");
}

void StatisticNode::setTotalWarTotalDamageInTurn(long long allowance) {
    GetModel()->SetValue("totalwar_total_damage_in_turn", allowance);
}

void StatisticNode::calcTotalWarTotalDamageInTurn(long long damage) {
    // Stops at 0, so a hit larger than the rest uses it up and doesn't leave a debt.
    setTotalWarTotalDamageInTurn(std::max(0LL, getTotalWarTotalDamageInTurn() - damage));
}

// --- Turns and floors

void StatisticNode::onTurnEnd() {
    add("total_turn", 1);
    // onFloorEnd has already set both values to 1 for the new floor. Counting here would make its
    // first turn number 2.
    if (!isFloorBeginning()) {
        add("floor_turn", 1);
        GetModel()->SetValue("seq", 1);
    }
    GetModel()->SetValue("skill_in_turn", 0);
    // Must come before the two sums are cleared, or the turn's result would be lost.
    keepLargestTurn();
    blockBreakInTurn = 0;
    attackInTurn = 0;
    decideTurnResult();
    updateTurnScore();
    updateFloorHP();
}

// Closes the last turn of a floor. The two sums kept in the node aren't cleared here but in
// onTurnEnd; comparing them again there does no harm, as raise only ever lifts the maximum.
void StatisticNode::onFloorEnd() {
    GetModel()->SetValue("floor_turn", 1);
    GetModel()->SetValue("seq", 1);
    GetModel()->SetValue("skill_in_turn", 0);
    keepLargestTurn();
    decideTurnResult();
}

void StatisticNode::keepLargestTurn() {
    raise("block_break_max_in_turn", blockBreakInTurn);
    raise("attack_max_in_turn", attackInTurn);
}

// Shifts the turn's sums: 800 in "attack_in_turn" moves to "attack_prev_turn" and leaves 0. A
// second call with nothing counted in between therefore sets the previous turn to 0 too.
void StatisticNode::decideTurnResult() {
    for (std::string name : {"attack", "heal", "damage", "enemy_heal", "enemy_actual_heal"}) {
        const std::string inTurn = name + "_in_turn";
        GetModel()->SetValue((name + "_prev_turn").c_str(), GetModel()->GetValue<long long>(inTurn.c_str()));
        // The suffix LL matters: these parameters are LongLong, and a plain 0 would be an int.
        GetModel()->SetValue(inTurn.c_str(), 0LL);
    }
    setTotalWarAddDamageInTurn(0);
    setTotalWarTotalDamageInTurn(TotalWarBattleLogic::getMaxDamageInTurn());
}

void StatisticNode::onPartyDead() {
    decideTurnResult();
    calcFailedScore();
}

void StatisticNode::onAppearEnemy() {
    // Turn 1 with entry number 1 means that nothing has been logged on this floor yet, so the
    // opening entries are written once.
    if (getFloorTurn() != 1 || GetModel()->GetValue<int>("seq") != 1) return;
    // A battle that is resumed at its end has counted its last floor already.
    if (const FloorNode* floor = currentFloor(); floor && floor->isEnemyAllDead()) return;
    // Names the action for the entries that follow, so it is set before they are recorded.
    logAction = "floor_start";
    recordPartyInfoLog(0);
    recordEnemyInfoLog(0);
}

// --- The floors' points

ScoreNode* StatisticNode::scoreOfFloor(int floorNumber) const {
    // Matches by floor number, not by position in the list. Callers must expect null for a number
    // without a score.
    auto found = std::find_if(scores.begin(), scores.end(),
                              [=](ScoreNode* score) { return score->getFloorNo() == floorNumber; });
    return found == scores.end() ? nullptr : *found;
}

ScoreNode* StatisticNode::currentScore() const {
    FloorNode* floor = currentFloor();
    return floor ? scoreOfFloor(floor->getIndex()) : nullptr;
}

void StatisticNode::updateAttackScore(long long damage) {
    ScoreNode* score = currentScore();
    if (!score) return;
    // The limit is asked about before setFloorAttackPoint stores the new points, so the answer
    // leaves this hit out.
    long long points = Arithmetic::add(score->getFloorAttackPoint(), damage);
    // The hit that passes the limit still counts whole.
    if (score->isReachedFloorAttackScoreLimit()) {
        const auto& settings = Quorvane::MyBase::application()->getConstants();
        points = std::min(points, engine::lookup(settings, "RANKING_QUEST_DAMAGE_LIMIT").asLong());
    }
    score->setFloorAttackPoint(points);
}

void StatisticNode::updateDamageScore(long long damage) {
    if (ScoreNode* score = currentScore())
        score->setFloorDamagePoint(Arithmetic::add(score->getFloorDamagePoint(), damage));
}

void StatisticNode::updateRecoverScore(long long heal) {
    if (ScoreNode* score = currentScore())
        score->setFloorRecoverPoint(Arithmetic::add(score->getFloorRecoverPoint(), heal));
}

void StatisticNode::updateTurnScore() {
    // A turn that ends while a floor is beginning isn't charged to that floor.
    ScoreNode* score = isFloorBeginning() ? nullptr : currentScore();
    if (score) score->setFloorClearTurn(score->getFloorClearTurn() + 1);
}

void StatisticNode::updateFloorHP() {
    FloorNode* floor = currentFloor();
    // The turn that ends as a new floor begins belongs to the one before.
    ScoreNode* score = floor ? scoreOfFloor(floor->getIndex() - (isFloorBeginning() ? 1 : 0)) : nullptr;
    // Returning before the reset keeps the value for the next call.
    if (!score) return;
    // The floor collects the largest value of each turn: turns with 5000 and 5200 make 10200. The
    // reset that follows keeps a turn from being added twice.
    score->setFloorBuffMaxHp(
        Arithmetic::add(score->getFloorBuffMaxHp(), GetModel()->GetValue<long long>("current_turn_max_hp")));
    GetModel()->SetValue("current_turn_max_hp", 0LL);
}

void StatisticNode::calcFailedScore() {
    FloorNode* floor = currentFloor();
    if (!floor) return;
    for (ScoreNode* score : scores) {
        // Floors already cleared keep their points. If the party fails on floor 3 of 5, floors 1
        // and 2 stay and 3 to 5 are set to 0.
        if (score->getFloorNo() < floor->getIndex()) continue;
        score->setFloorAttackPoint(0);
        score->setFloorClearTurn(0);
        score->setFloorDamagePoint(0);
        score->setFloorRecoverPoint(0);
        score->setFloorBuffMaxHp(0);
    }
}

// --- Play time

void StatisticNode::updatePlayTime() {
    const std::time_t now = std::time(nullptr);
    const std::time_t last = GetModel()->GetValue<std::time_t>("play_time_in_time");
    // With the last mark at 1000 and the clock at 1012 this is 12; at 990 it is 0 and not -10. A
    // mark of 0 means that no span is running, so only a new mark is set.
    const int seconds = last == 0 ? 0 : std::max(0, Arithmetic::saturate(now - last));  // clocks are set back
    add("play_time_in_sec", seconds);
    // The whole span goes to autoplay or not by the state at its end; a switch in between doesn't
    // split it.
    if (isAutoPlaying()) add("autoplay_time_in_sec", seconds);
    // Moving the mark makes the next span begin where this one ended, so no second counts twice.
    GetModel()->SetValue("play_time_in_time", now);
}

void StatisticNode::onEnterBackground() {
    // The time up to now has to be added before the mark is cleared. On return, updatePlayTime
    // finds 0, adds nothing and starts a new span.
    updatePlayTime();
    GetModel()->SetValue("play_time_in_time", std::time_t{0});  // time away doesn't count
}

}  // namespace Battle
