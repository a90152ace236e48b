/*
 * Gives obstacles a brighter look before they crack: a see-through copy of their picture, blended
 * additively over them. Subclasses decide through createBlockSprite what is copied.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "platform/engine/drawing/Sprite.h"

void ObstacleBlockCore::startCrackPreview() {
    // The old glow goes first, or repeated previews would pile up and grow brighter.
    if (crackPreviewSprite) crackPreviewSprite->removeFromParent();
    crackPreviewSprite = addGlow();
}

engine::Sprite* ObstacleBlockCore::addGlow() {
    engine::Sprite* glow = createBlockSprite();
    if (!glow) return nullptr;
    glow->setBlendFunc(engine::BlendFunc::additive);
    glow->setOpacity(90);
    addChild(glow);
    return glow;
}

void ObstacleBlockCore::addLayer(UILayer* layer) {
    if (!layer) return;
    layer->setPosition(0, 0);
    addChild(layer);
}

bool ObstacleBlockCore::shouldShowBreakablePreview() {
    // A touch target counts here just when laser breaking applies to it too.
    const BlockType type = block->getBlockType();
    return BlockConditions::Burst::isBurstBreakTarget(type) ||
           (BlockConditions::Touch::isTouchBreakTarget(type) &&
            BlockConditions::Touch::isTouchBreakTargetInLaserBreak(type));
}
