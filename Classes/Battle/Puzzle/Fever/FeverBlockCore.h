#pragma once

#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

// A panel of the fever board: coloured, with a unit's face, or a bomb. One touch breaks it.
class FeverBlockCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    bool init() override;
    void crack() override {}
    void burst() override;
    void setGrayOut(bool on) override;
    void setDisBomb(bool) override {}
    void setDarkOut(bool) override {}

    virtual void startBurstAnimation();
    virtual void updateState();

private:
    void showPicture(const std::string& frame);
    void showLayer(UILayer* layer);
    void playBurstSound();
    Node* createGrayOutSpriteCP();
    static void setGrayCP(Node* node);

    UILayer* feverLayer = nullptr;  // a child, in place of a picture
    FeverBlockType feverBlockType = FeverBlockType::None;
};
