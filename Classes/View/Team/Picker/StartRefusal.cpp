/*
 * Turns the code of a refused start into the dialog that fits it: a helper who is already in the
 * team, a full folder, or the general failure for the rest.
 */
#include "Classes/View/Team/Picker/StartRefusal.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"

void showStartRefusal(int code) {
    constexpr int kHelperInTeam = 2004, kFolderFull = 2003, kFolderFullToo = 2906;
    if (code == kHelperInTeam) {
        DialogLayer::showOKDialog(
            Quorvane::Localized::textOf("TeamPickerView", "ERROR_HELPER_ALREADY_IN_TEAM"), nullptr);
    } else if (code == kFolderFull || code == kFolderFullToo) {
        // The dialog may fail to open, and only an open one can be given its close button.
        if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false))
            dialog->setCloseButtonVisible(true);
    } else {
        showFailure(code);
    }
}
