/*
 * Turns a cracked panel into a bomb in place. The inherited crack calls startResonanceAnimation,
 * which here adds a glow and steps from Idle to Cracked at once, with no delay. Burst then steps
 * to Bursting, ends the chain and changes the block's type.
 */
#include "Classes/Battle/Puzzle/Block/ChangeBombBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/drawing/Sprite.h"

void ChangeBombBlockCore::updateState() {
    if (!changeState(BlockState::Idle, BlockState::Cracked)) {
        changeState(BlockState::Cracked, BlockState::Bursting);
    }
}

void ChangeBombBlockCore::startResonanceAnimation() {
    auto* glow = engine::Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame());
    glow->setBlendFunc(engine::BlendFunc::additive);
    glow->setPosition(Vec2(blockSprite->getContentSize()) / 2);
    blockSprite->addChild(glow);
    updateState();
}

void ChangeBombBlockCore::burst() {
    // The picture is dropped below, so a second burst on this object ends here.
    if (!blockSprite) return;
    blockSprite->removeFromParent();
    blockSprite = nullptr;
    if (Node* board = block->getParent()) {
        auto* frames = BlockResourceManager::getNormalBlockBurstSpriteAnimation(block->getBlockAttribute());
        frames->setAutoClean(true);
        frames->start();
        frames->setRotation(block->getRotation());
        frames->setPosition(block->getPosition());
        board->addChild(frames, 600);
    }
    Quorvane::AudioManager::getInstance()->playEffect("sse_PanelBreak_01", 5, false, 1, false, 1, nullptr,
                                                      false);
    updateState();
    block->resetChain();
    // The type changes before updateAppearance, so that the refresh already meets a Bomb.
    block->data.setType(BlockType::Bomb);
    block->updateAppearance();
}
