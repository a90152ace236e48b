/*
 * Keeps a unit's skill gauges, which are numbers in its model found by a name and an index.
 * Setters pass through within, which holds a value between its floor and the gauge's maximum.
 * addSkillPoint moves the gauges of several skills, then those of the stages, and last the plain
 * one, whose setter alone tells the battle of the change. The counting and turn methods only read
 * what these have stored.
 */
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceSkillTurnDelayStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

constexpr const char *kMultiple = "skill_point_multiple_", *kStage = "skill_point_";
constexpr int kMultiples = 4, kStages = 5;
constexpr int kLeast = -999;

int within(long long value, int most, bool floorAtZero) {
    const long long least = floorAtZero ? 0 : kLeast;
    // The maximum is applied last, so a gauge whose maximum is 0 can't rise above 0. With a
    // maximum of 10, 12 becomes 10, and -3 becomes 0 with the floor but stays -3 without it.
    return static_cast<int>(std::min<long long>(std::max(value, least), most));
}

}  // namespace

int UnitNode::gauge(const char* name, int index) const {
    return number((name + std::to_string(index)).c_str());
}

void UnitNode::setGauge(const char* name, long long value, int index, bool floorAtZero) {
    const std::string key = name + std::to_string(index);
    GetModel()->SetValue(key.c_str(), within(value, number(("max_" + key).c_str()), floorAtZero));
}

// The indexed setters post nothing, so methods that change several gauges call this one last, when
// the others have their new values.
void UnitNode::setSkillPoint(long long value, bool floorAtZero) {
    GetModel()->SetValue("skill_point", within(value, number("max_skill_point"), floorAtZero));
    if (BattleManager* battle = BattleManager::getInstance()) {
        battle->PostMessage(new Message(MessageType::PartyStatusChanged));
    }
}

void UnitNode::setSkillPointMultiple(long long value, int index, bool floorAtZero) {
    setGauge(kMultiple, value, index, floorAtZero);
}

void UnitNode::setSkillPointChargeGrowth(long long value, int index, bool floorAtZero) {
    setGauge(kStage, value, index, floorAtZero);
}

// Raising moves each gauge; lowering brings all to the highest one's new level, those that can stand there.
// Answers by how much the first has moved.
long long UnitNode::moveGauges(const char* name, int count, long long amount, bool floorAtZero) {
    int highest = kLeast;
    for (int i = 1; i <= count; ++i) highest = std::max(highest, gauge(name, i));
    const long long level = highest + amount;
    long long firstMove = 0;
    for (int i = 1; i <= count; ++i) {
        const int value = gauge(name, i), most = gauge((std::string("max_") + name).c_str(), i);
        long long move = 0;
        // A delayed gauge keeps its negative value: the floor would lift -3 to 0 and end the
        // delay, so it is written back without one and counts as not moved.
        if (value < 0 && floorAtZero) {
            setGauge(name, value, i, false);
        } else {
            // With maxima 5, 10 and 15 and points 5, 8 and 8, taking 4 gives a level of 4. The
            // first moves by -1 and the others by -4, so all stand at 4 and the answer is -1.
            // Taking 2 gives a level of 6, which the first can't hold, so it stays at 5.
            if (amount >= 0 || value + amount >= level) {
                move = amount;
            } else if (level < most) {
                move = level - value;
            }
            setGauge(name, value + move, i, floorAtZero);
        }
        // This is the move before clamping: adding 5 to a gauge at 9 of 10 answers 5, not 1.
        if (i == 1) firstMove = move;
    }
    return firstMove;
}

void UnitNode::addSkillPoint(long long amount, bool floorAtZero) {
    moveGauges(kMultiple, kMultiples, amount, floorAtZero);
    const long long stageMove = moveGauges(kStage, kStages, amount, floorAtZero);
    const int point = number("skill_point");
    // Keeps a delay as moveGauges does. For a growing skill the first stage's move is still what
    // gets added below.
    if (point < 0 && floorAtZero) {
        amount = 0;
        floorAtZero = false;
    }
    setSkillPoint(point + (isSkillChargeGrowth() ? stageMove : amount), floorAtZero);
}

void UnitNode::resetSkillPoint() {
    for (int i = 1; i <= kMultiples; ++i) setSkillPointMultiple(0, i, true);
    for (int i = 1; i <= kStages; ++i) setSkillPointChargeGrowth(0, i, true);
    setSkillPoint(0, false);
}

void UnitNode::onContinueState() {
    for (int i = 1; i <= kMultiples; ++i)
        setSkillPointMultiple(gauge("max_skill_point_multiple_", i), i, true);
    for (int i = 1; i <= kStages; ++i) setSkillPointChargeGrowth(gauge("max_skill_point_", i), i, true);
    setSkillPoint(number("max_skill_point"), false);
}

int UnitNode::countFullGauges(const char* name) const {
    const int gauges = std::string(name) == kMultiple ? kMultiples : kStages;
    const int skills = std::min(static_cast<int>(GetChildren<UnitSkillNodeBase>().size()), gauges);
    int full = 0;
    for (int i = 1; i <= skills; ++i) {
        const int most = gauge((std::string("max_") + name).c_str(), i);
        // Without the test for 0, an unused gauge would count as full, since 0 >= 0.
        if (most != 0 && gauge(name, i) >= most) ++full;
    }
    return full;
}

int UnitNode::multipleSkillOkNum() const {
    return countFullGauges(kMultiple);
}

int UnitNode::chargeGrowthSkillOkNum() const {
    return countFullGauges(kStage);
}

// Full stages are passed over while another is still short: maxima 5, 10 and 15 with points 5, 7
// and 7 give 3. The answer is 0 once all are full.
int UnitNode::getSkillTurn() const {
    int least = gauge("max_skill_point_", 1) - gauge(kStage, 1);
    for (int i = 1; i <= kStages; ++i) {
        const int most = gauge("max_skill_point_", i), missing = most - gauge(kStage, i);
        if (most != 0 && missing != 0 && (missing < least || least == 0)) least = missing;
    }
    return least;
}

// Here a full gauge does count, so one skill that is ready gives 0 even if others still lack
// points.
int UnitNode::getSkillTurnMultiple() const {
    int least = gauge("max_skill_point_multiple_", 1) - gauge(kMultiple, 1);
    for (int i = 1; i <= kMultiples; ++i) {
        const int most = gauge("max_skill_point_multiple_", i);
        if (most != 0) least = std::min(least, most - gauge(kMultiple, i));
    }
    return least;
}

// Rates of the active statuses add up: 30 and 50 make 80, and the delay hits only on a roll above
// 80. Without such a status it hits and nothing is drawn from the generator.
bool UnitNode::isSkillTurnDelay() {
    const auto statuses = GetChildren<ToleranceSkillTurnDelayStatusNode>();
    if (statuses.empty()) return true;
    int rate = 0;
    for (auto* status : statuses) rate += status->isConditionActive() ? status->getRate() : 0;
    return RandomGenerator::getInstance(RandomKey::Roulette)->getRandomInt(100) > std::clamp(rate, 0, 100);
}

}  // namespace Battle
