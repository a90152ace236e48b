/*
 * Plays the board by feigning a finger. In each call, play either holds or lifts a finger that is
 * down, or asks waitingBoard for a board that takes a tap and lands on the nearest suitable panel.
 * All waits are counted in calls of play, so they last as many frames at any frame rate.
 */
#include "Classes/debug/BoardFinger.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "platform/engine/event/Input.h"

using Battle::BattleManager;

namespace {

// Its panels never lie still.
bool isInFever() {
    return BattleManager::getInstance()->getCurrentState().isRunning(Battle::StateId::Fever);
}

}  // namespace

PuzzleLayer* BoardFinger::waitingBoard() {
    BattleManager* battle = BattleManager::getInstance();
    auto* scene = Battle::BattleSceneBase::getInstance();
    PuzzleLayer* board = scene ? scene->getPuzzleLayer() : nullptr;
    if (!battle || battle->isNextStateRequested() || !board || board->isBurstRunning()) return nullptr;
    const Battle::StateSnapshot state = battle->getCurrentState();
    const bool isTurn =
        state.isRunning(Battle::StateId::PlayerInput) || state.isRunning(Battle::StateId::Laser);
    // Comes before the other conditions: the test for resting panels below would refuse the board
    // for the whole fever.
    if (isInFever()) return board;
    if (!isTurn || !scene->isCurrentUnitMine()) return nullptr;
    BlockManager* panels = board->getBlockManager();
    return panels->getReserveCount() == 0 && panels->isAllBlocksStop() ? board : nullptr;
}

// The place is in the board's own coordinates, as it is compared with the panels' positions.
void BoardFinger::play(engine::Vec2 place) {
    constexpr unsigned long kTapFrames = 3;    // from the finger's landing to its lifting
    constexpr unsigned long kRestFrames = 30;  // until a tap that did nothing is tried again
    ++frame;
    if (lifts) {
        // A finger that lands in frame 10 is held in 11 and 12 and lifted in 13. The next tap may
        // come in frame 43, or in a fever as soon as frame 14.
        if (frame < lifts) return;
        engine::input::touchEnded(0, finger);
        lifts = 0;
        nextTap = isInFever() ? frame : frame + kRestFrames;
        return;
    }
    PuzzleLayer* board = frame >= nextTap ? waitingBoard() : nullptr;
    if (!board) return;
    Block* nearest = nullptr;
    const auto distance = [place](Block* block) { return (block->getPosition() - place).lengthSquared(); };
    for (auto& [id, block] : board->getBlockManager()->allBlocks()) {
        const bool takesTaps = block->getCurrentState() == Block::BlockState::Idle &&
                               !BlockConditions::Touch::isUnTouchableType(block->getBlockType());
        // The strict comparison keeps the first of two panels that are equally near.
        if (takesTaps && (!nearest || distance(block) < distance(nearest))) nearest = block;
    }
    if (!nearest) return;
    // Touches are given in world space. The point is kept, so the finger lifts where it landed
    // even if the panel has moved.
    finger = board->convertToWorldSpace(nearest->getPosition());
    engine::input::touchBegan(0, finger);
    lifts = frame + kTapFrames;
}
