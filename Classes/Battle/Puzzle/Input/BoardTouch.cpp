// The finger on the board: parts of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/DimensionShieldLayer.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::BattleSceneBase;
using Battle::NodeBase;
using Battle::PartyNode;
using Battle::PuzzleLayerExpansionState;
using Touching = BlockConditions::Touch;

namespace {

constexpr int kUsualBlockMax = 46;
constexpr float kHoldToExpand = 0.2f;
constexpr const char* kExpansionTimer = "";
constexpr float kMostReach = 100;  // points

void requestExpansion(PuzzleLayerExpansionState state) {
    if (BattleSceneBase* scene = BattleSceneBase::getInstance()) scene->setPuzzleLayerExpansionState(state);
}

Battle::PartyLayer* partyLayer() {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    return scene ? scene->getPartyLayer() : nullptr;
}

}  // namespace

// Picks the idle panel whose centre is nearest to the point. Distances stay squared: with panels
// 60 and 40 points away, 3600 loses to 1600.
Block* PuzzleLayer::findTouchedBlock(Vec2 point) const {
    Block* nearest = nullptr;
    // Starting from the cap means that a panel 100 points away or more is not found, however large
    // its scale makes its reach.
    float best = kMostReach * kMostReach;
    const float widths = Settings::GetInstance()->Get("block_tap_range", 1.3f);
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (block->getCurrentState() != Block::BlockState::Idle) continue;
        float reach = widths * Block::kDiameter * block->data.scale;
        float distance = (point - block->getPosition()).lengthSquared();
        if (distance > reach * reach || distance >= best) continue;
        nearest = block;
        best = distance;
    }
    return nearest;
}

bool PuzzleLayer::isInsideBoard(Vec2 point) const {
    Size size = getContentSize();
    return point.x >= 0 && point.x <= size.width && point.y >= 0 && point.y <= size.height;
}

bool PuzzleLayer::isUnderChargePanel(Vec2 point) const {
    return std::any_of(chargePanels.begin(), chargePanels.end(),
                       [point](ChargePanel* panel) { return panel->getBoundingBox().containsPoint(point); });
}

// Decides whether this layer follows the finger at all. False means that neither a move nor the
// end of this touch arrives here, so whatever must be undone at the end may only be started on a
// path that returns true.
bool PuzzleLayer::onTouchBegan(Touch* touch, Event*) {
    if (!currentController->isBurstFinished() || currentController->isBurstWait() || tapUnderWay)
        return false;
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return false;
    const Vec2 point = convertToNodeSpace(touch->getLocation());
    // A laser costs no tap, and the battle waits for it also after the last one.
    if (battle->getCurrentState().isRunning(Battle::StateId::Laser)) requestLaser(point);
    // The laser was requested above, so a touch refused from here on can still have fired it.
    if (!battle->getCurrentState().isRunning(Battle::StateId::PlayerInput)) return false;
    Battle::UnitNode* unit = PartyNode::currentUnit();
    if (!unit || unit->getCurrentTapCount() < 1) return false;
    if (isUnderChargePanel(point)) return false;
    heldBlock = nullptr;
    const bool isTall = blockManager->getBlockMax() > kUsualBlockMax;
    if (isInsideBoard(point)) {
        Block* block = findTouchedBlock(point);
        // A touch on the board must hit a panel. One that starts outside it is accepted with
        // nothing held, and can pick up a panel later by sliding onto it.
        if (!block) return false;
        // A shielded panel flashes its shield and is not held, yet the touch goes on and may slide
        // to another panel.
        if (!isShielded(block, true)) onTouchedFirstBlock(block);
        if (isTall) {
            // Lifting the finger or cancelling the touch within 0.2 seconds removes this timer by
            // its key, so a quick tap doesn't expand the board.
            scheduleOnce([](float) { requestExpansion(PuzzleLayerExpansionState::Expanding); }, kHoldToExpand,
                         kExpansionTimer);
        }
    }
    if (touchBegan) touchBegan();
    // Such a point is outside the board, so no panel was looked up and no expansion was scheduled
    // for this touch.
    if (isTall && point.y > getContentSize().height) {
        Quorvane::AudioManager::getInstance()->playEffect("sse_035");
        requestExpansion(PuzzleLayerExpansionState::Collapsing);
    }
    return true;
}

