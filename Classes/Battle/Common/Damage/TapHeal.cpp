/*
 * Turns the hearts of a tap into healing, and harmful panels and time bombs into damage to the
 * party. Healing is first worked out as if no heart were enhanced, then corrected by what
 * enhancement adds or takes away. The panel methods return an amount and leave it to the caller to
 * apply, but they also update the panel's Broken flag, which the caller reads next. Time bombs are
 * the exception: they hurt the party at once and may end the battle step.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/TapCount.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

constexpr float kBombHeal = PuzzleParamSetting::TAP_HEAL_RATE;
constexpr float kColorBreakHeal = PuzzleParamSetting::TAP_DAMAGE_RATE_C;
constexpr float kLaserHeal = PuzzleParamSetting::TAP_DAMAGE_RATE_A;

long long notBelowZero(double value) {
    return std::max(0LL, Arithmetic::truncate(value));
}

// Stays a float so that calcTapHeal can enhance the share before it is truncated. The row is
// looked up for positive counts only.
float chainHeal(long long heal, int hearts) {
    if (hearts <= 0) return 0;
    return static_cast<float>(heal) * DamageCalculator::blockBreakRow(hearts)[DamageCalculator::kHeal];
}

// Grows with the logarithm: no hearts give log10(1) = 0, nine give log10(10) = 1, and it takes 99
// to reach 2.
long long bombHeal(long long heal, int hearts) {
    return notBelowZero(static_cast<double>(heal) * std::log10(hearts + 1.0) *
                        static_cast<double>(kBombHeal));
}

long long singleHeal(long long heal, int hearts, float rate) {
    return notBelowZero(static_cast<float>(heal) * (static_cast<float>(hearts) * rate));
}

// What enhanced hearts heal more, or less.
long long gain(long long heal, float enhancement) {
    // The plain amount is already in the sum, so only the difference is returned: 200 at 1.5 gives
    // +100, at 0.5 it gives -100.
    return Arithmetic::truncate(static_cast<float>(heal) * enhancement) - heal;
}

// A status for hearts decides; without one the last for crack bombs.
float heartEnhancement(const std::vector<EnhanceBlockStatusNode*>& statuses) {
    float enhancement = 0;
    for (auto* status : statuses) {
        const BlockType type = status->getTargetType();
        if (type == BlockType::CrackBomb) enhancement = status->getEnhanceBlockValue();
        if (type == BlockType::Normal && status->getBlockAttribute() == BlockAttribute::Heal) {
            // Ends the search, so a heart status wins even over a crack bomb status found earlier.
            return status->getEnhanceBlockValue();
        }
    }
    return enhancement;
}

// Blasts and fingers can be kept off harmful panels. The laser always can break them.
enum class Outcome { Nothing, Broken, Harm };
// The answers are passed as functions, so that only the one fitting the cause is asked. The laser
// is tested before visibility and therefore breaks hidden panels too; for other causes a hidden
// panel does nothing.
template <class BurstAnswer, class TouchAnswer>
Outcome outcome(const BurstBlockInfo& burst, BurstAnswer breaksByBurst, TouchAnswer breaksByTouch) {
    if (burst.crackerType == BlockType::Laser) return Outcome::Broken;
    if (!burst.isVisible) return Outcome::Nothing;
    switch (burst.crackerType) {
        case BlockType::CrackBomb:
        case BlockType::RemainBurst:
        case BlockType::RemainColorBreak:
            return breaksByBurst() ? Outcome::Broken : Outcome::Harm;
        case BlockType::Normal:
            return breaksByTouch() ? Outcome::Broken : Outcome::Harm;
        default:
            return Outcome::Harm;
    }
}

void setBroken(BurstBlockInfo& burst, bool isBroken) {
    // The other bits of the status must survive, since they carry facts such as Plain.
    const unsigned others = burst.burstStatus & ~static_cast<unsigned>(BurstBlockInfo::Broken);
    burst.burstStatus = static_cast<std::uint16_t>(isBroken ? others | BurstBlockInfo::Broken : others);
}

float partyMaxHp() {
    return static_cast<float>(PartyNode::ofBattle()->getMaxHp());
}

}  // namespace

long long DamageController::calcTapHeal(const _OneTapAttackPointData& tap) {
    UnitNode* unit = PartyNode::currentUnit();
    if (!unit) return 0;
    const long long heal = unit->getHeal();
    // Each cause has its own formula and is cut to a whole number before adding. Hearts from
    // bursts and crack bombs are pooled first because a logarithm doesn't add up: 4 and 5 together
    // give log10(10) = 1, apart about 0.70 + 0.78.
    long long sum = notBelowZero(chainHeal(heal, tap.healCount)) +
                    bombHeal(heal, tap.remainBurstHealCount + tap.crackBombHealCount) +
                    singleHeal(heal, tap.colorBreakHealCount, kColorBreakHeal) +
                    singleHeal(heal, tap.laserHealCount, kLaserHeal);
    const auto statuses = unit->getActiveStatusList<EnhanceBlockStatusNode>();
    if (statuses.empty()) return sum;

    const float enhancement = heartEnhancement(statuses);
    if (tap.enhancedChainHealCount > 0) {
        const float share = chainHeal(heal, tap.enhancedChainHealCount);
        // The enhanced share replaces its plain one: a share of 100.6 at 1.5 adds 150 - 100 = 50.
        sum += notBelowZero(enhancement * share) - notBelowZero(share);
    }
    sum += gain(bombHeal(heal, tap.enhancedBombHealCount), enhancement);
    sum += gain(singleHeal(heal, tap.enhancedLaserHealCount, kLaserHeal), enhancement);
    sum += gain(singleHeal(heal, tap.enhancedColorBreakHealCount, kColorBreakHeal), enhancement);
    // An enhancement below 1 makes the corrections negative, and healing must not turn into
    // damage.
    return std::max(0LL, sum);
}

int DamageController::hitDamagePanel(BurstBlockInfo& burst) {
    const Outcome result = outcome(
        burst, [] { return BlockConditions::Burst::isBurstBreakTarget(BlockType::Damage); },
        [] { return BlockConditions::Touch::isTouchBreakTarget(BlockType::Damage); });
    // Sets or clears the flag by the outcome, whatever it was before. Callers have to test Broken
    // after this call.
    setBroken(burst, result == Outcome::Broken);
    if (result != Outcome::Harm) return 0;
    // With a count-down the value is a level, without one a percentage.
    if (burst.countDown > 0) return DamageCalculator::panelAmount(Arithmetic::truncate<int>(burst.value));
    // A value of 25 at 2000 maximum hit points costs 500.
    return Arithmetic::truncate<int>(std::floor(partyMaxHp() * burst.value * 0.01f));
}

// Unlike hitDamagePanel this can set Broken but not clear it, so it may follow that method on the
// same panel without undoing its result.
int DamageController::calcVirusPanelDamege(BurstBlockInfo& record) {
    if (TapCount::neverCounts(record.blockType) || record.blockType == BlockType::RemainColorBreak) return 0;
    if (record.virusValueRate == 0 && record.virusValueFix == 0) return 0;
    const Outcome result = outcome(
        record, [] { return BlockConditions::Burst::isBurstToleranceTarget(BlockType::Virus); },
        [] { return BlockConditions::Touch::isTouchToleranceTarget(BlockType::Virus); });
    if (result == Outcome::Broken) setBroken(record, true);
    if (result != Outcome::Harm) return 0;
    // A fixed value takes precedence over the rate. The rate is a fraction, not a percentage: 0.25
    // of 2000 is 500.
    if (record.virusValueFix > 0) return DamageCalculator::panelAmount(record.virusValueFix);
    return Arithmetic::truncate<int>(std::floor(partyMaxHp() * record.virusValueRate));
}

int DamageController::setTimeBombDamage(std::vector<BurstBlockInfo> bombs) {
    if (bombs.empty()) return 0;
    int percent = 0;
    long long fixed = 0;
    for (const BurstBlockInfo& bomb : bombs) {
        if (bomb.blockType == BlockType::TimeBomb) {
            // Cut to a whole percentage after each bomb: two of 5.5 make 5, then 10.
            percent = Arithmetic::truncate<int>(static_cast<float>(percent) + bomb.value);
        } else if (bomb.blockType == BlockType::FixTimeBomb || bomb.blockType == BlockType::Worm) {
            fixed += DamageCalculator::panelAmount(Arithmetic::truncate<int>(bomb.value));
        }
    }
    // Percentages are added up and taken from the maximum hit points once; the fixed part comes on
    // top.
    const long long total = Arithmetic::truncate(partyMaxHp() * (static_cast<float>(percent) / 100)) + fixed;
    PartyNode* party = PartyNode::ofBattle();
    party->damaged(total);
    postPanelDamage("time_bomb", total);
    // Asked after the damage has landed. A fallen party is judged here, and the tap's data is
    // reset afterwards.
    if (!party->isAlive()) {
        judgeParty();
        resetTapInfo();
    }
    return Arithmetic::saturate(total);
}

void DamageController::postPanelDamage(const char* damageType, long long damage) {
    DamageInfo info;
    info.value = damage;
    postPartyDamage(damageType, {info});
}

void DamageController::AddStaticHealToParty(long long value) {
    if (PartyNode* party = PartyNode::ofBattle()) party->setHealHp(value);
}

void DamageController::AddOverHealToParty(long long value) {
    if (PartyNode* party = PartyNode::ofBattle()) party->setOverHealed(value);
}

int DamageController::getBurstHealBlockCount() {
    int count = 0;
    for (const auto& bursts : breakInfoGroup) {
        count +=
            static_cast<int>(std::count_if(bursts.begin(), bursts.end(), [](const BurstBlockInfo& burst) {
                // Covers the taps entered so far. Hearts that were hit but not broken are left
                // out.
                return burst.attribute == BlockAttribute::Heal && burst.has(BurstBlockInfo::Broken);
            }));
    }
    return count;
}

}  // namespace Battle
