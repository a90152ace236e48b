/*
 * Keeps a record of the turn's taps and judges them as they come: onCrackPanel stores the tap,
 * asks the derived checkPanels and keeps the answer in met, which later queries read. The chain
 * conditions ask which taps were long enough, the total condition sums panels over neighbouring
 * taps, and the counting one also tallies its successes. The records last until conditionReset.
 */
#include "Classes/Battle/Common/Status/Condition/PanelConditions.h"

#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include <algorithm>

namespace Battle {
void PanelConditionNodeBase::onCrackPanel(const std::vector<BurstBlockInfo>& records) {
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    taps.push_back(records);
    // An entry is added even with no board, so that both lists keep the same length and order.
    frozenCracks.push_back(board ? board->getBrokenBlockKinds() : Cracks());
    met = checkPanels();
}

void PanelConditionNodeBase::conditionReset() {
    taps.clear();
    frozenCracks.clear();
    met = false;
}

// BlockType::None and BlockAttribute::None leave the kind or the colour open. Once a colour is
// asked for, jammer panels don't count, whatever their attribute.
int PanelConditionNodeBase::countPanels(const Tap& tap, bool onlyChain) const {
    const BlockAttribute color = BlockUtility::getBlockAttribute(text("color"));
    const BlockType type = has("type") ? BlockUtility::getBlockType(text("type")) : BlockType::None;
    return static_cast<int>(std::count_if(tap.begin(), tap.end(), [=](const BurstBlockInfo& panel) {
        if (onlyChain && panel.crackerType != BlockType::Normal) return false;
        if (type != BlockType::None && !isMeantBy(panel.blockType, type)) return false;
        return color == BlockAttribute::None ||
               (panel.blockType != BlockType::Jammer && panel.attribute == color);
    }));
}

// --- "panel_chain"

bool ChainCountConditionNode::isLongEnough(const Tap& tap) const {
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    const int chain = board ? static_cast<int>(board->getChainBlocks().size()) : 0;
    return countPanels(tap, true) + chain >= number("count", 0);
}

bool ChainCountConditionNode::checkPanels() {
    const int tapCount = static_cast<int>(taps.size());
    int range = number("range", 1), meet = number("meet", 1);
    // A range of -1 spans all taps so far, and a meet of -1 asks for as many as the range: with
    // both at -1 and three taps, all three must be long enough.
    if (range == -1) range = tapCount;
    if (meet == -1) meet = range;
    const int index = number("index");
    // The index counts from 1. A tap not yet made fails; 0 or less asks for no particular tap.
    if (index > tapCount) return false;
    if (index > 0 && !isLongEnough(taps[static_cast<std::size_t>(index - 1)])) return false;

    std::vector<int> isMet;
    for (const Tap& tap : taps) isMet.push_back(isLongEnough(tap) ? 1 : 0);
    if (range <= 0) return std::count(isMet.begin(), isMet.end(), 1) >= meet;
    for (auto first = isMet.begin(); first != isMet.end(); ++first) {
        // The window shrinks at the end of the list instead of running past it. With range 3, meet
        // 2 and results 1, 0, 1 the first window holds two, which is enough.
        const auto last = first + std::min<std::ptrdiff_t>(range, isMet.end() - first);
        if (std::count(first, last, 1) >= std::max(meet, 1)) return true;
    }
    return false;
}

// --- "every_panel_chain"

bool EveryTimeChainCountConditionNode::checkPanels() {
    // Only the newest tap is looked at, and a success is counted at once, so a second call for the
    // same tap would count it twice.
    if (taps.empty() || !isLongEnough(taps.back())) return false;
    if (has("max_invoke_count") && totalCount >= number("max_invoke_count")) return false;
    ++count;
    ++totalCount;
    return true;
}

void EveryTimeChainCountConditionNode::countingConditionReset() {
    // The total stays, so that the cap goes on applying after this count is cleared.
    count = 0;
    met = false;
}

void EveryTimeChainCountConditionNode::conditionReset() {
    ChainCountConditionNode::conditionReset();
    count = totalCount = 0;
}

void EveryTimeChainCountConditionNode::decreaseStatusConditionTurn() {
    countingConditionReset();
    totalCount = 0;
}

// --- "panel_total"

bool TotalTapCountConditionNode::checkPanels() {
    const int range = number("range", 0), needed = number("count", 0);
    // Frozen panels count whatever their kind: "type" and "color" aren't looked at here.
    if (text("block_status") == "protect") {
        return checkFrozenTotalCountCondition(
            range, needed, [](const Cracks& cracks) { return static_cast<int>(cracks.size()); });
    }
    return checkTotalCountCondition(range, needed,
                                    [this](const Tap& tap) { return countPanels(tap, false); });
}

bool TotalTapCountConditionNode::checkTotalCountCondition(int range, int needed,
                                                          std::function<int(Tap)> countOf) {
    std::vector<int> counts;
    std::transform(taps.begin(), taps.end(), std::back_inserter(counts), countOf);
    return isReached(counts, range, needed);
}

bool TotalTapCountConditionNode::checkFrozenTotalCountCondition(int range, int needed,
                                                                std::function<int(Cracks)> countOf) {
    std::vector<int> counts;
    std::transform(frozenCracks.begin(), frozenCracks.end(), std::back_inserter(counts), countOf);
    return isReached(counts, range, needed);
}

bool TotalTapCountConditionNode::isReached(const std::vector<int>& counts, int range, int needed) const {
    if (range < 1) range = static_cast<int>(counts.size());
    // The laser's shots don't use up a tap.
    range += static_cast<int>(std::count_if(taps.begin(), taps.end(), [](const Tap& tap) {
        return std::any_of(tap.begin(), tap.end(),
                           [](const BurstBlockInfo& panel) { return panel.crackerType == BlockType::Laser; });
    }));
    // A window starts at each tap and ends once the sum suffices. Counts 4, 3, 5 with range 2 and
    // 10 needed give at most 8; if one of the taps has laser panels, the range becomes 3 and 4 + 3
    // + 5 = 12 is enough.
    for (auto first = counts.begin(); first != counts.end(); ++first) {
        int sum = 0;
        for (auto tap = first; tap != counts.end() && tap - first < range; ++tap) {
            sum += *tap;
            if (sum >= needed) return true;
        }
    }
    return false;
}

}  // namespace Battle
