/*
 * Gathers the panels of each tap, sorts them by cause and colour, and turns them into damage,
 * healing and attack forecasts. A tap is first stored in breakInfoGroup, where its position is its
 * tap index; its record, built from the same panels, then adds to the running healing and damage.
 * That store also lets the totals be rebuilt from scratch. Attack strength depends on the weighted
 * count of a tap and of those before it, so the order of taps matters. Fever bursts bypass the
 * store and are only posted as messages.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Damage/TapCount.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Status/Enhance/BreakCountEnhanceStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

// Either form of virus is enough, a share of the hit points or a fixed amount.
bool isVirus(const BurstBlockInfo& burst) {
    return burst.virusValueRate != 0 || burst.virusValueFix != 0;
}

// A panel of known colour, put where its cause says. Hearts have columns of their own.
void countByCause(const BurstBlockInfo& burst, _OneTapAttackPointData& tap) {
    const bool isHeart = burst.attribute == BlockAttribute::Heal;
    switch (burst.crackerType) {
        case BlockType::RemainBurst:
            ++(isHeart ? tap.remainBurstHealCount : tap.remainBurstCount);
            break;
        case BlockType::RemainColorBreak:
            ++(isHeart ? tap.colorBreakHealCount : tap.colorBreakCount);
            break;
        case BlockType::Laser:
            // The laser column takes normal panels only, while isCountedByCause also lets damage
            // panels through to here.
            if (burst.blockType == BlockType::Normal) {
                ++(isHeart ? tap.laserHealCount : tap.laserCount);
            } else if (isHeart) {
                ++tap.healCount;
            }
            break;
        default:
            break;
    }
}

// Tells createOneTapAttackPointData which panels are finished after countByCause. The rest go on
// to countInChain, so no panel passes through both.
bool isCountedByCause(const BurstBlockInfo& burst) {
    if (burst.crackerType == BlockType::Laser) {
        return burst.blockType == BlockType::Normal || burst.blockType == BlockType::Damage;
    }
    return burst.crackerType == BlockType::RemainBurst || burst.crackerType == BlockType::RemainColorBreak;
}

void countEnhanced(const BurstBlockInfo& burst, _OneTapAttackPointData& tap) {
    // Panels marked Plain carry no enhancement and stay out of these columns.
    if (burst.has(BurstBlockInfo::Plain)) return;
    if (burst.blockType != BlockType::Normal && burst.blockType != BlockType::CrackBomb) return;
    switch (burst.attribute) {
        case BlockAttribute::Red:
            ++tap.enhancedRedCount;
            return;
        case BlockAttribute::Green:
            ++tap.enhancedGreenCount;
            return;
        case BlockAttribute::Blue:
            ++tap.enhancedBlueCount;
            return;
        case BlockAttribute::Yellow:
            ++tap.enhancedYellowCount;
            return;
        case BlockAttribute::Heal:
            break;
        default:
            return;
    }
    // Hearts are split by cause because calcTapHeal has a separate formula for chain, bomb, laser
    // and colour break. Crack bombs and bursts share a column, as they share a formula.
    switch (burst.crackerType) {
        case BlockType::CrackBomb:
        case BlockType::RemainBurst:
            ++tap.enhancedBombHealCount;
            break;
        case BlockType::Laser:
            ++tap.enhancedLaserHealCount;
            break;
        case BlockType::RemainColorBreak:
            ++tap.enhancedColorBreakHealCount;
            break;
        case BlockType::Normal:
            ++tap.enhancedChainHealCount;
            break;
        default:
            break;
    }
}

// Of the tapped chain, or of what went off in it.
void countInChain(const BurstBlockInfo& burst, _OneTapAttackPointData& tap, bool& isColorDecided) {
    const bool isChain = burst.crackerType == BlockType::Normal;
    const bool isBlownUp = burst.crackerType == BlockType::CrackBomb;
    if (burst.attribute == BlockAttribute::Heal) {
        if (isBlownUp) ++tap.crackBombHealCount;
        if (isChain || burst.crackerType == BlockType::Laser) ++tap.chainHealCount;
        tap.healCount = tap.chainHealCount;
        return;
    }
    // Counted before the chain test, so a jammer blown up by a crack bomb is included.
    if (isBlownUp) ++tap.crackBombCount;
    if (!isChain) return;
    if (burst.blockType == BlockType::Jammer) {
        ++tap.jammerCount;
        return;
    }
    // The first coloured panel of the chain sets the attack colour; later ones leave it alone.
    if (!isColorDecided && burst.attribute <= BlockAttribute::Yellow) {
        tap.attackColor = static_cast<int>(burst.attribute);
        isColorDecided = true;
    }
    ++tap.chainCount;
}

}  // namespace

// The position in the group becomes the tap index, so taps have to be entered in the order they
// were made.
void DamageController::entryBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts) {
    breakInfoGroup.push_back(bursts);
}

void DamageController::entryOneTapCrackStatusSkill(const std::vector<BurstBlockInfo>& bursts) {
    // Generic, because units and enemies come in lists of different types. Enemies are told even
    // if there is no party.
    auto tell = [&](const auto& characters) {
        for (CharacterNode* character : characters) {
            for (auto* status : character->template GetChildren<BreakCountEnhanceStatusNode>()) {
                status->addBurstInfo(bursts);
            }
        }
    };
    if (PartyNode* party = PartyNode::ofBattle()) tell(party->getUnitList());
    tell(currentEnemies());
}

// Goes through the panels once: harm first, then the counts of those that broke. The totals feed
// calcTapHeal and the running sums in entryOneTapDamageAndHeal.
_OneTapAttackPointData DamageController::createOneTapAttackPointData(
    const std::vector<BurstBlockInfo>& bursts) {
    _OneTapAttackPointData tap;
    bool isColorDecided = false;
    auto hurt = [&tap](long long damage) {
        // The sum is held within the range of int, so large damages can't wrap around.
        tap.panelDamage = Arithmetic::saturate(tap.panelDamage + damage);
    };
    // A copy on purpose: the damage methods change the Broken flag, and the caller's list must
    // stay as it was for a later recount.
    for (BurstBlockInfo burst : bursts) {
        if (burst.blockType == BlockType::Damage) {
            // Comes before the Broken test below, since it decides that flag and a panel that
            // stays whole can still hurt. The virus check follows because it leaves a flag already
            // set.
            hurt(hitDamagePanel(burst));
            hurt(calcVirusPanelDamege(burst));
        } else if (burst.blockType == BlockType::Poison || burst.blockType == BlockType::Hacking) {
            hurt(calcVirusPanelDamege(burst));
        }
        if (!burst.has(BurstBlockInfo::Broken) || burst.attribute == BlockAttribute::None) continue;
        countEnhanced(burst, tap);
        if (isCountedByCause(burst)) {
            countByCause(burst, tap);
            continue;
        }
        if (burst.blockType == BlockType::Jammer || burst.attribute == BlockAttribute::Heal) {
            // A broken jammer or heart that comes before the first colour closes the choice, so
            // attackColor keeps its initial value.
            isColorDecided = true;
        }
        hurt(calcVirusPanelDamege(burst));
        countInChain(burst, tap, isColorDecided);
    }
    tap.totalCount = TapCount().of(bursts);
    return tap;
}

DamageController::CountData DamageController::getCountData(const std::vector<BurstBlockInfo>& bursts) {
    TapCount count;
    for (const BurstBlockInfo& burst : bursts) {
        if (burst.attribute == BlockAttribute::None || burst.attribute == BlockAttribute::Heal) continue;
        // These tests match the ones in TapCount::of, so the kinds describe just the panels that
        // went into the number.
        if (!burst.has(BurstBlockInfo::Broken) || burst.blockType == BlockType::RemainColorBreak) continue;
        if (TapCount::neverCounts(burst.blockType)) continue;
        count.noteCounted();
        // A jammer counts, and its cause is noted, but its colour earns no bonus to show.
        if (burst.blockType != BlockType::Jammer) count.noteColor(burst.blockType, burst.attribute);
        count.noteCracker(burst.crackerType);
    }
    return {count.of(bursts), count.getKinds()};
}

std::vector<DamageController::CountData> DamageController::getAllTapsCountData() {
    std::vector<CountData> all;
    for (const auto& bursts : breakInfoGroup) all.push_back(getCountData(bursts));
    return all;
}

int DamageController::getAllTapsTotalAttackBlockCount() {
    const TapCount count;
    int sum = 0;
    // Each tap is rounded up by itself: two taps weighing 1.5 give 4, not 3.
    for (const auto& bursts : breakInfoGroup) sum += count.of(bursts);
    return sum;
}

float DamageController::getDamageMultiplierBasedOnCounts(int count) {
    if (count <= 0) return 0;
    // In double precision, but with these single-precision numbers: every device has the same.
    constexpr double kFactor = 0.1f, kExponent = 1.1f;
    const double multiplier = std::sqrt(count) + kFactor * std::pow(count, kExponent);
    const auto plain = static_cast<float>(count);
    // The lower of curve and count applies. For 1 the curve gives 1.1, so 1 stays; for 4 it gives
    // about 2.46, for 10 about 4.42.
    return plain > multiplier ? static_cast<float>(multiplier) : plain;
}

long long DamageController::getDamageBasedOnCounts(long long base, int count) {
    // At least 1, even for a count of 0, whose multiplier is 0.
    return std::max(1LL,
                    Arithmetic::truncate(getDamageMultiplierBasedOnCounts(count) * static_cast<float>(base)));
}

long long DamageController::getDamageBasedOnRelativeCounts(long long base, int count, int previousCount) {
    const long long damage = getDamageBasedOnCounts(base, count + previousCount);
    // A later tap earns only what it adds, so the taps together reach the damage of their joint
    // count. With a base of 100, a first tap of 4 gives 245; 6 more make 442 in total, so the
    // second gives 197.
    return previousCount > 0 ? damage - getDamageBasedOnCounts(base, previousCount) : damage;
}

std::pair<UnitNode*, UnitAttackPointData> DamageController::createNewFormulaUnitAttackPointData(
    UnitNode* unit, int tapIndex) {
    return {unit, attackPointData(unit->getAttack(), tapIndex)};
}

// The tap must already be in breakInfoGroup, as the index is used unchecked. The weights follow
// the unit in front, whoever's attack is passed in.
UnitAttackPointData DamageController::attackPointData(long long attack, int tapIndex) const {
    const TapCount counter;
    int previous = 0;
    for (int i = 0; i < tapIndex; ++i) previous += counter.of(breakInfoGroup[static_cast<std::size_t>(i)]);
    const int count = counter.of(breakInfoGroup[static_cast<std::size_t>(tapIndex)]);
    return {static_cast<float>(getDamageBasedOnRelativeCounts(attack, count, previous)), count};
}

// Books one tap. A negative index skips the attack forecast, while healing and panel damage are
// still booked.
void DamageController::entryOneTapDamageAndHeal(const std::vector<BurstBlockInfo>& bursts, int tapIndex) {
    _OneTapAttackPointData tap = createOneTapAttackPointData(bursts);
    if (tapIndex >= 0) {
        for (UnitNode* unit : getNormalAttackAttackerList()) {
            // Only a forecast: it must not use up what strengthens the next attack.
            const long long attack = unit->peek(&CharacterNode::getAttack);
            tap.unitAttackPoints.emplace_back(unit, attackPointData(attack, tapIndex));
        }
    }
    const long long heal = calcTapHeal(tap);
    const bool touchedVirus = std::any_of(bursts.begin(), bursts.end(), [](const BurstBlockInfo& burst) {
        return burst.isVisible && isVirus(burst) && burst.crackerType == BlockType::Normal;
    });
    // Follows the damage calculation, which asks the same condition: the tap is judged by the
    // tolerance it started with and is counted against it afterwards.
    if (touchedVirus && BlockConditions::Touch::isTouchToleranceTarget(BlockType::Virus)) {
        BlockConditions::Touch::checkToleranceTapCount(BlockType::Virus);
        if (tapIndex != -1 && !live) BlockConditions::Touch::checkToleranceCount(BlockType::Virus);
    }
    currentHealPoint += heal;
    currentDamagePoint += tap.panelDamage;
    // Moved last, because the panel damage is still read from it just above.
    tapRecords.push_back(std::move(tap));
}

void DamageController::recalculateDamageAndHeal() {
    // Everything below adds to these, so they have to be emptied first, or each recount would book
    // the taps again.
    currentHealPoint = currentDamagePoint = 0;
    tapRecords.clear();
    // Replaying the taps counts their touches anew, so the count per tap has to start over as
    // well.
    BlockConditions::Touch::initToleranceTapCount(BlockType::Virus);
    for (std::size_t i = 0; i < breakInfoGroup.size(); ++i) {
        entryOneTapDamageAndHeal(breakInfoGroup[i], static_cast<int>(i));
    }
}

void DamageController::entryFeverBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts) {
    sendBurstBlockInfoMessage(bursts);
}

void DamageController::sendBurstBlockInfoMessage(std::vector<BurstBlockInfo> bursts) {
    auto* message = new Message(MessageType::FeverBurst);
    message->SetValue(MessageParameter::BurstInfos, std::move(bursts));
    manager->PostMessage(message);
}

void DamageController::setPartyAttackHeal(long long heal, long long damage, long long appliedDamage) {
    // Nothing was taken beforehand and both sides cancel out, so there is nothing to correct or
    // show.
    if (appliedDamage == 0 && heal == damage) return;
    PartyNode* party = PartyNode::ofBattle();
    // appliedDamage has already come off the hit points, so only the difference is settled. With
    // heal 50, damage 200 and 120 applied, 30 more are taken; with all 200 applied, 50 are given
    // back.
    if (damage < heal + appliedDamage) {
        party->setHealHp(heal + appliedDamage - damage);
    } else {
        party->damaged(damage - heal - appliedDamage);
    }
    // The message shows the net of the taps without regard to what was applied before: 150 damage
    // in both of those cases.
    if (heal > damage) {
        auto* message = new Message(MessageType::AttackHeal);
        message->SetValue(MessageParameter::Heal, heal - damage);
        manager->PostMessage(message);
    } else {
        postPanelDamage("damage_panel", damage - heal);
    }
}

}  // namespace Battle
