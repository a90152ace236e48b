/*
 * Gives an obstacle its concrete look, or a coloured one, and its own break frames. The base class
 * draws and bursts through the virtual pictureFrame and burstPattern, so the coloured kind only
 * has to name other files.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/JammerBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"

bool JammerBlockCore::init() {
    if (!ObstacleBlockCore::init()) return false;
    // Cleared after the base init, so that a panel does not start out with darkening marks its
    // block already carried.
    block->data.darkOut = false;
    block->data.grayOut = false;
    return true;
}

void JammerBlockCore::initBlockParameters() {
    ObstacleBlockCore::initBlockParameters();
    // Comes after the base call, so that None stands whatever attribute was set there.
    block->data.setAttribute(BlockAttribute::None);
}

void JammerBlockCore::initBlockSprite() {
    blockSprite = engine::Sprite::createWithSpriteFrameName(pictureFrame());
    addChild(blockSprite);
}

void JammerBlockCore::startBurstAnimation() {
    playBreakFrames(CCAnimationSprite::create(burstPattern(), 0, 18, 30));
    playBreakSound();
}

std::string JammerBlockCore::pictureFrame() const {
    return isVarnekArea() ? "block_jamming_varnek.png" : "block_jamming.png";
}

std::string ColorJammerBlockCore::pictureFrame() const {
    // Picture and break frames are both chosen by the block's attribute, so they match in colour.
    return BlockResourceManager::getColorJammerBlockSpriteFrameName(block->getBlockAttribute());
}
std::string ColorJammerBlockCore::burstPattern() const {
    return BlockResourceManager::getColorJammerBlockBurstSpriteFrameName(block->getBlockAttribute());
}
