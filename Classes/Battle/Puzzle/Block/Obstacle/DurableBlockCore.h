#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"

#include <string>

namespace engine {
class Label;
}

// A large panel behind a lock: the block value is the number of hits that it still stands.
class DurableBlockCore : public ObstacleBlockCore {
public:
    using ObstacleBlockCore::ObstacleBlockCore;
    bool init() override;
    void burst() override;
    void onChangedNextBlock(BlockType next) override;
    void onChangeBlockAnimationEnd() override;
    void setBlockFrozen(bool on) override;
    void onCrackFrozen() override;
    void onCrackDurable() override;
    void setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) override {}
    bool shouldShowBreakablePreview() override { return BlockCoreBase::shouldShowBreakablePreview(); }
    engine::Sprite* createBlockSprite() override;
    void initBlockSprite() override {}
    void addCrackSprite() override { crackSprite = addGlow(); }

    virtual void showPanelCount();
    virtual void endTimelineCallback(const std::string& name);  // the lock opens in two steps

private:
    void updateTimeline(int count);
    void showStandingLook();
    void playStep(const std::string& name);
    void writeCount();

    engine::Label* whiteLabel = nullptr;
    engine::Label* redLabel = nullptr;
    engine::Sprite* crackSprite = nullptr;  // a child
    RefPtr<UILayer> panelLayer;             // null when its file is missing
};
