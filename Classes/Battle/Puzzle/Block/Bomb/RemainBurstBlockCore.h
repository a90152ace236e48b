#pragma once

#include "Classes/Battle/Puzzle/Block/Bomb/BlastBlockCore.h"

// What a big crash panel has become when it burst: it shows its reach until the board sets it off.
class RemainBurstBlockCore : public BlastBlockCore {
public:
    using BlastBlockCore::BlastBlockCore;
    bool init() override;
    void update(float seconds) override;
    void crack() override { state = BlockState::Cracked; }
    void burst() override;
    void onUpdateBlockStatus() override;

    // Nothing covers it.
    engine::Sprite* createBlockStatusSprite() override { return nullptr; }
    void setGrayOut(bool) override {}
    void setDisBomb(bool) override {}
    void setDarkOut(bool) override {}
    void setEnhanced(bool) override {}
};
