#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/MulticolorChainStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/Comparer.h"
#include "Classes/Battle/Puzzle/Burst/RadiusLineDecision.h"

#include <algorithm>

namespace {

bool isJammer(BlockType type) {
    return type == BlockType::Jammer || type == BlockType::ColorJammer;
}

bool isInCondition(const Block* block, const std::string& name) {
    if (name == "dis") return block->data.grayOut;
    if (name == "dark") return block->data.darkOut;
    if (name == "protect") return block->isFrozenStatus();
    return name == "enhance" && block->data.enhanced;
}

std::vector<ChargePanel*> chargePanelsBeside(const Block* block) {
    const auto* board = dynamic_cast<const PuzzleLayer*>(block->getParent());
    return board ? board->getChargePanels() : std::vector<ChargePanel*>();
}

// The longer the way back to the start, the heavier.
float pathWeight(const Block* block) {
    float weight = 0;
    for (; block->chainParent; block = block->chainParent) {
        weight += (block->getPosition() - block->chainParent->getPosition()).lengthSquared();
    }
    return weight;
}

}  // namespace

std::list<Block*> NormalChainProbe::probeTap(Block* start, bool preview) {
    RadiusLineDecision tapDecision;
    std::vector<BlockType> types;
    std::vector<std::string> statuses;
    std::vector<AttributePair> pairs;
    for (auto* status :
         Battle::activeStatuses<Battle::MulticolorChainStatusNode>(Battle::PartyNode::currentUnit())) {
        types.push_back(status->getTargetType());
        statuses.push_back(status->getBlockStatus());
        pairs.emplace_back(status->getStartingBlockAttribute(), status->getBlockAttribute());
    }
    return probeBlocks(start, &tapDecision, types, statuses, pairs, preview);
}

std::list<Block*> NormalChainProbe::probeBlocks(Block* start, DecisionBase* newDecision) {
    return probeBlocks(start, newDecision, false);
}

std::list<Block*> NormalChainProbe::probeBlocks(Block* start, DecisionBase* newDecision,
                                                const std::vector<BlockType>& types,
                                                const std::vector<std::string>& statuses,
                                                const std::vector<AttributePair>& attributePairs) {
    return probeBlocks(start, newDecision, types, statuses, attributePairs, false);
}

std::list<Block*> NormalChainProbe::probeBlocks(Block* start, DecisionBase* newDecision,
                                                const std::vector<BlockType>& types,
                                                const std::vector<std::string>& statuses,
                                                const std::vector<AttributePair>& attributePairs,
                                                bool preview) {
    multicolorTypes = types;
    multicolorStatuses = statuses;
    multicolorAttributes = attributePairs;
    return probeBlocks(start, newDecision, preview);
}

std::list<Block*> NormalChainProbe::probeBlocks(Block* start, DecisionBase* newDecision, bool preview) {
    startBlock = start;
    decision = newDecision;
    isPreview = preview;
    start->chainDepth = 0;
    chainBlocks = {start};
    changeBlocks.clear();
    collectCandidates();
    probeCrackableBlock(start);
    chainBlocks.sort(Comparer::blockIdComparer);
    chainBlocks.unique();
    selectChangeBlock();
    return chainBlocks;
}

void NormalChainProbe::collectCandidates() {
    candidates.clear();
    if (startBlock->getManager()) {
        for (const auto& [id, block] : startBlock->getManager()->allBlocks()) candidates.push_back(block);
    }
    for (ChargePanel* panel : chargePanelsBeside(startBlock)) {
        panel->resetState();
        candidates.push_back(panel);
    }
}

void NormalChainProbe::removeShieldedCandidates() {
    const auto* board = Battle::PuzzleNode::getInstance();
    for (auto* shield : board->GetChildren<Battle::DimensionShieldStatusNodeBase>()) {
        candidates.erase(std::remove_if(candidates.begin(), candidates.end(),
                                        [=](Block* block) { return shield->decisionDimensionShield(block); }),
                         candidates.end());
    }
}

void NormalChainProbe::probeCrackableBlock(Block* start) {
    removeShieldedCandidates();
    // Whether a panel may join doesn't depend on the way to it.
    candidates.erase(std::remove_if(candidates.begin(), candidates.end(),
                                    [this](Block* block) { return !canJoin(block); }),
                     candidates.end());

    std::vector<Block*> level = {start}, next;
    for (; !level.empty(); level.swap(next), next.clear()) {
        for (Block* reached : level) {
            for (Block* candidate : candidates) {
                if (candidate->chainDepth != -1 || !decision->decisionBlock(reached, candidate)) continue;
                candidate->chainParent = reached;
                candidate->chainDepth = reached->chainDepth + 1;
                next.push_back(candidate);
                chainBlocks.push_back(candidate);
            }
        }
    }
    if (!isPreview) chargePanels();
}

bool NormalChainProbe::canJoin(Block* candidate) const {
    if (candidate->getCurrentState() != Block::BlockState::Idle) return false;
    const BlockType type = candidate->getBlockType();
    const BlockAttribute colour = candidate->getBlockAttribute();
    if (isJammer(type) && isOfMulticolorType(type)) return true;
    const bool needsMulticolor = colour != startBlock->getBlockAttribute() && colour != BlockAttribute::None;
    if (needsMulticolor && !joinsAsMulticolor(candidate)) return false;
    if (type == BlockType::Jammer && startBlock->getBlockType() != BlockType::Jammer) return false;
    return isCrackableType(candidate);
}

bool NormalChainProbe::isOfMulticolorType(BlockType type) const {
    return std::any_of(multicolorTypes.begin(), multicolorTypes.end(),
                       [=](BlockType named) { return isMeantBy(type, named); });
}

bool NormalChainProbe::joinsAsMulticolor(Block* candidate) const {
    for (auto [from, joining] : multicolorAttributes) {
        const bool startsHere = from == BlockAttribute::None || from == startBlock->getBlockAttribute();
        if (startsHere && joining == candidate->getBlockAttribute()) return true;
    }
    if (isOfMulticolorType(candidate->getBlockType())) return true;
    return std::any_of(multicolorStatuses.begin(), multicolorStatuses.end(),
                       [=](const std::string& name) { return isInCondition(candidate, name); });
}

void NormalChainProbe::chargePanels() {
    for (Block* block : chainBlocks) {
        if (auto* panel = dynamic_cast<ChargePanel*>(block)) {
            panel->setCharged(true);
            panel->chain(1);
        }
    }
}

// The deepest level that has one that can change; there the one at the end of the longest way.
void NormalChainProbe::selectChangeBlock() {
    Block* chosen = nullptr;
    float chosenWeight = 0;
    for (Block* block : chainBlocks) {
        if (dynamic_cast<ChargePanel*>(block) || !isChangeableBlock(block)) continue;
        const float weight = pathWeight(block);
        const bool isBetter = !chosen || block->chainDepth > chosen->chainDepth ||
                              (block->chainDepth == chosen->chainDepth && weight > chosenWeight);
        if (!isBetter) continue;
        chosen = block;
        chosenWeight = weight;
    }
    if (chosen) changeBlocks = {chosen};
}

bool NormalChainProbe::isCrackableType(Block* block) const {
    const BlockType type = block->getBlockType();
    return BlockConditions::NormalChainProbe::isProbeableType(type) ||
           BlockConditions::Touch::isTouchBreakTarget(type);
}

bool NormalChainProbe::isChangeableBlock(Block* block) const {
    if (block->isFrozenStatus() && !BlockConditions::Touch::isTouchBreakableFreezePanel()) return false;
    return BlockConditions::NormalChainProbe::isChangeableType(block->getBlockType());
}
