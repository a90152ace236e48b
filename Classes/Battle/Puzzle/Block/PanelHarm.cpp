/*
 * Decides whether a breaking panel harms the party, from its type, what cracked it and the current
 * unit's statuses.
 */
#include "Classes/Battle/Puzzle/Block/PanelHarm.h"

#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"

namespace {

bool isProtectedFrom(BlockType type) {
    const auto* unit = Battle::PartyNode::currentUnit();
    // Against damage panels a status that breaks them by touch protects. For the others it is a
    // tolerance of the matching effect; types other than Hacking are looked up as poison.
    if (type == BlockType::Damage) {
        return Battle::hasActiveStatus<Battle::PanelBreakStatusNode>(unit, [](auto& status) {
            return status.isTouchBreakable() && status.isTargetBlock(BlockType::Damage);
        });
    }
    const std::string effect = type == BlockType::Hacking ? "hacking" : "poison";
    return Battle::hasActiveStatus<Battle::ToleranceStatusNode>(unit, [&](auto& status) {
        // A count of 0 is used up; a negative one still protects.
        return status.getToleranceEffect() == effect && status.getToleranceCount() != 0;
    });
}

}  // namespace

bool harmsParty(Block* block) {
    const BlockType type = block->getBlockType();
    if (BlockConditions::Burst::isBurstBreakTarget(type) || !block->isVisibleOnPuzzleBoard()) return false;
    // A panel that touch can't break harms without a look at laser or protection.
    if (!BlockConditions::Touch::isTouchBreakTarget(type)) return true;
    return block->crackedBy != BlockType::Laser && !isProtectedFrom(type);
}
