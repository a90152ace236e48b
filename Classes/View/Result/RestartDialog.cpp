#include "Classes/View/Result/RestartDialog.h"

#include "Classes/View/Result/TutorialBattleResultWeaponView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/Text/Localized.h"

BattleResultWeaponView::RestartDialog* BattleResultWeaponView::RestartDialog::show(const Chosen& chosen,
                                                                                   Node* owner) {
    RestartDialog* dialog = TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor
                                ? engine::make<TutorialBattleResultWeaponView::TutorialRestartDialog>(chosen)
                                : engine::make<RestartDialog>(chosen);
    if (dialog) dialog->DialogLayerBase::show(nullptr, owner);
    return dialog;
}

bool BattleResultWeaponView::RestartDialog::init(const Chosen& chosen) {
    if (!open("View/Common_UI_Dialog_QuestRetry.ccbi")) return false;
    callback = chosen;
    for (const char* button : {"RetryNoChange", "RetryChange", "NextButton"})
        layout->whenTapped(button, [this, button] { tapped(button); });
    layout->setText("lab_Retry", Quorvane::Localized::textOf("BattleResultWeaponView", "RETRY"));
    return true;
}
