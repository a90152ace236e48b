#pragma once

#include "Classes/View/Home/MyPageView.h"
#include "platform/engine/node/Layer.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// Three frames that follow one another through a window. They go on by themselves until somebody touches
// them.
class MyPageView::Banners : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static Banners* create() { return engine::make<Banners>(); }
    bool init() override;  // false without its layout

    void updateImages();         // from the home controller's list
    void resetBannerPosition();  // each frame to its place
    void bannerSlideLeft(float = 0);
    void bannerSlideRight();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override { onTouchEnded(touch, event); }
    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnSwiped(Touch* touch, Node* node) override;

private:
    enum Place { Left, Center, Right, kPlaces };
    struct Frame {
        Node* node = nullptr;
        engine::Sprite* picture = nullptr;
    };

    void show(engine::Sprite* picture, int banner) const;
    void stopSliding();
    // All frames move on by one place; the one that leaves comes in again from the other side.
    void slide(bool toLeft);
    void openBanner() const;

    Drelm::Framework::UI::UILayer* stageLayer = nullptr;
    Frame frames[kPlaces];  // by the place that they have now
    Vec2 rest[kPlaces];
    int bannerIndex = 0;  // of the one in the middle
};
