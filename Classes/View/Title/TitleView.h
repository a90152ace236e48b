#pragma once

#include "Classes/Keeper/Title/TitleKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/node/Layer.h"

#include <memory>

// The title: waits for a tap, and brings the player home.
// Stand-in: without menu, banners and downloads.
class TitleView : public engine::Layer,
                  public TitleKeeper::Delegate,
                  public Quorvane::HierarchicalScene::Delegate {
public:
    ~TitleView() override;
    bool init() override;
    void onEnter() override;

    bool canBack() override { return !leaves; }
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onTouchEnded(Touch* touch, Event* event) override { moveToNext(); }
    // As a tap does it; links that arrive here do so, too.
    void moveToNext();

private:
    void exitApplication();

    RefPtr<TitleKeeper> keeper;
    std::shared_ptr<void> loading;
    bool leaves = false;
};