void PuzzleLayer::onTouchMoved(Touch* touch, Event*) {
    if (!currentController->isBurstFinished()) {
        // Forgetting the panel while a burst runs makes the later lifting of the finger a plain
        // end of touch instead of a second tap.
        heldBlock = nullptr;
        return;
    }
    Vec2 point = convertToNodeSpace(touch->getLocation());
    Block* block = isInsideBoard(point) ? findTouchedBlock(point) : nullptr;
    // The shield flashes only when the finger comes from a held panel. The null block then clears
    // heldBlock below, so further moves over the same shield stay quiet.
    if (block && isShielded(block, heldBlock != nullptr)) block = nullptr;
    // Moves within the held panel stop here, or each of them would start its preview again.
    if (block && block == heldBlock) return;
    onTouchedAnotherBlock(block);
}

// The first shield that covers the panel decides. The answer is true even if no layer is shown
// under that shield's number; then there is just nothing to flash.
bool PuzzleLayer::isShielded(Block* block, bool flash) const {
    for (NodeBase* child : puzzleNode->children()) {
        auto* shield = dynamic_cast<Battle::DimensionShieldStatusNodeBase*>(child);
        if (!shield || !shield->decisionDimensionShield(block)) continue;
        const auto shown = shields.find(shield->getGenerateNumber());
        if (flash && shown != shields.end()) shown->second->startFrashAnimation();
        return true;
    }
    return false;
}

// What the crash panels in the previewed chain would give.
void PuzzleLayer::showCrashPanelCount() {
    Battle::PartyLayer* party = partyLayer();
    Battle::UnitNode* unit = PartyNode::currentUnit();
    if (!party || !unit) return;
    std::list<Block*> blocks;
    // The forecast belongs to the current preview, so callers start or end the preview before they
    // come here.
    for (const auto& info : getSequentialBurstController()->getForecastBlocks()) blocks.push_back(info.block);
    party->showPreviewCrashPanelCount(blocks, true, unit->getAttribute());
}

// Lifting the finger from a held panel is the tap itself. With nothing held, only the crash panel
// count is hidden and the world is allowed to move again.
void PuzzleLayer::onTouchEnded(Touch*, Event*) {
    if (heldBlock) {
        releaseTouchedBlock(heldBlock);
        if (auto* party = partyLayer()) party->hidePreviewCount();
    } else {
        worldAtRest = false;
        highlightedDarkBlock = nullptr;
        if (auto* party = partyLayer()) party->hidePreviewCrashPanelCount();
    }
    if (touchEnded) touchEnded();
    unschedule(kExpansionTimer);
}

void PuzzleLayer::setTouchEnabled(bool on) {
    // Without this a panel would stay held with its preview, and a held panel can keep the physics
    // stopped. The null arguments are fine because onTouchCancelled() doesn't read them.
    if (!on && heldBlock) onTouchCancelled(nullptr, nullptr);
    Layer::setTouchEnabled(on);
}

void PuzzleLayer::onTouchCancelled(Touch*, Event*) {
    unschedule(kExpansionTimer);
    if (!heldBlock) return;
    endCrackPreview();
    // Holding some types puts the world to rest, so it has to be woken once the panel is let go.
    // endCrackPreview() has cleared heldBlock by now.
    stepWorldOnce();
}

// There are three cases: an untouchable type is not held, a touchable one is held and previewed,
// and one that is neither is held without a preview.
void PuzzleLayer::onTouchedFirstBlock(Block* block) {
    heldBlock = nullptr;
    if (!block || Touching::isUnTouchableType(block->getBlockType())) return;
    heldBlock = block;
    if (!Touching::isTouchableType(block->getBlockType())) return;
    startCrackPreview(ControllerType::Sequential, block);
    showCrashPanelCount();
}

