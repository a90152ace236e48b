/*
 * Shows the given units with a text and passes the button that answers it on to the caller.
 */
#include "Classes/View/Unit/Folder/ConfirmDialog.h"

#include "Classes/View/Dialog/DialogParts.h"

using Dialog = UnitDisposalView::ConfirmDialog;

Dialog* Dialog::showDialog(const Vector<ThumbnailViewModel*>& units, const std::string& text,
                           const Answered& answered) {
    auto* dialog = engine::make<ConfirmDialog>(units, text, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OKCancel);
    dialog->show();
    return dialog;
}

bool Dialog::init(const Vector<ThumbnailViewModel*>& units, const std::string& text,
                  const Answered& answered) {
    constexpr UnitRows kUnits{5, Size(95, 95), 0.85f, 475, 0, 285};
    // Cancel is reported too, unlike in CollectivelySelectDialog, so the caller has to check the
    // button. The callback is copied, as the answer comes after init has returned.
    auto report = [answered](DialogLayerBase*, ButtonID button) {
        if (answered) answered(button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, report)) return false;
    setCloseButtonVisible(false);
    setBackgroundColor(engine::Color4B(255, 255, 255, 204));
    setContent(dialogUnitsAndText(units, kUnits, text));
    return true;
}
