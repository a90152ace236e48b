/*
 * Weighs the panels of a tap for the unit in front and notes which bonuses had a part in it. The
 * constructor fixes the unit's own colour and the one that beats it, and the weights are summed
 * from these. The notes are separate: callers feed in panels one by one, then getKinds turns the
 * flags into a list.
 */
#include "Classes/Battle/Common/Damage/TapCount.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"

#include <cmath>

namespace Battle {
namespace {

bool isColor(BlockAttribute attribute) {
    // Relies on the four colours being adjacent in the enum; they also index the arrays of five.
    return attribute >= BlockAttribute::Red && attribute <= BlockAttribute::Yellow;
}

BlockAttribute whatBeats(BlockAttribute color) {
    switch (color) {
        case BlockAttribute::Red:
            return BlockAttribute::Blue;
        case BlockAttribute::Green:
            return BlockAttribute::Red;
        case BlockAttribute::Blue:
            return BlockAttribute::Yellow;
        case BlockAttribute::Yellow:
            return BlockAttribute::Green;
        default:
            return BlockAttribute::None;
    }
}

}  // namespace

// Members are set in the order they are declared, each from the one before. Without a unit both
// colours are None, and no panel is doubled or halved.
TapCount::TapCount()
    : unit(PartyNode::currentUnit()),
      own(unit ? unit->getAttribute() : BlockAttribute::None),
      weak(whatBeats(own)) {}

bool TapCount::neverCounts(BlockType type) {
    return BlockRules::of(type).count == BlockRules::Never;
}

// Colour and cause multiply: a plain panel of the unit's colour broken by the laser weighs 1 * 2 *
// 2 = 4, one of the weak colour in a colour break 0.5 * 3 = 1.5. Jammers skip the colour factor,
// hearts the cause factor.
float TapCount::weigh(BlockType type, BlockAttribute color, BlockType cracker, float value) const {
    if (neverCounts(type)) return 0;
    if (type != BlockType::Jammer && isColor(color)) {
        if (color == own) value *= 2;
        if (color == weak) value *= 0.5f;
    }
    if (color == BlockAttribute::Heal) return value;
    if (cracker == BlockType::RemainColorBreak) return 3 * value;
    return cracker == BlockType::Laser ? 2 * value : value;
}

int TapCount::of(const std::vector<BurstBlockInfo>& bursts) const {
    float sum = 0;
    for (const BurstBlockInfo& burst : bursts) {
        if (burst.attribute == BlockAttribute::None || burst.attribute == BlockAttribute::Heal) continue;
        if (!burst.has(BurstBlockInfo::Broken) || burst.blockType == BlockType::RemainColorBreak) continue;
        sum += weigh(burst.blockType, burst.attribute, burst.crackerType, burst.enhanceValue);
    }
    // Rounded once per tap: three weak panels make 1.5 and count as 2.
    return Arithmetic::truncate<int>(std::ceil(sum));
}

void TapCount::noteColor(BlockType type, BlockAttribute color) {
    if (!isColor(color)) return;
    hasOwn |= color == own;
    hasWeak |= color == weak;
    // Only normal blocks are marked, so other types can't lead to PowerUp or PowerDown.
    if (type == BlockType::Normal) hasPlain[static_cast<std::size_t>(color)] = true;
}

void TapCount::noteCracker(BlockType cracker) {
    hasColorBreak |= cracker == BlockType::RemainColorBreak;
    hasLaser |= cracker == BlockType::Laser;
}

std::vector<DamageController::CountType> TapCount::getKinds() const {
    bool isRaised = false, isLowered = false;
    const auto products = enhanceProducts(unit);
    for (std::size_t color = 1; color <= 4; ++color) {
        // Both kinds can apply to one tap, if one of its colours is raised and another lowered.
        isRaised |= hasPlain[color] && products[color] > 1;
        isLowered |= hasPlain[color] && products[color] < 1;
    }
    using Kind = DamageController::CountType;
    std::vector<Kind> kinds;
    for (auto [applies, kind] :
         {std::pair(isCounted, Kind::Normal), std::pair(hasOwn, Kind::ColorBonus),
          std::pair(hasWeak, Kind::WeakColor), std::pair(isRaised, Kind::PowerUp),
          std::pair(isLowered, Kind::PowerDown), std::pair(hasColorBreak, Kind::ColorBreak),
          std::pair(hasLaser, Kind::Laser)}) {
        if (applies) kinds.push_back(kind);
    }
    return kinds;
}

std::array<float, 5> enhanceProducts(const UnitNode* unit) {
    // Starts at 1, so a colour without a status counts as neither raised nor lowered. Statuses of
    // 1.5 and 2 on one colour give 3.
    std::array<float, 5> products{1, 1, 1, 1, 1};
    for (auto* status : activeStatuses<EnhanceBlockStatusNode>(unit)) {
        const BlockAttribute color = status->getBlockAttribute();
        if (isColor(color)) products[static_cast<std::size_t>(color)] *= status->getEnhanceBlockValue();
    }
    return products;
}

}  // namespace Battle
