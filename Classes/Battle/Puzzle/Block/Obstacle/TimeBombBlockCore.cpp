/*
 * Fits the count-down panel out as a time bomb, with layout, picture and clearing effect. The
 * counting itself comes from CountDownBlockCore.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/TimeBombBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Sprite.h"

namespace {
constexpr int kClearingZ = 1000;
}

BlockCoreBase::UILayer* TimeBombBlockCore::readPanelLayer() const {
    return BlockResourceManager::getTimeBombBlockLayer(block->getBlockAttribute());
}

engine::Sprite* TimeBombBlockCore::createPicture() const {
    return engine::Sprite::createWithSpriteFrameName(
        BlockResourceManager::getTimeBombBlockTextureName(block->getBlockAttribute()));
}

void TimeBombBlockCore::setBlockFrozen(bool on) {
    CountDownBlockCore::setBlockFrozen(on);
    // Freezing sets the started count-down back to 0; thawing leaves the value alone.
    if (on) block->data.setStartedCountDown(0);
}

void TimeBombBlockCore::showClearing() {
    PuzzleLayer* board = getPuzzleLayer();
    auto* clearing = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0102_TimeBombClearing.ccbi");
    if (!board || !clearing) return;
    // The effect is a child of the board, not of the panel, so it can outlast the panel and has to
    // remove itself at its end.
    clearing->setRemoveByComplete(true);
    clearing->setPosition(block->getPosition());
    board->addChild(clearing, kClearingZ);
}
