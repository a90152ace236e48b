/*
 * Makes and shows a dialog with OK and Cancel over a set of units and a message, and passes the
 * pressed button to the caller's callback. showDialog returns null when the dialog can't be made.
 */
#include "Classes/View/Unit/Awakening/ConfirmDialog.h"

#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"

using Dialog = UnitAwakeningView::ConfirmDialog;

Dialog* Dialog::showDialog(const Vector<UnitModel*>& units, const std::string& message,
                           const Answered& answered) {
    auto* dialog = engine::make<ConfirmDialog>(units, message, answered);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OKCancel);
    dialog->show();
    return dialog;
}

bool Dialog::init(const Vector<UnitModel*>& units, const std::string& message, const Answered& answered) {
    constexpr UnitRows kUnits{5, Size(75, 75), 0.75f, 375, 75, 150};
    // Copies the callback, since the answer comes after showDialog has returned. An empty one is
    // allowed and simply not called.
    auto report = [answered](DialogLayerBase*, ButtonID button) {
        if (answered) answered(button);
    };
    if (!DialogLayer::init("", nullptr, nullptr, report)) return false;
    setCloseButtonVisible(false);
    setBackgroundColor(engine::Color4B(255, 255, 255, 204));
    setContent(dialogUnitsAndText(ThumbnailViewModel::createViewModelsFrom(units), kUnits, message));
    return true;
}
