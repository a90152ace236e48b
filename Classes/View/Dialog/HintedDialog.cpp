/*
 * Offers the guidances that fit the dialog's view id and the player's rank, by a tap on "hint" and
 * unasked on each entry, and looks them up anew each time, so that a change of rank in between
 * counts.
 */
#include "Classes/View/Dialog/HintedDialog.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/framework/UI/UILayer.h"

namespace {

Vector<GuidanceModel*> guidancesOf(const std::string& place) {
    return GuidanceModel::createFromDisplayPlace(place, My::player()->getRank());
}

}  // namespace

bool HintedDialog::open(const char* layoutFile) {
    if (!LayoutDialog::open(layoutFile)) return false;
    layout->whenTapped("hint", [this] { GuidanceDialogLayer::show(guidancesOf(getViewId()), false, 0); });
    return true;
}

void HintedDialog::onEnter() {
    LayoutDialog::onEnter();
    const auto help = guidancesOf(getViewId());
    // Without a guidance for this place and rank the button stays hidden.
    layout->setShown("hint", !help.empty());
    // Once the dialog stands, or it would lie on its help.
    scheduleOnce([help](float) { GuidanceDialogLayer::show(help, true, 0); }, 0, "HintedDialog::help");
}
