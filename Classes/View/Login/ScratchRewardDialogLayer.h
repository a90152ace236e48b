#pragma once

#include "Classes/View/Login/ScratchDialogLayer.h"

// Five boxes with one reward: whichever the player picks has it. Then he reads when the next draw comes.
class ScratchDialogLayer::ScratchRewardDialogLayer : public engine::Layer,
                                                     public Drelm::Framework::UI::IUIInputDelegate {
public:
    // Null when there is nothing to show; nobody is called then.
    static ScratchRewardDialogLayer* showDialog(GiftItemModel* reward, const Completion& done);
    bool init(GiftItemModel* reward, const Completion& done);
    void onKeyReleased(engine::KeyCode key, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void close();

private:
    void pick(int box);
    void revealed();
    void countDown();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<GiftItemModel> reward;
    Completion completion;
    bool isPicked = false, canClose = false;
};
