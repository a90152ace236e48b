#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

// The plain coloured panel, and the steps in which most obstacles crack and burst too.
class NormalBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    ~NormalBlockCore() override;

    bool init() override;
    void crack() override;  // from Idle only
    void burst() override;  // from Cracked only; BurstEnd when it returns
    void vanish() override;
    void startCrackPreview() override;
    void endCrackPreview() override;

    virtual void initBlockSprite();
    virtual void updateState();  // one step further, up to BurstEnd
    virtual void addCrackSprite();
    virtual void startBurstAnimation();
    virtual void startVanishAnimation();

    // The marker over a panel that heals an enemy. It lies on the board.
    void addColorGainAnimation();
    static float getBurstAnimationScale(int chainLength);  // nobody calls it yet

protected:
    engine::Sprite* crackPreviewSprite = nullptr;  // a brighter copy on the picture, once it was needed
    RefPtr<UILayer> colorGainLayer;

private:
    engine::Sprite* addBrightCopy();
    void showColorGain();
};
