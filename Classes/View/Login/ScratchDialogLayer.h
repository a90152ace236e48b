#pragma once

#include "Classes/Keeper/Home/RewardKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <functional>
#include <memory>
#include <string>

class ScratchModel;

// The scratch bonus: a card that may be drawn for bits three times a day. The draw opens five boxes, of which
// the player picks one.
class ScratchDialogLayer : public DialogLayer, public RewardKeeper::Delegate {
public:
    class ScratchRewardDialogLayer;  // the boxes: ScratchRewardDialogLayer.h
    using Completion = std::function<void()>;

    // `drawn` runs once a reward has been seen. Null when there is no card today; the player has been told.
    static ScratchDialogLayer* showDialog(const Completion& drawn);
    // When the player may draw again; who never has may do so now.
    static Quorvane::DateTime nextDraw();

    bool init(const Completion& drawn);
    std::string getViewId() const override { return "ScratchDialogLayer"; }
    void onKeyReleased(engine::KeyCode key, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void showWindow(bool isAvailable);
    void setEnabledScratchButton(bool enabled);
    void getScratchReward();
    void successReceiveReward() override;
    void failReceiveReward(int code) override;

    Drelm::Framework::UI::UILayer* contentLayer = nullptr;
    Completion completion;
    int scratchId = 0, heldBits = 0, usedBits = 0;
    RefPtr<RewardKeeper> keeper;
    std::shared_ptr<void> loading;
};