// Sliding to nothing drops the held panel. Sliding to a type that needs no preview changes
// nothing, so the former panel stays held and lifting the finger there still taps it.
void PuzzleLayer::onTouchedAnotherBlock(Block* block) {
    if (!block) {
        endCrackPreview();
        showCrashPanelCount();
    } else if (Touching::isNeedShowCrackPreviewType(block->getBlockType())) {
        startCrackPreview(ControllerType::Sequential, block);
        heldBlock = block;
        showCrashPanelCount();
    }
}

// While the board is dark, no controller is asked for a preview, since the chain would give away
// the hidden colours.
void PuzzleLayer::startCrackPreview(ControllerType type, Block* block) {
    if (!puzzleNode->isDarkPanelActive()) {
        getBurstController(type)->startCrackPreview(block);
        return;
    }
    // In the dark only the panel under the finger shows its colour.
    if (highlightedDarkBlock) highlightedDarkBlock->setDarkOut(true);
    // Cleared before the type is checked, so that a panel which can't be darkened doesn't leave
    // the former one marked.
    highlightedDarkBlock = nullptr;
    if (!BlockConditions::DarkOut::isTargetType(block->getBlockType())) return;
    highlightedDarkBlock = block;
    block->setDarkOut(false);
}

void PuzzleLayer::endCrackPreview() {
    // The type of the held panel tells whether a preview is running, so this must come before
    // heldBlock is cleared.
    if (heldBlock && Touching::isNeedShowCrackPreviewType(heldBlock->getBlockType())) {
        getBurstController(ControllerType::Sequential)->endCrackPreview();
    }
    heldBlock = nullptr;
    // The panel goes dark again only if the darkness still lasts. If it ended meanwhile, the panel
    // keeps its colour.
    if (highlightedDarkBlock && puzzleNode->isDarkPanelActive()) highlightedDarkBlock->setDarkOut(true);
    highlightedDarkBlock = nullptr;
    if (auto* party = partyLayer()) party->hidePreviewCount();
}

// Unlike endCrackPreview(), this leaves heldBlock and the counts of the party alone, so the finger
// keeps its panel.
void PuzzleLayer::endControllerCrackPreview(ControllerType type) {
    getBurstController(type)->endCrackPreview();
    if (highlightedDarkBlock && puzzleNode->isDarkPanelActive()) highlightedDarkBlock->setDarkOut(true);
    highlightedDarkBlock = nullptr;
}

void PuzzleLayer::releaseTouchedBlock(Block* block) {
    if (!block) return;
    playFeverBackgroundWhiteout(false);
    // Keeps the panel alive through the calls below, whatever they release.
    RefPtr<Block> tapped = block;
    // The preview and the balloon go even when the tap is refused further down.
    endCrackPreview();
    removeCountDownBalloon();
    // A tap that can't burst anything must not cost the battle's turn.
    if (tapUnderWay || !block->isOnBoard() || block->getCurrentState() != Block::BlockState::Idle ||
        Touching::isUnTouchableType(block->getBlockType())) {
        return;
    }
    // Outside the Puzzle state this sets tapUnderWay before the burst starts, and onTouchBegan()
    // then refuses new touches.
    postTapMessage();
    startBurst(block);
}

void PuzzleLayer::removeCountDownBalloon() {
    if (countDownBalloon) countDownBalloon->removeFromParent();
    countDownBalloon = nullptr;
}

// A bomb still held when its count runs out goes off as if the finger had been lifted. heldBlock
// is empty afterwards, so the real lifting doesn't tap again.
void PuzzleLayer::onBombCountDownEnd() {
    if (countDownBalloon && heldBlock && heldBlock->getBlockType() == BlockType::Bomb) {
        releaseTouchedBlock(heldBlock);
    }
}

void PuzzleLayer::postTapMessage() {
    BattleManager* battle = BattleManager::getInstance();
    // In the Puzzle state the battle has already moved on, so a further tap neither posts a
    // message nor advances the state.
    if (!battle || battle->getCurrentState().isState(Battle::StateId::Puzzle)) return;
    tapUnderWay = true;
    battle->PostMessage(new Battle::Message(Battle::MessageType::Tap));
    battle->goToNextState();
}
