// What a unit has gathered in the fever, for the attack at its end.
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

// The colours that count as attack. Heal panels lie in the same maps and have a total of their
// own.
constexpr BlockAttribute kColors[] = {BlockAttribute::Red, BlockAttribute::Green, BlockAttribute::Blue,
                                      BlockAttribute::Yellow};

// The maps of a burst use the unit's index as an 8-bit key, so an index must not exceed 127.
std::int8_t keyOf(const UnitNode& unit) {
    return static_cast<std::int8_t>(unit.getIndex());
}

template <class Map, class Key>
int countIn(const Map& counts, Key key) {
    // Looks the key up without adding it; a missing entry means that nothing was broken.
    const auto found = counts.find(key);
    return found == counts.end() ? 0 : found->second;
}

int brokenPanels(const FeverBurstInfo& burst, const UnitNode& unit, BlockAttribute color) {
    // Counts lie first by unit, then by colour. A unit that broke nothing in this burst may be
    // missing altogether.
    const auto ofUnit = burst.breakCounts.find(keyOf(unit));
    return ofUnit == burst.breakCounts.end() ? 0 : countIn(ofUnit->second, color);
}

std::vector<UnitNode*> unitsOfOwner(const UnitNode& unit) {
    // Outside a co-op battle this is the whole party. It needs a running battle with a party.
    return PartyNode::ofBattle()->getSamePeerIdUnitList(unit.getOwnerPeerId());
}

// Each step in this precision and order: all devices have the same result.
long long feverPoint(long long value, int panels, float levelFactor, DamageCalculator::DamageSetting perPanel,
                     int playerCount, DamageCalculator::PlayerRateColumn column) {
    // Multiplied in single precision and widened only afterwards; widening first could change the
    // last digits.
    const double level =
        static_cast<float>(BattleNode::getInstance()->getFeverLevel()) * levelFactor;  // single precision
    const double amount = static_cast<float>(panels) * DamageCalculator::damageSettings[perPanel];
    const double factor = DamageCalculator::damageSettings[DamageCalculator::kFever];
    const double rate = DamageCalculator::playerRateRow(playerCount)[column];
    // The rates are multiplied with each other before the value, and the fraction is cut once at
    // the end: 100 at a rate of 1.239 gives 123.
    return Arithmetic::truncate(static_cast<double>(value) * (level * amount * factor * rate));
}

}  // namespace

int UnitNode::getTotalFeverAttackPanelBreakCount(const std::vector<FeverBurstInfo>& bursts) const {
    int sum = 0;
    for (const UnitNode* unit : unitsOfOwner(*this)) {
        for (const FeverBurstInfo& burst : bursts) {
            for (BlockAttribute color : kColors) sum += brokenPanels(burst, *unit, color);
        }
    }
    return sum;
}

int UnitNode::getTotalFeverHealCount(const std::vector<FeverBurstInfo>& bursts) const {
    int sum = 0;
    for (const UnitNode* unit : unitsOfOwner(*this)) {
        for (const FeverBurstInfo& burst : bursts) sum += brokenPanels(burst, *unit, BlockAttribute::Heal);
    }
    return sum;
}

int UnitNode::getTotalFeverSkillBlockCount() const {
    int sum = 0;
    // Small panels of all bursts are gathered before weighting and rounded up once. With a weight
    // of 0.3, four of them give 1.2 and so count as 2. Unlike the totals above, this counts the
    // panels of this unit alone.
    float small = 0;
    for (const FeverBurstInfo& burst : feverBurstInfos) {
        sum += countIn(burst.skillPanelCounts, keyOf(*this));
        small += static_cast<float>(countIn(burst.miniSkillPanelCounts, keyOf(*this)));
    }
    constexpr float kWeight =
        PuzzleParamSetting::FEVER_SKILL_BLOCK_RATE / PuzzleParamSetting::FEVER_ADJUST_RATE;
    return sum + static_cast<int>(std::ceil(small * kWeight));
}

int UnitNode::getTotalFeverAttackCount() const {
    const auto units = unitsOfOwner(*this);
    int sum = 0;
    for (const FeverBurstInfo& burst : feverBurstInfos) {
        // A burst counts with its full attack count as soon as one of the owner's units broke a
        // coloured panel in it, and just once however many did. Bursts with nothing but heal
        // panels add nothing.
        const bool isOwn = std::any_of(units.begin(), units.end(), [&](const UnitNode* unit) {
            return std::any_of(std::begin(kColors), std::end(kColors),
                               [&](BlockAttribute color) { return brokenPanels(burst, *unit, color) > 0; });
        });
        if (isOwn) sum += burst.attackCount;
    }
    return sum;
}

long long UnitNode::calcFeverTotalAttackPoint(const std::vector<FeverBurstInfo>& bursts, int playerCount) {
    const int panels = getTotalFeverAttackPanelBreakCount(bursts);
    // Has to come before the minimum of 1, or a fever without coloured panels would still do
    // damage.
    if (panels == 0) return 0;
    return std::max(1LL, feverPoint(getAttack(), panels, PuzzleParamSetting::FEVER_ATTACK_RATE,
                                    DamageCalculator::kFeverAttackPanel, playerCount,
                                    DamageCalculator::kFeverAttackRate));
}

long long UnitNode::calcFeverTotalHealPoint(const std::vector<FeverBurstInfo>& bursts, int playerCount) {
    const int panels = getTotalFeverHealCount(bursts);
    if (panels == 0) return 0;
    // A heal may end at 0 even with panels broken; the limit only keeps it from turning negative.
    return std::max(
        0LL, feverPoint(getHeal(), panels, PuzzleParamSetting::FEVER_HEAL_RATE,
                        DamageCalculator::kFeverHealPanel, playerCount, DamageCalculator::kFeverHealRate));
}

}  // namespace Battle
