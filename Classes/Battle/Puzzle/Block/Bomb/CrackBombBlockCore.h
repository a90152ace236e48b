#pragma once

#include "Classes/Battle/Puzzle/Block/Bomb/BlastBlockCore.h"

// A bomb that bursts with the chain that it is in. While the finger rests on the chain, it shows its reach.
class CrackBombBlockCore : public BlastBlockCore {
public:
    using BlastBlockCore::BlastBlockCore;
    bool init() override;
    void crack() override;
    void burst() override;
    void startCrackPreview() override;
    void endCrackPreview() override;
    int playChangeBombRangeEffect() override;  // whether there is one
    void onUpdateBlockStatus() override;

    void setGrayOut(bool on) override;
    void setDisBomb(bool on) override;
    void setDarkOut(bool on) override;
    void setBlockFrozen(bool on) override;
    void onCrackFrozen() override;
    engine::Sprite* createBlockSprite() override;
    engine::Sprite* createGrayOutSprite() override;
    engine::Sprite* createDisBombSprite() override;

private:
    void play(const char* timeline);
    void updateVisibility();

    bool isGray = false, isDark = false, isSealed = false;  // an overlay takes the layer's place
};
