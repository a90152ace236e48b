// What a release would break, shown while the finger rests; and the lines and numbers of a burst.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockLine.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/BurstRules.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include <algorithm>
#include <utility>

namespace {

// Results lie above plain numbers, so a neighbour's number can't cover them.
constexpr int kNumberLocalZ = 700;
constexpr int kResultLocalZ = 702;

// Null while there is no battle scene, so callers have to check.
Battle::BattleFooterLayer* footer() {
    const auto* scene = Battle::BattleSceneBase::getInstance();
    return scene ? scene->getFooterLayer() : nullptr;
}

}  // namespace

void SequentialBurstController::startCrackPreview(Block* block) {
    // While the finger stays on one panel its preview is kept, not built anew.
    if (block == previewBlock) return;
    endCrackPreview();
    // Remembered even if this type shows no preview, so that the same panel isn't looked at again
    // on the next call.
    previewBlock = block;
    if (!BlockConditions::Touch::isNeedShowCrackPreviewType(block->getBlockType())) return;

    NormalChainProbe probe;
    const std::list<Block*> chain = probe.probeTap(block, true);
    for (Block* linked : chain) {
        // Type, value and unit are noted before startCrackPreview runs below, so that
        // endCrackPreview can put them back.
        forecastBlocks.push_back({linked, true, linked->getBlockType(), linked->data.getBlockValue(),
                                  linked->data.getUnitIndex()});
    }
    const int count = countBreakingBlocks(chain);
    bool makesCrashPanel = false;
    for (Block* candidate : probe.getChangeBlockList()) {
        makesCrashPanel = isChangedBlock(count, candidate);
        if (makesCrashPanel) showNumber(candidate->getPosition(), count);
    }
    // The footer is told in either case; 0 stands for a release that makes no crash panel.
    if (auto* shown = footer()) shown->onStartCrackPreview(makesCrashPanel ? count : 0);
    if (!makesCrashPanel) showCountFarAway(block, chain, count);

    for (Block* linked : chain) {
        showColorGain(linked);
        linked->startCrackPreview();
    }
    drawLineEffect(chain);
}

// On the farthest panel that really breaks, so that the finger doesn't hide it.
void SequentialBurstController::showCountFarAway(Block* from, std::list<Block*> chain, int count) {
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    // The chain came by value, so panels can be struck from it without harm to the caller's list.
    // Each round shows the number or drops one panel. If the farthest is durable, the next frozen
    // and touch can't break ice, the number lands on the third; if none qualifies, no number is
    // shown.
    while (Block* farthest = BlockUtility::getChainFarthestBlock(from, chain)) {
        if (!farthest->isDurableStatus() && (breaksIce || !farthest->isFrozenStatus())) {
            showNumber(farthest->getPosition(), count);
            return;
        }
        chain.remove(farthest);
    }
}

void SequentialBurstController::endCrackPreview() {
    // Makes the call harmless without a preview, which is why startCrackPreview can make it every
    // time.
    if (!previewBlock) return;
    if (auto* shown = footer()) shown->onEndCrackPreview();
    clearLineEffect();
    removeNumbers();
    previewBlock = nullptr;
    // The member list is emptied before the loop. Should a panel's call lead back to
    // detachBlockControl, it finds nothing to erase and can't upset the iteration.
    for (const ForecastBlockInfo& info : std::exchange(forecastBlocks, {})) {
        Block* block = info.block;
        if (!block->isOnBoard()) continue;
        // Charge panels, and panels for which canDestroy holds, keep the type they have now. Only
        // their chain marks are reset.
        if (!dynamic_cast<ChargePanel*>(block) && !block->canDestroy()) {
            block->endCrackPreview();
            // Value and unit are put back together with the type, and only if the type has
            // changed.
            if (block->getBlockType() != info.typeBeforePreview) {
                block->data.setType(info.typeBeforePreview);
                block->data.setBlockValue(info.valueBeforePreview);
                block->data.setUnitIndex(info.unitIndexBeforePreview);
                block->updateAppearance();
            }
        }
        block->resetChain();
    }
}

