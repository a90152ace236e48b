/*
 * Tells whether one of the lessons that need this dialog is running, and narrows the dialog to a
 * single named button after a short delay.
 */
#include "Classes/View/Dialog/TutorialCustomDialogLayer.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"

bool TutorialCustomDialogLayer::isNeeded() {
    switch (TutorialModel::getRunningFunction()) {
        case TutorialModel::Function::Accessor:
        case TutorialModel::Function::EquipAccessor:
        case TutorialModel::Function::LockQuest:
            return true;
        default:
            return false;
    }
}

// Once the dialog has grown to its size.
void TutorialCustomDialogLayer::allowOnly(const std::string& button) {
    constexpr float kGrowSeconds = 0.5f;
    // Kept in a member so that it lasts until the scheduled call. That call sets up the guided tap
    // first and drops this after, leaving no gap between the two.
    untilShown = TouchInterceptor::hold(this);
    auto point = [this, button](float) {
        GuidedTap::button(this, layout, button);
        untilShown = nullptr;
    };
    scheduleOnce(point, kGrowSeconds, "allow one button");
}
