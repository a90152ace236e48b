#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Login/ScratchDialogLayer.h"

// Five boxes with one reward: whichever the player picks has it. Then he reads when the next draw comes.
class ScratchDialogLayer::ScratchRewardDialogLayer : public LayoutDialog {
public:
    // Null when there is nothing to show; nobody is called then.
    static ScratchRewardDialogLayer* showDialog(GiftItemModel* reward, const Completion& done);
    bool init(GiftItemModel* reward, const Completion& done);

private:
    void backPressed() override { canClose ? leave(completion) : sayCannotBack(); }
    void pick(int box);
    void revealed();
    void countDown();

    RefPtr<GiftItemModel> reward;
    Completion completion;
    bool isPicked = false, canClose = false;
};
