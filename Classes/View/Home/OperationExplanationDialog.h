#pragma once

#include "Classes/View/Home/MyPageView.h"
#include "platform/engine/node/Layer.h"

// How fingers look at the team: a picture over the whole screen.
class MyPageView::OperationExplanationDialog : public engine::ColorLayer,
                                               public Drelm::Framework::UI::IUIInputDelegate {
public:
    static OperationExplanationDialog* show();  // null without its layout
    ~OperationExplanationDialog() override;
    bool init() override;
    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override { close(); }
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void close();

    UILayer* contentLayer = nullptr;
    RefPtr<engine::TouchListener> touchListener;
};
