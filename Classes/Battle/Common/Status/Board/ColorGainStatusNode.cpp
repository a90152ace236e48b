/*
 * Counts the ordinary panels of its colour in each batch of burst records and sets the other
 * records aside for the caller. The count adds up over several batches, and getHealValue
 * multiplies it, until the end of the PartyRotate state resets it.
 */
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"

#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"

namespace Battle {

void ColorGainStatusNode::Awake() {
    StatusNodeBase::Awake();
    AddStateEndFunc(StateId::PartyRotate, &ColorGainStatusNode::resetBreakCount);
}

// Gains that come from abilities stay, even of the same colour, and so do those of other colours.
void ColorGainStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* gain : target->GetChildren<ColorGainStatusNode>()) {
        if (!gain->isAbility() && gain->getTargetColor() == getTargetColor()) gain->deleteNodeImmediately();
    }
}

std::string ColorGainStatusNode::getIconName() const {
    static constexpr const char* kColors[] = {"Red", "Green", "Blue", "Yellow"};
    // As an unsigned number a negative value becomes huge, so one range check covers both ends.
    // Colours start at 1, hence the index less one.
    const auto color = static_cast<unsigned>(getTargetColor());
    return color >= 1 && color <= 4 ? std::string("ico_ColorGain_") + kColors[color - 1] + ".png" : "";
}

void ColorGainStatusNode::calcBreakCount(const std::vector<BurstBlockInfo>& records) {
    // Only this list starts afresh; breakCount goes on. Batches with 3 and then 2 matching panels
    // leave it at 5.
    remaining.clear();
    for (const BurstBlockInfo& record : records) {
        if (dynamic_cast<ChargePanel*>(record.block)) continue;
        const bool isOrdinary = record.blockType == BlockType::Resonance ||
                                record.blockType == BlockType::Normal ||
                                (record.blockType == BlockType::Fever &&
                                 record.value == static_cast<float>(FeverBlockType::Normal));
        if (isOrdinary && record.attribute == getTargetColor()) {
            ++breakCount;
        } else {
            remaining.push_back(record);
        }
    }
}

}  // namespace Battle
