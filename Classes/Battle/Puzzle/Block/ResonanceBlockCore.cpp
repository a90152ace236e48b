/*
 * Shows the panel with the normal block picture of its colour; state and resonance animation are
 * left to subclasses.
 */
#include "Classes/Battle/Puzzle/Block/ResonanceBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "platform/engine/drawing/Sprite.h"

bool ResonanceBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    blockSprite = engine::Sprite::createWithSpriteFrameName(
        BlockResourceManager::getNormalBlockSpriteFrameName(block->getBlockAttribute()));
    addChild(blockSprite);
    return true;
}
