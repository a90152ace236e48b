#pragma once

#include "Classes/Battle/Puzzle/Block/NormalBlockCore.h"

// Can't be broken. Once a turn it goes on to the next colour of its set, until its turns are over; some turn
// other panels into that colour. The block value holds the set and how it goes on.
class MagnetBlockCore : public NormalBlockCore {
public:
    using NormalBlockCore::NormalBlockCore;
    bool init() override;
    void crack() override;
    void startCrackPreview() override {}
    int onInvokeMagnet() override;
    void playTimeLine(const std::string& name, std::function<void()> done) override;
    void onChangeBlockEnd() override;
    engine::Sprite* createBlockSprite() override;
    engine::Sprite* createDarkOutSprite() override;
    void setDarkOut(bool on) override;
    void setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) override {}
    bool isValidMagnet() override;  // may act now; outside the magnets' phase it answers yes once

    virtual void updateBlockSprite();  // colour and turns

    BlockAttribute getNextAttribute() const;
    int getGenerateNum() const;  // panels that it turns each time
    static engine::Color3B getBlockColor(BlockAttribute attribute);

private:
    RefPtr<UILayer> magnetLayer;  // null when its file is missing
    bool validMagnet = false;
};
