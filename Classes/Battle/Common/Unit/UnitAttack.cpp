// What a unit's taps give, from what they break, and its answer when the party attacks.
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <cmath>

namespace Battle {

// Sums up one tap. Only coloured panels count here; crateHealInfo takes the heal panels of the
// same bursts, so a tap that breaks both kinds feeds both records.
AttackInfo UnitNode::crateAttackInfo(const std::vector<BurstBlockInfo>& bursts) {
    AttackInfo record;
    for (const BurstBlockInfo& burst : bursts) {
        if (burst.attribute == BlockAttribute::None || burst.attribute == BlockAttribute::Heal) continue;
        ++record.count;
        // One bomb among the coloured panels marks the whole record. From then on the own colour
        // no longer counts, even if panels of that colour came earlier or follow.
        record.isCrash = record.isCrash || burst.crackerType == BlockType::Bomb;
        if (record.isCrash) {
            record.isOwnAttribute = false;
        } else if (burst.attribute == getAttribute()) {
            record.isOwnAttribute = true;
        }
    }
    // Evaluation and points depend on the full count, so they have to wait for the end of the
    // loop.
    record.evaluation = BlockUtility::getBlockEvaluation(record.count);
    calcAttackPoint(record);
    return record;
}

// In single precision, step by step: all devices have the same result.
long long UnitNode::calcAttackPoint(AttackInfo& record) {
    using Numbers = DamageCalculator;
    // Nothing broken gives 0 and skips the minimum of 1 below. It also keeps the count from being
    // 0 as a divisor.
    if (record.count <= 0) return 0;
    const float attack = static_cast<float>(peek(&CharacterNode::getAttack)),
                count = static_cast<float>(record.count);
    const auto& row = Numbers::blockBreakRow(record.count);
    float point = row[Numbers::kAttack] * attack;
    if (record.isCrash) {
        // A crash drops the row's rate and pays the same for each panel, so its points grow evenly
        // with the count.
        point = attack * (count * Numbers::damageSettings[Numbers::kCrashPanel]);
    } else if (record.isOwnAttribute) {
        const float share = static_cast<float>(record.ownAttributeCount) / count;
        // The bonus is weighted by the share: a share of 0.5 and a factor of 1.5 give 0.5 * 0.5 +
        // 1 = 1.25 times the points.
        point = std::fma(share, row[Numbers::kSameColor] - 1, 1.0f) * point;
    }
    // A weak unit still does 1 point once a coloured panel has broken.
    record.point = std::max(1LL, Arithmetic::truncate(point));
    return record.point;
}

// The counterpart of crateAttackInfo for heal panels. The unit's own colour plays no part, and a
// bomb matters only if it broke a heal panel.
AttackInfo UnitNode::crateHealInfo(const std::vector<BurstBlockInfo>& bursts) {
    AttackInfo record;
    for (const BurstBlockInfo& burst : bursts) {
        if (burst.attribute != BlockAttribute::Heal) continue;
        record.isCrash = record.isCrash || burst.crackerType == BlockType::Bomb;
        ++record.count;
    }
    calcHealPoint(record);
    return record;
}

long long UnitNode::calcHealPoint(AttackInfo& record) {
    const long long heal = peek(&UnitNode::getHeal);
    long long point = 0;
    if (record.isCrash) {
        // The logarithm flattens large crashes: 9 panels give a factor of 1 and 99 panels only 2,
        // before the rate. Adding 1 to the count makes 0 panels give 0.
        point = Arithmetic::truncate(static_cast<double>(heal) *
                                     std::log10(static_cast<double>(record.count + 1)) *
                                     static_cast<double>(PuzzleParamSetting::TAP_HEAL_RATE));
    } else if (record.count > 0) {
        point = Arithmetic::truncate(static_cast<float>(heal) *
                                     DamageCalculator::blockBreakRow(record.count)[DamageCalculator::kHeal]);
    }
    // Unlike an attack, a heal has no minimum of 1 and may come to 0.
    record.point = std::max(0LL, point);
    return record.point;
}

// Works every record out again instead of adding up stored points, so earlier taps follow an
// attack value that has changed since. The records get the new points too, which is why they
// aren't const.
long long UnitNode::calcTotalAttackPoint(std::vector<AttackInfo>& records) {
    long long sum = 0;
    for (AttackInfo& record : records) sum = Arithmetic::add(sum, calcAttackPoint(record));
    return sum;
}

int UnitNode::calcTotalAttackCount(const std::vector<AttackInfo>& records) const {
    int sum = 0;
    for (const AttackInfo& record : records) sum += record.count;
    return sum;
}

long long UnitNode::calcTotalHealPoint(std::vector<AttackInfo>& records) {
    long long sum = 0;
    for (AttackInfo& record : records) sum = Arithmetic::add(sum, calcHealPoint(record));
    return sum;
}

// The totals go together with the lists, because onPlayerAttack reads the totals alone and would
// otherwise send those of the turn before.
void UnitNode::resetAttackData() {
    tapBurstInfos.clear();
    attackInfos.clear();
    healInfos.clear();
    feverBurstInfos.clear();
    totalAttackPoint = totalHealPoint = 0;
    totalAttackCount = 0;
}

void UnitNode::onBlockCracked(Message* message) {
    if (message->GetType() != MessageType::BlockBurstEnd) return;
    // Every unit keeps the bursts, but only the attacker turns them into points.
    tapBurstInfos.push_back(message->GetValue<std::vector<BurstBlockInfo>>(MessageParameter::BurstInfos));
    if (isAttackerUnit()) {
        attackInfos.push_back(crateAttackInfo(tapBurstInfos.back()));
        totalAttackCount = calcTotalAttackCount(attackInfos);
        totalAttackPoint = calcTotalAttackPoint(attackInfos);
        healInfos.push_back(crateHealInfo(tapBurstInfos.back()));
        totalHealPoint = calcTotalHealPoint(healInfos);
    }
    // Posted last, so the totals are up to date for whoever answers it. Units that don't attack
    // post it as well.
    GetManager()->PostMessage(new Message(MessageType::UnitBlockCracked));
}

void UnitNode::onPlayerAttack(Message* message) {
    if (message->GetType() != MessageType::PartyAttackBegin || !isAttackerUnit()) return;
    const auto statuses = GetChildren<StatusNodeBase>();
    // One such status is enough. It changes the type of the answer and not its values, so both
    // types carry the same totals.
    const bool isSpread = std::any_of(statuses.begin(), statuses.end(), [](const StatusNodeBase* status) {
        return status->getEffect() == "spread";
    });
    auto* answer = new Message(isSpread ? MessageType::UnitAttackEffect : MessageType::UnitAttack);
    answer->SetValue(MessageParameter::Attacker, this);
    answer->SetValue(MessageParameter::TotalAttackPoint, totalAttackPoint);
    answer->SetValue(MessageParameter::TotalAttackCount, totalAttackCount);
    answer->SetValue(MessageParameter::TotalHealPoint, totalHealPoint);
    GetManager()->PostMessage(answer);
}

}  // namespace Battle
