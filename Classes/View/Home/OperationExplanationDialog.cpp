#include "Classes/View/Home/OperationExplanationDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "libs/framework/UI/UILayer.h"

// Not announced as other dialogs are: the team would go back to its place.
MyPageView::OperationExplanationDialog* MyPageView::OperationExplanationDialog::show() {
    MainScene* scene = MainScene::currentScene();
    auto* dialog = scene ? engine::make<OperationExplanationDialog>() : nullptr;
    if (dialog) scene->showModal(dialog);
    return dialog;
}

bool MyPageView::OperationExplanationDialog::init() {
    constexpr int kAheadOfTheTeam = -110;
    if (!open("View/MagnifiedView_Operation_Vertical.ccbi")) return false;
    setFixedPriority(kAheadOfTheTeam);
    layout->whenTapped("close_button", [this] { leave(); });
    return true;
}
