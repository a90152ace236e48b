#include "Classes/View/Mission/TutorialMissionDialog.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

TutorialMissionDialog* TutorialMissionDialog::showTutorialComplete(std::function<void()> closed) {
    return show(false, std::move(closed));
}

TutorialMissionDialog* TutorialMissionDialog::showWelcome(std::function<void()> closed) {
    return show(true, std::move(closed));
}

TutorialMissionDialog* TutorialMissionDialog::show(bool isWelcome, std::function<void()> closed) {
    auto* dialog = engine::make<TutorialMissionDialog>(isWelcome, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show();
    return dialog;
}

bool TutorialMissionDialog::init(bool isWelcome, std::function<void()> whenClosed) {
    if (!open("View/Tutorial_Mission_Dialog_S.ccbi")) return false;
    closed = std::move(whenClosed);
    layout->setShown("tutorial_comp", !isWelcome);
    layout->setShown("welcome", isWelcome);
    layout->setShown("comp", false);
    layout->setText("message",
                    Quorvane::Localized::textOf("MissionView",
                                                isWelcome ? "MESSAGE_WELCOME" : "MESSAGE_TUTORIAL_COMPLETE"));
    layout->whenTapped("btn_close", [this] { backPressed(); });
    return true;
}
