/*
 * Foretells what a chain of panels will count for before it is broken, and what an attack command
 * gives for such a count. StandingPanels reads the seals and enhancements of the board and current
 * unit once, then weighs panels one by one with the help of TapCount. The preview adds up these
 * weights and lets TapCount note the kinds it has met. The single-panel functions use the same
 * weighing with an empty TapCount.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/TapCount.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Attack/EnhanceAllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

// The board as it stands. Seals and statuses are looked up once for a whole chain.
class StandingPanels {
public:
    StandingPanels() {
        const auto* board = PuzzleNode::getInstance();
        for (BlockAttribute color : board->getDisPanelAttributes(nullptr, false)) set(sealedColors, color);
        for (BlockAttribute color : board->getDisBombAttributes()) set(sealedBombs, color);
        // 1 is the neutral value: a colour without an enhancing status keeps its plain weight.
        enhancements.fill(1);
        const auto statuses = activeStatuses<EnhanceBlockStatusNode>(PartyNode::currentUnit());
        // Going backwards lets the earliest status write last. With 1.5 and then 2 for one colour,
        // 2 is stored first and 1.5 replaces it.
        for (auto status = statuses.rbegin(); status != statuses.rend(); ++status) {  // the first one holds
            const auto color = static_cast<std::size_t>((*status)->getBlockAttribute());
            if (color < enhancements.size()) enhancements[color] = (*status)->getEnhanceBlockValue();
        }
    }

    // A sealed colour stops just the types that DisPanel names, while a sealed bomb colour stops
    // CrackBomb alone.
    bool isSealed(const Block& block) const {
        const BlockType type = block.getBlockType();
        const BlockAttribute color = block.getBlockAttribute();
        return (has(sealedColors, color) && BlockConditions::DisPanel::isTargetType(type)) ||
               (type == BlockType::CrackBomb && has(sealedBombs, color));
    }
    static bool isLocked(const Block& block) {
        return block.isFrozenStatus() && !BlockConditions::Touch::isTouchBreakableFreezePanel();
    }

    // The order of the tests decides the result. 0 leaves a chain's sum as it was, while -1 takes
    // one away from it. A sealed panel that is also locked gives 0, because the seal is tested
    // first.
    float weigh(const TapCount& count, const Block& block) const {
        const BlockType type = block.getBlockType(), cracker = block.crackedBy;
        const bool isSpent = block.getCurrentState() == Block::BlockState::Cracked;
        if (type == BlockType::RemainColorBreak && isSpent) return -1;
        if (isSealed(block) || block.data.colorGained) return 0;
        if (BlockRules::of(type).count == BlockRules::IfBroken) {
            // What can be broken depends on the cracker: a laser follows the rules for a touch,
            // all else those for a burst.
            const bool breaks = cracker == BlockType::Laser
                                    ? BlockConditions::Touch::isTouchBreakTarget(type)
                                    : BlockConditions::Burst::isBurstBreakTarget(type);
            if (!breaks) return 0;
        }
        if (isLocked(block) || block.isDurableStatus() || TapCount::neverCounts(type)) return -1;
        const BlockAttribute color = block.getBlockAttribute();
        const bool isPlain = type == BlockType::Normal || type == BlockType::Resonance;
        const auto index = static_cast<std::size_t>(color);
        // Enhancements raise Normal and Resonance panels alone; other types go in with 1 even if
        // their colour is enhanced.
        const float value = isPlain && index < enhancements.size() ? enhancements[index] : 1;
        return count.weigh(type, color, cracker, value);
    }

private:
    using Colors = std::array<bool, 7>;
    static void set(Colors& colors, BlockAttribute color) {
        if (static_cast<std::size_t>(color) < colors.size()) colors[static_cast<std::size_t>(color)] = true;
    }
    // Colours beyond the array are never sealed, which keeps the index within its seven places.
    static bool has(const Colors& colors, BlockAttribute color) {
        return static_cast<std::size_t>(color) < colors.size() && colors[static_cast<std::size_t>(color)];
    }

    Colors sealedColors{}, sealedBombs{};
    std::array<float, 7> enhancements;
};

}  // namespace

// Looks up the whole board for one panel, and weighs it as if no panel had come before. For a
// chain, one StandingPanels should serve all panels, as in getPreviewCountData.
float DamageController::blockToCountRelativeValue(Block* block) {
    return StandingPanels().weigh(TapCount(), *block);
}

// Knows nothing of the board: seals, locks and enhancements play no part, and the caller brings
// the value itself.
float DamageController::blockToCountRelativeValue(BlockType type, BlockAttribute attribute, BlockType cracker,
                                                  float value) {
    return TapCount().weigh(type, attribute, cracker, value);
}

DamageController::CountData DamageController::getPreviewCountData(const std::list<Block*>& chain) {
    const StandingPanels panels;
    TapCount count;
    float sum = 0;
    for (const Block* block : chain) {
        const BlockType type = block->getBlockType();
        const BlockAttribute color = block->getBlockAttribute();
        if (color == BlockAttribute::Heal) continue;
        // Colourless panels are left out, except Jammer, which counts but notes no colour below.
        if (color == BlockAttribute::None && type != BlockType::Jammer) continue;
        if (panels.isSealed(*block)) continue;
        // Weighed before the panel is noted, so TapCount stands as the earlier panels of the chain
        // left it.
        sum += panels.weigh(count, *block);
        // Such a panel has already added its weight, but is not noted as counted and adds no kind.
        if (BlockRules::of(type).isForetoldIfBroken && !BlockConditions::Touch::isTouchBreakTarget(type))
            continue;
        if (block->data.colorGained || StandingPanels::isLocked(*block)) continue;
        count.noteCounted();
        if (type != BlockType::Jammer) count.noteColor(type, color);
    }
    // A part of a panel counts as a whole one: a sum of 4.5 gives 5. Truncating after that changes
    // no digit and keeps a huge sum within int.
    return {Arithmetic::truncate<int>(std::ceil(sum)), count.getKinds()};
}

// A status from a skill shuts out those from abilities, and the first one in the list sets the
// rate. Without one, the greatest rate among the active abilities holds: 1.2 and 1.5 give 1.5. The
// rate never falls below 1, nor the result below 1; without a current unit the rate is 1.
long long DamageController::getEnhanceCommandDamageOnCounts(long long attack, int count) {
    float rate = 1;
    if (const UnitNode* unit = PartyNode::currentUnit()) {
        using Status = EnhanceAllAttackCommandStatusNode;
        const auto bySkill = unit->getStatusListByType<Status>(StatusNodeBase::Skill);
        if (!bySkill.empty()) {
            rate = std::max(rate, bySkill.front()->getDamageRate());
        } else {
            for (auto* status : unit->getStatusListByType<Status>(StatusNodeBase::Ability)) {
                if (status->isConditionActive()) rate = std::max(rate, status->getDamageRate());
            }
        }
    }
    return std::max(1LL, Arithmetic::truncate(getDamageMultiplierBasedOnCounts(count) *
                                              static_cast<float>(attack) * rate));
}

}  // namespace Battle
