/*
 * Draws a coloured panel and takes it through Idle, Cracked, Bursting and BurstEnd. Crack and
 * burst each check the state first, so a call out of turn does nothing. Glow, crack and preview
 * pictures are children of blockSprite and go with it, while the colour gain marker lies on the
 * board and has to be placed and removed separately.
 */
#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;
using engine::Sprite;

namespace {

constexpr int kColorGainZ = 850;

constexpr std::uint8_t kGlow = 90;  // so that the sign on the panel can still be seen

void addCentred(Node* parent, Node* child) {
    child->setPosition(parent->getContentSize().width / 2, parent->getContentSize().height / 2);
    parent->addChild(child);
}

}  // namespace

NormalBlockCore::~NormalBlockCore() {
    // The marker is a child of the board, not of this node, so it would stay behind without this.
    removeFromBoard(colorGainLayer);
}

bool NormalBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    initBlockSprite();
    return true;
}

void NormalBlockCore::initBlockSprite() {
    blockSprite = Sprite::createWithSpriteFrameName(
        BlockResourceManager::getNormalBlockSpriteFrameName(block->getBlockAttribute()));
    addCentred(this, blockSprite);
}

void NormalBlockCore::updateState() {
    // The || and && chain stops at the first change that applies, so each call takes one step
    // only. An Idle panel needs three calls to reach BurstEnd.
    if (!changeState(BlockState::Idle, BlockState::Cracked) &&
        !changeState(BlockState::Cracked, BlockState::Bursting)) {
        changeState(BlockState::Bursting, BlockState::BurstEnd);
    }
}

void NormalBlockCore::startCrackPreview() {
    // The copy is made once and then only shown or hidden, so repeated previews do not stack up
    // their brightness.
    if (!crackPreviewSprite) crackPreviewSprite = addBrightCopy();
    if (crackPreviewSprite) crackPreviewSprite->setVisible(true);
    if (!block->data.colorGained) return;
    showColorGain();
    if (colorGainLayer) colorGainLayer->playTimeline("wait");
}

void NormalBlockCore::endCrackPreview() {
    if (crackPreviewSprite) crackPreviewSprite->setVisible(false);
    // After a crack has handed the marker over, colorGainLayer is null, so the colorGained mark
    // survives a later end of the preview.
    if (block->data.colorGained && colorGainLayer) {
        colorGainLayer->setVisible(false);
        block->setColorGained(false);
    }
    initBlockParameters();
}

void NormalBlockCore::crack() {
    if (state != BlockState::Idle) return;
    updateState();
    addCrackSprite();
}

void NormalBlockCore::addCrackSprite() {
    addBrightCopy();
    if (blockSprite) addCentred(blockSprite, Sprite::createWithSpriteFrameName("crack.png"));
    if (!block->data.colorGained) return;
    showColorGain();
    if (!colorGainLayer) return;
    colorGainLayer->setRemoveByComplete(true);
    colorGainLayer->playTimeline("gain");
    // The board still holds the layer, which removes itself when "gain" is over. If the pointer
    // were kept, the destructor would take the marker away in the middle of its play.
    colorGainLayer = nullptr;  // it plays out by itself
}

void NormalBlockCore::burst() {
    if (state != BlockState::Cracked) return;
    BlockCoreBase::burst();
    updateState();
    startBurstAnimation();
    // The second step follows at once: BurstEnd does not wait for the break frames to finish.
    updateState();
}

void NormalBlockCore::startBurstAnimation() {
    // The preview copy is a child of blockSprite, so this plain pointer would dangle once the
    // picture is removed.
    crackPreviewSprite = nullptr;  // goes with the picture
    if (blockSprite) blockSprite->removeFromParent();
    blockSprite = nullptr;
    startVanishAnimation();
    playBreakSound();
}

void NormalBlockCore::vanish() {
    BlockCoreBase::vanish();
    startVanishAnimation();
}

void NormalBlockCore::startVanishAnimation() {
    playBreakFrames(BlockResourceManager::getNormalBlockBurstSpriteAnimation(block->getBlockAttribute()));
}

Sprite* NormalBlockCore::addBrightCopy() {
    // After a burst there is no picture left to copy; callers have to expect null.
    if (!blockSprite) return nullptr;
    auto* copy = Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame());
    copy->setBlendFunc(engine::BlendFunc::additive);
    copy->setOpacity(kGlow);
    addCentred(blockSprite, copy);
    return copy;
}

void NormalBlockCore::showColorGain() {
    if (colorGainLayer) {
        // The panel may have moved since the marker was made, and the marker does not follow it.
        colorGainLayer->setPosition(block->getPosition());
    } else {
        addColorGainAnimation();
    }
    if (colorGainLayer) colorGainLayer->setVisible(true);
}

void NormalBlockCore::addColorGainAnimation() {
    PuzzleLayer* board = getPuzzleLayer();
    if (!board) return;
    colorGainLayer =
        CCBManager::getInstance()->readFile<UILayer>("asset/interface/effect/ColorGain_Boss.ccbi");
    if (!colorGainLayer) return;
    colorGainLayer->setScale(0.5f);
    colorGainLayer->setPosition(block->getPosition());
    board->addChild(colorGainLayer, kColorGainZ);
}

float NormalBlockCore::getBurstAnimationScale(int chainLength) {
    // Up to 5 panels give 1, and so do 6, as 0.2 * 0 is added; 8 give 1 + 0.2 * 2 = 1.4.
    return chainLength <= 5 ? 1 : 1 + 0.2f * static_cast<float>(chainLength - 6);
}
