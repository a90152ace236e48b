// The board gives way: to the fever's board, or to another team's panels.
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

// Takes the panel board out of play and later brings it back. drainBoard shuts off touch and hides
// the footer at once, then a delayed action hands over to dropPanels, which removes the floor,
// waits for the blocks to go, clears the board and calls the caller's callback. refillBoard
// restores the footer and the floor. The two belong in pairs, because each shifts the footer by
// kFooterWay relative to where it stands.
constexpr float kFooterWay = 100;
constexpr float kUntilFloorGoes = 0.5666f, kLongestFall = 1;

}  // namespace

void BattleSceneBase::drainBoard(std::function<void()> drained) {
    disableLogButton();
    puzzleLayer->setTouchEnabled(false);
    footerLayer->setVisible(false);
    puzzleLayer->hideFooterRound();
    puzzleLayer->showDisappearDimensionShieldAnimation();
    footerLayer->setPositionY(footerLayer->getPositionY() - kFooterWay);

    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/battle/Speed_Footer/Speed_Footer.plist");
    if (auto* footer = CCAnimationSprite::create("Speed_Footer_%05d.png", 0, 20, 30)) {
        footer->setAnchorPoint({0.5f, 0});
        footer->setPosition(getContentSize().width / 2, Quorvane::Internal::DeviceWrapper::getMarginBottom());
        footer->setAutoClean(true);
        addChild(footer, 600);
        footer->start();
    }
    Quorvane::AudioManager::getInstance()->playEffect("sse_PanelClack_Crystal");
    runAction(
        Sequence::create(DelayTime::create(kUntilFloorGoes),
                         CallFunc::create([this, drained = std::move(drained)] { dropPanels(drained); })));
}

// Whatever still lies there after a second is taken away.
void BattleSceneBase::dropPanels(std::function<void()> drained) {
    puzzleLayer->removeFloor();
    setPuzzleLayerExpansionState(PuzzleLayerExpansionState::Collapsing);
    auto end = [this, drained = std::move(drained)] {
        const auto then = drained;  // the actions that hold it go now
        puzzleLayer->clearBoard();
        // Ends both the repeated check and the timer below, so whichever fires first is the only
        // one to call back. It also stops whatever other action runs on this scene.
        stopAllActions();
        then();
    };
    auto endOnceEmpty = [this, end] {
        // While savedPuzzleLayer is set, an empty board does not end the wait early, and only the
        // timer does.
        if (!savedPuzzleLayer && puzzleLayer->getBlockManager()->allBlocks().empty()) end();
    };
    // The zero delay makes this a check repeated from frame to frame, running beside the timer.
    runAction(engine::RepeatForever::create(
        Sequence::create(DelayTime::create(0), CallFunc::create(endOnceEmpty))));
    runAction(Sequence::create(DelayTime::create(kLongestFall), CallFunc::create(end)));
}

void BattleSceneBase::refillBoard() {
    enableLogButton();
    footerLayer->setVisible(true);
    // Adds back exactly what drainBoard took: from 0 to -100 and to 0 again. A refill without a
    // drain would leave the footer 100 too high.
    footerLayer->setPositionY(footerLayer->getPositionY() + kFooterWay);
    puzzleLayer->setVisible(true);
    puzzleLayer->setPause(false);
    puzzleLayer->updateDimensionShield();
    boardCover->setVisible(true);
    puzzleLayer->createFloor();
}

}  // namespace Battle
