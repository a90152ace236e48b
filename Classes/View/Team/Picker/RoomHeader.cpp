// Beside the caption of a common battle: a host says whom he lets into his room, a guest by which password he
// looks for one. Both are kept for the next time.
#include "Classes/View/Coop/RoomFilterDialogLayer.h"
#include "Classes/View/Coop/RoomPasswordDialogLayer.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"

using Store = TemporaryStoreModel;

namespace {

// Value and switch are kept under separate keys, so switching off doesn't lose the password or the
// filter.
constexpr const char *kPassword = "ROOM_PASSWORD", *kPasswordOn = "ROOM_PASSWORD_ENABLED",
                     *kFilter = "ROOM_FILTER_DATA", *kFilterOn = "ROOM_FILTER_ENABLED";
constexpr engine::Color4B kVeil(255, 255, 255, 204);

std::string password() {
    return Store::getStringForKey(kPassword, "");
}

// Friends enter by the password.
bool isFilterForFriends() {
    const Store* filter = Store::create(kFilter);
    return filter && engine::lookup(filter->getValueAsMap(), "filter_near_friend").asBool();
}

}  // namespace

void TeamPickerView::initRoomHeader() {
    const bool isPublic = battle()->getInvitationMode() == BattleInformationModel::InvitationMode::Public;
    // In other modes coopHeader stays null, which is how showRoomSwitch() knows that there is
    // nothing to draw.
    if (battle()->getConnectionMode() != RTC::Hosted || !isPublic) return;
    coopHeader = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isGuest() ? "View/Quest_Watchwords.ccbi" : "View/Quest_MultiFilter.ccbi");
    if (!coopHeader) return;
    coopHeader->AddInputDelegate(isGuest() ? "passwordDialogBtn" : "filterDialogBtn", this);
    coopHeader->AddInputDelegate(isGuest() ? "passwordSwitchBtn" : "filterSwitchBtn", this);
    initRoomPassword(!isGuest());
}

void TeamPickerView::initRoomPassword(bool isHost) {
    // A stored password that fails the check is dropped together with both switches and the
    // filter, because a filter for friends relies on that password. An empty one means none was
    // chosen and leaves the rest alone.
    if (!password().empty() && !TeamPickerKeeper::isPasswordValid(password())) {
        Store::setStringForKey(kPassword, "");
        Store::setBoolForKey(kPasswordOn, false);
        Store::setBoolForKey(kFilterOn, false);
        Store::deleteFromDB(kFilter);
    }
    // A host needs the password only while his filter is on and lets friends in. With the filter
    // on for others, isOn is false and the battle gets an empty password. A guest whose switch is
    // off still hands over his password, only not enabled.
    const bool isOn = isHost ? Store::getBoolForKey(kFilterOn, false) && isFilterForFriends()
                             : Store::getBoolForKey(kPasswordOn, false);
    battle()->setRoomPasswordEnabled(isOn);
    battle()->setRoomPassword(isOn || !isHost ? password() : "");
}

void TeamPickerView::showRoomSwitch() {
    if (!coopHeader) return;
    if (isGuest()) {
        coopHeader->setText("passwordNum", password());
        coopHeader->setText("passwordNumOff", password());
    }
    coopHeader->playTimeline(Store::getBoolForKey(isGuest() ? kPasswordOn : kFilterOn, false) ? "on" : "off");
}

// The order counts: the first two branches also catch a switch that has nothing stored behind it,
// so the last two can simply flip. False means that the tap was on none of these four buttons.
bool TeamPickerView::tapRoomHeader(const std::string& name) {
    // What was never chosen can't be switched on.
    if (name == "passwordDialogBtn" || (name == "passwordSwitchBtn" && password().empty()))
        askForPassword();
    else if (name == "filterDialogBtn" || (name == "filterSwitchBtn" && !Store::create(kFilter)))
        askForFilter();
    else if (name == "passwordSwitchBtn")
        switchRoomPassword(!Store::getBoolForKey(kPasswordOn, false));
    else if (name == "filterSwitchBtn")
        switchRoomFilter(!Store::getBoolForKey(kFilterOn, false));
    else
        return false;
    return true;
}

void TeamPickerView::switchRoomPassword(bool on) {
    // Stored before showRoomSwitch() runs, since that draws from the store and not from the
    // argument.
    Store::setBoolForKey(kPasswordOn, on);
    battle()->setRoomPasswordEnabled(on);
    showRoomSwitch();
}

void TeamPickerView::switchRoomFilter(bool on) {
    Store::setBoolForKey(kFilterOn, on);
    // Filter and password can differ. Switched on for others than friends, the filter is stored as
    // on, while the battle gets an empty password and the password switch goes off. The header
    // still shows "on", because for a host it follows the filter.
    const bool isForFriends = on && isFilterForFriends();
    battle()->setRoomPassword(isForFriends ? password() : "");
    switchRoomPassword(isForFriends);
}

void TeamPickerView::askForPassword() {
    // The pages are locked only if the dialog really opened, since nothing but its callback
    // unlocks them.
    if (RoomPasswordDialogLayer::showDialog({this, &TeamPickerView::passwordDialogTapped}, kVeil))
        setTeamViewsEnabled(false);
}

void TeamPickerView::passwordDialogTapped(Quorvane::DialogLayerBase* dialog, DialogLayer::ButtonID button) {
    // Before the button is looked at, so that closing without OK frees the pages too.
    setTeamViewsEnabled(true);
    if (button != DialogLayer::OK) return;
    const std::string typed = static_cast<RoomPasswordDialogLayer*>(dialog)->getInputedRoomPassword();
    // Nothing has been written yet: after a bad entry the earlier password and its switch stay as
    // they were.
    if (!TeamPickerKeeper::isPasswordValid(typed)) {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("TeamPickerView", "ROOM_PASSWORD_INVALID"),
                                  nullptr);
        return;
    }
    Store::setStringForKey(kPassword, typed);
    battle()->setRoomPassword(typed);
    switchRoomPassword(true);
}

void TeamPickerView::askForFilter() {
    if (RoomFilterDialogLayer::showDialog({this, &TeamPickerView::filterDialogTapped}, kVeil))
        setTeamViewsEnabled(false);
}

// The dialog has kept what was chosen.
void TeamPickerView::filterDialogTapped(Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
    setTeamViewsEnabled(true);
    if (button != DialogLayer::OK) return;
    // Both values come from the store and not from the dialog, because the choice may have changed
    // either.
    battle()->setRoomPassword(password());
    battle()->setRoomPasswordEnabled(Store::getBoolForKey(kPasswordOn, false));
    showRoomSwitch();
}

void TeamPickerView::setTeamViewsEnabled(bool on) {
    // The cast relies on createPage() making nothing but TeamView pages.
    for (Node* page : ring->getPages()) static_cast<TeamView*>(page)->setEnabled(on);
}
