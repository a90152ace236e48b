#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "platform/engine/drawing/Sprite.h"

// A bomb that takes everything around it along: its size grows with its reach, which a disc on the board can
// show. An arrow on it tells when a status changes that reach.
class BlastBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    ~BlastBlockCore() override;
    void update(float seconds) override;
    void burst() override;

    float getBombScale(int value) const;  // of the panel
    static bool isShowBombRange();        // the player's option
    void showExplosionArea();             // follows the panel when called again
    void deleteExplosionArea();

protected:
    void addBombLayer();
    void showRangeChange(float rate);  // 1: no arrow
    int value() const { return static_cast<int>(block->data.getBlockValue()); }

    UILayer* bombLayer = nullptr;         // a child, until it bursts
    UILayer* rangeChangeLayer = nullptr;  // a child

private:
    RefPtr<engine::Sprite> explosionArea;  // on the board
};
