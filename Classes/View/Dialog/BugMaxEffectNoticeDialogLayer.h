#pragma once

#include "Classes/View/Dialog/StandInDialog.h"
#include "Classes/View/Main/StandInView.h"
#include "platform/engine/Names.h"

class BugmaxEffectModel;

// Which effects the player's units with all their bugs have brought.
// Stand-in: only its name shows.
class BugMaxEffectNoticeDialogLayer : public DialogLayer {
public:
    // Stand-in: only its name shows. The announcement, a screen of its own; the function runs when it is
    // over.
    class BugMaxEffectNoticeAnimationView : public StandInView {
    public:
        static BugMaxEffectNoticeAnimationView* create(std::function<void()> finished);
        std::string getViewId() const override {
            return "BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView";
        }
        void onExit() override;

    private:
        std::function<void()> finished;
    };

    // One of the two functions runs: the player wants to see the list of effects, or doesn't.
    static BugMaxEffectNoticeDialogLayer* showDialog(const Vector<BugmaxEffectModel*>& effects,
                                                     std::function<void()> detail,
                                                     std::function<void()> closed) {
        return showStandInDialog<BugMaxEffectNoticeDialogLayer>("BugMaxEffectNoticeDialogLayer", nullptr,
                                                                [closed](auto*, auto) {
                                                                    if (closed) closed();
                                                                });
    }
};
