#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

class GiftItemModel;

// Shows one reward with its name until the player closes it.
class RewardDialogLayer : public LayoutDialog {
public:
    // Null when there is no dialog; nobody is called then.
    static RewardDialogLayer* show(GiftItemModel* reward, std::function<void()> onClosed);
    bool init(GiftItemModel* reward, std::function<void()> onClosed);

private:
    void backPressed() override { leave(onClosed); }

    std::function<void()> onClosed;
};
