#pragma once

#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"

// What most obstacles have in common: statuses that seal, hide or strengthen colours don't show on them, and
// they vanish without a sound.
class ObstacleBlockCore : public NormalBlockCore {
public:
    using NormalBlockCore::NormalBlockCore;

    void vanish() override { BlockCoreBase::vanish(); }
    void startCrackPreview() override;
    engine::Sprite* createBlockStatusSprite() override { return nullptr; }
    void setGrayOut(bool) override {}
    void setDisBomb(bool) override {}
    void setDarkOut(bool) override {}
    void setEnhanced(bool) override {}
    void showUnDispanelEffect() override {}
    bool shouldShowBreakablePreview() override;  // whether a tap or a blast would break it now

protected:
    engine::Sprite* addGlow();  // a bright copy of the picture as it is now
    // A layout at the panel's centre. Null: nothing.
    void addLayer(UILayer* layer);
};
