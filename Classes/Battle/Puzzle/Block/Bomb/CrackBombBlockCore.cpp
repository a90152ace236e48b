/*
 * Gives a blast panel a bomb whose size follows its value and which bursts with its chain.
 * Cracking, bursting and the preview drive the timelines of one layer, and the preview adds the
 * explosion area. Grey, dark and sealed are kept as separate flags beside it. A frozen or sealed
 * bomb lies in "Sleep" and returns to "Wait" when neither holds it.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/CrackBombBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "libs/Quorvane/Audio/AudioManager.h"

#include <algorithm>

using engine::Sprite;

namespace {

constexpr int kWeakest = 12;

}  // namespace

bool CrackBombBlockCore::init() {
    if (!BlastBlockCore::init()) return false;
    if (block->data.getAttribute() == BlockAttribute::None && block->getManager()) {
        block->data.setAttribute(block->getManager()->chooseBlockAttribute());
    }
    // A value of 5 is raised to 12, one of 20 stays. It is stored before the scale is worked out,
    // because getBombScale() reads it back through value().
    block->data.setBlockValue(static_cast<unsigned>(std::max(value(), kWeakest)));
    block->setBlockScale(getBombScale(value()));
    addBombLayer();
    return true;
}

void CrackBombBlockCore::play(const char* timeline) {
    if (bombLayer) bombLayer->playTimeline(timeline);
}

void CrackBombBlockCore::crack() {
    if (changeState(BlockState::Idle, BlockState::Cracked)) play("BurstWait");
}

void CrackBombBlockCore::burst() {
    // Only a cracked bomb bursts, so a second call brings neither another blast nor another sound.
    if (!changeState(BlockState::Cracked, BlockState::BurstEnd)) return;
    BlastBlockCore::burst();
    Quorvane::AudioManager::getInstance()->playEffectFrameMax("bomb", 1);
}

void CrackBombBlockCore::startCrackPreview() {
    // A sealed bomb shows no reach. A frozen one that can be broken shows it below, but keeps its
    // timeline.
    if (block->data.disBomb) {
        play("Sleep");
        return;
    }
    if (block->isFrozenStatus()) {
        if (!shouldShowBreakablePreview()) return;
    } else {
        if (isGray || isDark) return;
        play("BurstWait");
    }
    if (isShowBombRange()) showExplosionArea();
}

void CrackBombBlockCore::endCrackPreview() {
    initBlockParameters();
    deleteExplosionArea();
    if (!block->isFrozenStatus() && !block->data.disBomb) play("Wait");
}

int CrackBombBlockCore::playChangeBombRangeEffect() {
    // Sealing counts as a rate of 0. Only exactly 1 means no change: 1.5 and 0 both return 1,
    // while 1 returns 0.
    const float rate = block->data.disBomb ? 0 : PuzzleCondition::getInstance().getChangeBombBurstRangeRate();
    showRangeChange(rate);
    return rate != 1;
}

void CrackBombBlockCore::onUpdateBlockStatus() {
    BlastBlockCore::onUpdateBlockStatus();
    block->setBlockScale(getBombScale(value()));
}

void CrackBombBlockCore::updateVisibility() {
    // All three flags are asked each time, so that lifting the grey doesn't uncover a bomb that is
    // still dark or sealed.
    if (bombLayer) bombLayer->setVisible(!isGray && !isDark && !isSealed);
}

void CrackBombBlockCore::setGrayOut(bool on) {
    BlastBlockCore::setGrayOut(on);
    isGray = on;
    updateVisibility();
}
void CrackBombBlockCore::setDarkOut(bool on) {
    BlastBlockCore::setDarkOut(on);
    isDark = on;
    updateVisibility();
}
void CrackBombBlockCore::setDisBomb(bool on) {
    BlastBlockCore::setDisBomb(on);
    // Setting the same value again must not start the timeline anew.
    if (isSealed == on) return;
    isSealed = on;
    updateVisibility();
    play(on ? "Sleep" : "Wait");
}

void CrackBombBlockCore::setBlockFrozen(bool on) {
    BlastBlockCore::setBlockFrozen(on);
    if (on) play("Sleep");
}
void CrackBombBlockCore::onCrackFrozen() {
    BlastBlockCore::onCrackFrozen();
    if (!block->isFrozenStatus() && !block->data.disBomb) play("Wait");
}

Sprite* CrackBombBlockCore::createBlockSprite() {
    auto* picture = Sprite::createWithSpriteFrameName(
        BlockResourceManager::getRemainBurstBlockTextureName(block->getBlockAttribute()));
    picture->setScale(getBombScale(value()));
    return picture;
}
Sprite* CrackBombBlockCore::createGrayOutSprite() {
    Sprite* picture = createBlockSprite();
    // createBlockSprite() has scaled the picture by the bomb's value; left so, the overlay would
    // be scaled twice.
    picture->setScale(1);  // the panel has the scale already
    picture->setColor({100, 100, 100});
    return picture;
}
Sprite* CrackBombBlockCore::createDisBombSprite() {
    return createGrayOutSprite();
}
