#pragma once

#include "Classes/View/Shop/PurchaseView.h"

#include <functional>

// The same store over a battle, which rests below it.
class BattlePurchaseView : public PurchaseView {
public:
    static BattlePurchaseView* create(PurchaseKeeper* keeper, const engine::Color4B& background);
    bool init(PurchaseKeeper* keeper, const engine::Color4B& background);
    void onEnter() override { ViewBase::onEnter(); }
    bool onTouchBegan(Touch*, Event*) override { return true; }

    void close();
    // When the player has closed it; not when something else leads away.
    void setOnExitCallback(std::function<void()> callback) { closed = std::move(callback); }

protected:
    const char* getLayoutFile() const override { return "View/ScrollViewAnchor_withoutFooter.ccbi"; }
    engine::Color3B getNoticeColor() const override { return engine::Color3B::white; }
    void showCampaignBanner() override {}

private:
    std::function<void()> closed;
};
