/*
 * Keeps an armed bomb on the board in the Waiting state and shows its reach each frame until it is
 * set off. Once burst has put the state to BurstEnd, update no longer touches the range display.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/RemainBurstBlockCore.h"

#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "libs/Quorvane/Audio/AudioManager.h"

bool RemainBurstBlockCore::init() {
    if (!BlastBlockCore::init()) return false;
    block->setBlockScale(getBombScale(value()));
    addBombLayer();
    if (bombLayer) bombLayer->playTimeline("BurstWait");
    state = BlockState::Waiting;
    return true;
}

void RemainBurstBlockCore::update(float seconds) {
    BlastBlockCore::update(seconds);
    if (state == BlockState::BurstEnd) return;
    if (isShowBombRange()) {
        showExplosionArea();
    } else {
        deleteExplosionArea();
    }
}

void RemainBurstBlockCore::burst() {
    Quorvane::AudioManager::getInstance()->playEffect("bomb");
    BlastBlockCore::burst();
    // Set after the base burst, so BurstEnd holds whatever state the base left behind.
    state = BlockState::BurstEnd;
}

void RemainBurstBlockCore::onUpdateBlockStatus() {
    BlastBlockCore::onUpdateBlockStatus();
    showRangeChange(PuzzleCondition::getInstance().getChangeBombBurstRangeRate());
}
