#include "Classes/Battle/Puzzle/Coop/DropsLeft.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

using Battle::DropBlockStatusNode;

namespace {

// No two statuses share one.
int keyOf(const DropBlockStatusNode& status) {
    constexpr int kColors = 8;
    return static_cast<int>(status.getBlockType()) * kColors +
           static_cast<int>(BlockUtility::getBlockAttribute(status.getColor()));
}

std::vector<DropBlockStatusNode*> limited() {
    std::vector<DropBlockStatusNode*> found;
    const Battle::PuzzleNode* board = Battle::PuzzleNode::getInstance();
    if (!board) return found;
    for (auto* status : board->GetChildren<DropBlockStatusNode>()) {
        if (status->getMaxCount() >= 0) found.push_back(status);
    }
    return found;
}

}  // namespace

std::map<int, int> DropsLeft::collect() {
    std::map<int, int> left;
    for (const auto* status : limited()) left[keyOf(*status)] = status->getMaxCount();
    return left;
}

void DropsLeft::apply(const std::map<int, int>& left) {
    for (auto* status : limited()) {
        const auto found = left.find(keyOf(*status));
        const int count = found == left.end() ? 0 : found->second;  // a used-up one has gone there
        if (count == status->getMaxCount()) continue;
        if (count == 0) status->setSelectRate(0);
        status->setMaxCount(count);
    }
}
