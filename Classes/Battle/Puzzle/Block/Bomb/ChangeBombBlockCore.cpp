/*
 * Lets a panel pose as a crash panel of the current unit while its chain is previewed, and makes
 * it one when it bursts. The preview writes the unit's index into the block data and puts a bomb
 * layer in place of the sprite; ending it undoes both. The pointer to that layer also decides
 * which overlays may show, so they are set again after each change of it.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/ChangeBombBlockCore.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

constexpr int kPreviewedZ = 700;

}  // namespace

// One step for each call: Idle to Cracked, and on a later call Cracked to Bursting. In other
// states nothing happens.
void ChangeBombBlockCore::updateState() {
    if (!changeState(BlockState::Idle, BlockState::Cracked)) {
        changeState(BlockState::Cracked, BlockState::Bursting);
    }
}

void ChangeBombBlockCore::startResonanceAnimation() {
    addGlow();
    updateState();
}

void ChangeBombBlockCore::startCrackPreview() {
    const Battle::UnitNode* unit = Battle::PartyNode::currentUnit();
    if (!unit) return;
    block->data.setUnitIndex(unit->getIndex());
    removePreview();
    previewBombLayer = BlockResourceManager::getBombBlockLayer(unit->getIndex(), unit->getAttribute());
    if (!previewBombLayer) return;
    // Has to come after removePreview(), which puts the old order back; otherwise a second preview
    // would save 700 as the panel's own.
    localZBefore = block->getLocalZOrder();
    blockSprite->setVisible(false);
    addChild(previewBombLayer);
    previewBombLayer->playTimeline("Default Timeline");
    block->setLocalZOrder(kPreviewedZ);
    showStatuses();
}

void ChangeBombBlockCore::endCrackPreview() {
    blockSprite->setVisible(true);
    removePreview();
    block->data.setUnitIndex(0);
    showStatuses();
}

void ChangeBombBlockCore::removePreview() {
    if (!previewBombLayer) return;
    previewBombLayer->removeFromParent();
    previewBombLayer = nullptr;
    block->setLocalZOrder(localZBefore);
}

// Run it after previewBombLayer has been set or cleared, as the setters look at that pointer.
void ChangeBombBlockCore::showStatuses() {
    setGrayOut(block->data.grayOut);
    setDarkOut(block->data.darkOut);
}

void ChangeBombBlockCore::setDarkOut(bool on) {
    ResonanceBlockCore::setDarkOut(on);
    if (previewBombLayer) previewBombLayer->setVisible(!on);
}

engine::Sprite* ChangeBombBlockCore::createDarkOutSprite() {
    return BlockResourceManager::getDarkPanelImage(previewBombLayer ? BlockType::Bomb : BlockType::Normal,
                                                   block->getBlockAttribute());
}

void ChangeBombBlockCore::burst() {
    // The sprite is gone after the first burst, so a second call stops here.
    if (!blockSprite) return;
    blockSprite->removeFromParent();
    blockSprite = nullptr;
    playBreakFrames(BlockResourceManager::getNormalBlockBurstSpriteAnimation(block->getBlockAttribute()));
    playBreakSound();
    updateState();
    block->resetChain();
    block->setVirusStatus(false, 0, 0);  // this burst has paid for it
    block->data.setType(BlockType::Bomb);
    block->updateAppearance();
}
