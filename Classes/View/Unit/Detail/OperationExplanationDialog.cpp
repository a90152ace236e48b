/*
 * Opens a dialog that explains the operations of the magnified view, moving each note beside its
 * words.
 */
#include "Classes/View/Unit/Detail/OperationExplanationDialog.h"

#include "libs/framework/UI/UILayer.h"

using Dialog = UnitDetailView::OperationExplanationDialog;

Dialog* Dialog::show() {
    auto* dialog = engine::make<OperationExplanationDialog>();
    // Without the base's name this would call the static show again, without end.
    if (dialog) dialog->DialogLayerBase::show();
    return dialog;
}

// Each note follows the words that it belongs to.
bool Dialog::init() {
    constexpr int kLines = 5;
    constexpr float kGap = 10;
    if (!open("View/MagnifiedView_Operation.ccbi")) return false;
    layout->whenTapped("close_button", [this] { leave(); });
    for (int line = 1; line <= kLines; ++line) {
        const Node* words = layout->GetUIComponent("operation" + std::to_string(line));
        // Words at 40 with a width of 120 put their note at 170.
        layout->GetUIComponent("operation_ex" + std::to_string(line))
            ->setPositionX(words->getPositionX() + words->getContentSize().width + kGap);
    }
    return true;
}
