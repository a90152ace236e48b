// What Start asks before anything is sent.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

}  // namespace

// Stand-in: keys and daily limits are the server's to refuse; the Part asks about them here.
bool TeamPickerView::canStart() {
    if (downloadResourceRequired()) return false;
    TeamModel* team = shownTeam();
    if (!team->getLeader()) {
        DialogLayer::showOKDialog(text("ERROR_EMPTY_PARTY"), nullptr);
        return false;
    }
    if (keeper->isHelperInTeam()) {
        DialogLayer::showTwoButtonDialog(
            text("ERROR_HELPER_ALREADY_IN_TEAM"), text("CAPTION_GOTO_CHANGE_HELPER"), text("CAPTION_CLOSE"),
            [battle = RefPtr<BattleInformationModel>(battle())](auto*, DialogLayer::ButtonID button) {
                if (button == DialogLayer::Button1) goBackToHelpers(battle);
            });
        return false;
    }
    StageModel* stage = keeper->getSelectedStage();
    FriendModel* helper = keeper->getHelper();
    Vector<UnitModel*> refused;
    for (int i = 0; i < 4 && stage; ++i) {
        UnitModel* unit = i < 3 ? team->getUnit(i) : helper ? helper->getHelper() : nullptr;
        if (unit && !stage->canEntry(unit)) refused.pushBack(unit);
    }
    if (!refused.empty()) showEntryRestriction(refused, stage);
    return refused.empty();
}
