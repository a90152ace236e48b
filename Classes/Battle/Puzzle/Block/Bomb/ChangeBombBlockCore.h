#pragma once

#include "Classes/Battle/Puzzle/Block/Bomb/ResonanceBlockCore.h"

// The panel of a long chain that stays: when it bursts it becomes a crash panel. While the finger rests on
// the chain, it shows which one.
class ChangeBombBlockCore : public ResonanceBlockCore {
public:
    using ResonanceBlockCore::ResonanceBlockCore;
    void burst() override;
    void startCrackPreview() override;
    void endCrackPreview() override;
    void updateState() override;
    void startResonanceAnimation() override;

    // Overlays for plain panels don't show on the crash panel.
    void setGrayOut(bool on) override { ResonanceBlockCore::setGrayOut(on && !previewBombLayer); }
    void setDisBomb(bool on) override { ResonanceBlockCore::setDisBomb(on && !previewBombLayer); }
    void setEnhanced(bool on) override { ResonanceBlockCore::setEnhanced(on && !previewBombLayer); }
    void setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) override {}
    void setDarkOut(bool on) override;
    engine::Sprite* createDarkOutSprite() override;

private:
    void removePreview();
    void showStatuses();

    UILayer* previewBombLayer = nullptr;  // a child
    int localZBefore = 0;                 // the preview lies above its neighbours
};
