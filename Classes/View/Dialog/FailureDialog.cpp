#include "Classes/View/Dialog/FailureDialog.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"

#include <utility>

// Stand-in: a full unit folder (2003) has a dialog of its own, which can make room.
void showFailure(int code, std::function<void()> then) {
    auto closed = [then](auto*, auto) {
        if (then) then();
    };
    if (!DialogLayer::showOKDialog(Quorvane::Localized::textOf(code), closed) && then) then();
}
