#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"

// Paints the panels around it. When its chain bursts it is only armed: as a RemainPaint panel it waits until
// the board sets it off. The count-down says how far it reaches, the block value which colours it has.
class PaintBlockCore : public ObstacleBlockCore {
public:
    using ObstacleBlockCore::ObstacleBlockCore;
    bool init() override;
    void crack() override;
    void burst() override;
    void onChangeBlockAnimationEnd() override;
    void setDarkOut(bool on) override;
    void setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) override {}
    void onCrackVirus(bool cure) override;
    bool shouldShowBreakablePreview() override { return BlockCoreBase::shouldShowBreakablePreview(); }
    engine::Sprite* createBlockSprite() override;
    void initBlockSprite() override;
    void startBurstAnimation() override {}

private:
    bool isArmed() const { return block->getBlockType() == BlockType::RemainPaint; }

    UILayer* paintLayer = nullptr;  // a child
};
