#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

// Takes all panels of its colour along. When its chain bursts it is only armed: as a RemainColorBreak panel
// it waits until the board sets it off, and then strikes one panel after the other.
class ColorBreakBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    ~ColorBreakBlockCore() override;

    // One unit has a look of its own for this.
    static bool isPalvestrinActing();

    bool init() override;
    void crack() override;
    void burst() override;
    void startCrackPreview() override;
    void endCrackPreview() override;
    void onEmitLaserEffect() override;  // it begins to strike

    void setGrayOut(bool) override {}
    void setDisBomb(bool) override {}
    void setEnhanced(bool) override {}
    void setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) override {}
    void showUnDispanelEffect() override {}
    void setDarkOut(bool on) override;
    void setBlockFrozen(bool on) override;
    void onCrackFrozen() override;
    engine::Sprite* createBlockSprite() override;
    engine::Sprite* createGrayOutSprite() override;

private:
    bool isArmed() const { return block->getBlockType() == BlockType::RemainColorBreak; }
    bool isShown() const { return colorBreakLayer && colorBreakLayer->isVisible(); }
    bool canPreview();
    void moveToBoard(UILayer* layer);  // where the panel lies
    void strikeFromBoard(const char* timeline);
    bool readPalvestrin();
    void playPalvestrin(const char* timeline);  // nothing unless that unit acts
    void endPalvestrin();

    // Children, or on the board while it strikes.
    RefPtr<UILayer> colorBreakLayer, palvestrinLayer;
};
