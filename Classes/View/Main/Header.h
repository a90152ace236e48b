#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class MultiColorLabel;
}

// The bar above every screen: the player's name, rank, energy and currencies, and the ways to shop and
// energy. It redraws itself when the player's record says what has changed.
class Header : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    class RankDialog;

    // That of the newest main scene, null without one.
    static Header* getInstance();

    bool init() override;  // false without its layout
    void onEnter() override;
    void onExit() override;

    // It slides.
    void setVisible(bool visible) override;
    void setVisible(bool visible, bool animated);
    // What was last asked for, also while it slides.
    bool isVisible() const override { return wantsVisible; }
    // Under the cover its buttons do nothing.
    void setVisibleGrayout(bool visible);

    // One part each. Without a player they leave it as it is.
    void updateName();
    void updateBit();
    void updatePolygon();
    void updateRank();
    void updateEnergy();
    void updateShopVisible();
    void updateRanking();

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void fillGauge(Node* gauge, float share, float delaySeconds);
    bool showRank(Touch* touch);
    void recoverEnergy();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Node *energyGauge = nullptr, *rankGauge = nullptr;
    Quorvane::MultiColorLabel* ranking = nullptr;
    float energyShare = 0;
    bool wantsVisible = true;
};