void SequentialBurstController::detachBlockControl(Block* block) {
    // Takes the panel out of the forecast, so that endCrackPreview no longer touches it. One entry
    // at most is erased, which relies on a chain listing each panel once.
    const auto gone = std::find_if(forecastBlocks.begin(), forecastBlocks.end(),
                                   [=](const ForecastBlockInfo& info) { return info.block == block; });
    if (gone != forecastBlocks.end()) forecastBlocks.erase(gone);
}

void SequentialBurstController::addLine(Block* block) {
    // A panel without a parent begins a chain and gets no line, so four panels with one beginning
    // give three lines.
    if (!block->chainParent) return;
    const bool isMulticolor = Battle::PuzzleNode::getInstance()->isMulticolorChainTarget(block);
    blockLines.push_back(BlockLine::create(block->chainParent->getPosition(), block->getPosition(),
                                           isMulticolor ? BlockLine::MulticolorChain : BlockLine::Normal));
    // Lines are children of the board, like the panels, so the panels' positions fit without
    // conversion.
    ownerLayer->addChild(blockLines.back(), BlockLine::kLocalZ);
}

void SequentialBurstController::drawLineEffect(const std::list<Block*>& chain) {
    // The old lines go first, so a second drawing replaces them instead of adding to them.
    clearLineEffect();
    for (Block* block : chain) addLine(block);
}

void SequentialBurstController::clearLineEffect() {
    for (const RefPtr<BlockLine>& line : blockLines) line->removeFromParent();
    blockLines.clear();
}

void SequentialBurstController::showChainNumber(Block* block, bool isLast) {
    // Counts calls, so it must be called once for each panel, in the order they break. Starting
    // from 0, the third call shows 3.
    ++chainCount;
    // Without the chain option each panel shows its own value as well as the count, and the last
    // one adds the result. With it, only the running count appears, and the last number takes the
    // result form.
    if (!BlockNumber::isChainOption()) {
        showNewNumber(block, isLast, chainCount);
    } else if (isLast) {
        showResult(block->getPosition(), chainCount);
    } else {
        showNumber(block->getPosition(), chainCount);
    }
}

void SequentialBurstController::showNumber(Vec2 point, int count) {
    if (BlockNumber* number = addNumber(point, false)) number->showNumber(count);
}

void SequentialBurstController::showResult(Vec2 point, int count) {
    if (BlockNumber* number = addNumber(point, true)) number->showNumberResult(count);
}

void SequentialBurstController::showNewNumber(Block* block, bool withResult, int count) {
    BlockNumber* number = addNumber(block->getPosition(), withResult);
    if (!number) return;
    // The value is worked out from the panel as it is now, so this has to come before the panel
    // changes its type or value.
    const float value = Battle::DamageController::blockToCountRelativeValue(block);
    number->showNewNumberResult(value, block->getBlockAttribute() == BlockAttribute::Heal, withResult, count);
}

BlockNumber* SequentialBurstController::addNumber(Vec2 point, bool withResult) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    BlockNumber* number = scene ? BlockNumber::create() : nullptr;
    if (!number) return nullptr;
    // Numbers hang on the scene, not on the board, so the board point is turned into world
    // coordinates first.
    number->setPosition(ownerLayer->convertToWorldSpace(point));
    scene->addChild(number, withResult ? kResultLocalZ : kNumberLocalZ);
    // Kept so that closeNumbers or removeNumbers can reach it later.
    blockNumbers.push_back(number);
    return number;
}

void SequentialBurstController::closeNumbers() {
    // Tells each number to close and lets go of it, but leaves it on the scene. removeNumbers
    // takes them off at once, as the end of a preview needs.
    for (const RefPtr<BlockNumber>& number : blockNumbers) number->close();
    blockNumbers.clear();
}

void SequentialBurstController::removeNumbers() {
    for (const RefPtr<BlockNumber>& number : blockNumbers) number->removeFromParent();
    blockNumbers.clear();
}
