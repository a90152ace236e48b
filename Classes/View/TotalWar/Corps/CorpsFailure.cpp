/*
 * Shows the text for an error code in an OK dialog and runs the follow-up when it closes.
 */
#include "Classes/View/TotalWar/Corps/CorpsFailure.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"

void showCorpsFailure(int code, std::function<void()> then) {
    const auto closed = [then](auto*, auto) {
        if (then) then();
    };
    auto* dialog = DialogLayer::showOKDialog(Quorvane::Localized::textOf(code), closed);
    // Without a dialog the follow-up runs at once; `closed` ignores both arguments, so the null
    // does no harm.
    if (!dialog) return closed(dialog, DialogLayer::OK);
    dialog->setModal(false);
    dialog->setBackgroundColor({0, 0, 0, 0});
}
