/*
 * Plays a panel that lives twice, told apart by its block type: first in a chain, then armed and
 * waiting. Cracking shows the hit, onEmitLaserEffect() lifts the layers from the panel to the
 * board, and bursting lets them play out there. A second layer, for one base unit, goes along the
 * same path while that unit acts.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/ColorBreakBlockCore.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;

namespace {

constexpr int kPalvestrin = 3203;  // base unit id
constexpr int kEffectZ = 1000;
constexpr float kPanelScale = 1.2f;
constexpr float kPalvestrinScale = 0.75f, kStrikingPalvestrinScale = 0.9f;

}  // namespace

// A layer moved to the board is no child of this node any more and would outlast it. burst()
// clears the pointers first, so its closing animations aren't cut off here.
ColorBreakBlockCore::~ColorBreakBlockCore() {
    removeFromBoard(colorBreakLayer);
    removeFromBoard(palvestrinLayer);
}

bool ColorBreakBlockCore::isPalvestrinActing() {
    const Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    return party && party->getActiveBaseUnitId() == kPalvestrin;
}

bool ColorBreakBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    // The colour has to be settled before the layer is read, because each colour has its own
    // layout.
    if (block->data.getAttribute() == BlockAttribute::None && block->getManager()) {
        block->data.setAttribute(block->getManager()->chooseBlockAttribute());
    }
    colorBreakLayer = BlockResourceManager::getColorBreakBlockLayer(block->data.getAttribute());
    if (colorBreakLayer) {
        addChild(colorBreakLayer);
        colorBreakLayer->playTimeline(isArmed() ? "WaitFire" : "Normal");
    }
    block->setBlockScale(kPanelScale);
    if (!isArmed()) return true;
    state = BlockState::Waiting;
    if (isPalvestrinActing() && readPalvestrin()) {
        addChild(palvestrinLayer, kEffectZ);
        palvestrinLayer->playTimeline("loop");
    }
    return true;
}

// Reads the layout once and reuses it until endPalvestrin() lets it go. Each call sets the scale
// back to 0.75, so a caller that wants 0.9 must set it afterwards.
bool ColorBreakBlockCore::readPalvestrin() {
    if (!palvestrinLayer) {
        palvestrinLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/effect/skl_palvestrin_start.ccbi");
    }
    if (palvestrinLayer) palvestrinLayer->setScale(kPalvestrinScale);
    return palvestrinLayer != nullptr;
}

void ColorBreakBlockCore::crack() {
    // Set even when the layer is hidden, since burst() only goes on from Cracked.
    state = BlockState::Cracked;
    if (!isShown()) return;
    if (!isArmed()) colorBreakLayer->playTimeline("Hit");
    playPalvestrin(isArmed() ? "loop" : "Start");
}

void ColorBreakBlockCore::onEmitLaserEffect() {
    if (!colorBreakLayer) return;
    strikeFromBoard("WaitFire");
    playPalvestrin("loop");
    if (palvestrinLayer) palvestrinLayer->setScale(kStrikingPalvestrinScale);
}

void ColorBreakBlockCore::burst() {
    // changeState() runs first, so an unarmed panel reaches BurstEnd too, but returns without
    // sound or effect and keeps its layer.
    if (!changeState(BlockState::Cracked, BlockState::BurstEnd) || !isArmed()) return;
    BlockCoreBase::burst();
    if (colorBreakLayer) {
        // The layer removes itself when "Break" ends. The pointer is dropped only after the move,
        // as it keeps the layer alive between its two parents.
        colorBreakLayer->setRemoveByComplete(true);
        strikeFromBoard("Break");
        colorBreakLayer = nullptr;
    }
    playBreakSound();
    endPalvestrin();
}

// Without a board the layer stays where it is, and the callers still play their timeline on it.
void ColorBreakBlockCore::moveToBoard(UILayer* layer) {
    PuzzleLayer* board = getPuzzleLayer();
    if (!board) return;
    layer->removeFromParent();
    layer->setVisible(true);
    layer->setPosition(block->getPosition());
    board->addChild(layer, kEffectZ);
}

// Under the board the layer gets nothing from the panel, so the rotation and scale are copied
// over.
void ColorBreakBlockCore::strikeFromBoard(const char* timeline) {
    moveToBoard(colorBreakLayer);
    colorBreakLayer->setRotation(block->getRotation());
    colorBreakLayer->setScale(block->getScale());
    colorBreakLayer->playTimeline(timeline);
}

void ColorBreakBlockCore::playPalvestrin(const char* timeline) {
    if (!isPalvestrinActing() || !readPalvestrin()) return;
    moveToBoard(palvestrinLayer);
    palvestrinLayer->playTimeline(timeline);
}

// The layer plays its end and removes itself; with the pointer cleared, the next preview reads a
// new one.
void ColorBreakBlockCore::endPalvestrin() {
    if (!palvestrinLayer) return;
    palvestrinLayer->setRemoveByComplete(true);
    palvestrinLayer->setScale(kPalvestrinScale);
    palvestrinLayer->playTimeline("end");
    palvestrinLayer = nullptr;
}

// A frozen panel asks whether it can be broken; another one needs a layer that shows.
bool ColorBreakBlockCore::canPreview() {
    return block->isFrozenStatus() ? shouldShowBreakablePreview() : isShown();
}

void ColorBreakBlockCore::startCrackPreview() {
    if (!canPreview()) return;
    if (!block->isFrozenStatus()) colorBreakLayer->playTimeline("Hit");
    playPalvestrin("Start");
}

void ColorBreakBlockCore::endCrackPreview() {
    initBlockParameters();
    if (!block->isFrozenStatus() && isShown()) colorBreakLayer->playTimeline("Normal");
    endPalvestrin();
}

void ColorBreakBlockCore::setDarkOut(bool on) {
    // An armed panel ignores the darkening. For the others the hidden layer also makes isShown()
    // false, which stops hit and preview animations.
    if (isArmed()) return;
    BlockCoreBase::setDarkOut(on);
    if (colorBreakLayer) colorBreakLayer->setVisible(!on);
}

void ColorBreakBlockCore::setBlockFrozen(bool on) {
    BlockCoreBase::setBlockFrozen(on);
    if (on && colorBreakLayer) colorBreakLayer->playTimeline("LaserFire");
}

void ColorBreakBlockCore::onCrackFrozen() {
    BlockCoreBase::onCrackFrozen();
    // Tested after the base call, so a panel that is still frozen keeps its pose.
    if (!block->isFrozenStatus() && isShown()) colorBreakLayer->playTimeline("Normal");
}

Sprite* ColorBreakBlockCore::createBlockSprite() {
    return Sprite::create("asset/images/battle/ColorBreak/ico_CBP_" +
                          BlockResourceManager::getElementWord(block->getBlockAttribute()) + ".png");
}

Sprite* ColorBreakBlockCore::createGrayOutSprite() {
    Sprite* picture = createBlockSprite();
    picture->setColor({100, 100, 100});
    return picture;
}
