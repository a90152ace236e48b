// Accounts that come from another device.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Title/ReturningPlayerFlow.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TitleView", key);
}

// Fills the placeholder with an input box of the same size, centred in it. The placeholder's size
// must therefore be set already, as it is once the layout has been read.
engine::EditBox* addBox(Node* place) {
    constexpr engine::Color3B kInk(65, 66, 88);
    // Longer input isn't accepted, for the id and the passcode alike.
    constexpr int kLongest = 12;
    auto* box = engine::EditBox::create(place->getContentSize(),
                                        engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    box->setFont("00_common/FZY3B--B51-0.ttf", 22);
    box->setFontColor(kInk);
    box->setInputMode(engine::EditBoxInputMode::singleLine);
    box->setReturnType(engine::EditBoxReturnType::done);
    box->setMaxLength(kLongest);
    box->setPosition(Vec2(place->getContentSize() / 2));
    place->addChild(box);
    return box;
}

}  // namespace

void TitleView::askForTransfer() {
    // The first button leads to the codes, the second to the sign-in; the close button, shown
    // below, leads to neither.
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) takeover();
        if (button == DialogLayer::Button2) old_takeover();
    };
    DialogLayer* dialog =
        DialogLayer::showTwoButtonDialog(text("TRANSFER"), text("TRANSFER_BY_CODE"),
                                         text("TRANSFER_BY_SIGN_IN"), engine::whileAlive(this, answered));
    if (dialog) dialog->setCloseButtonVisible(true);
}

// ---- By codes ----

void TitleView::takeover() {
    // Builds the form first and the dialog around it afterwards. The answer is only sent from
    // here; it comes back through successTakeover() or failTakeover().
    UILayer* content = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Menu_TakeoverInputDialog.ccbi");
    if (!content) return;
    // The answer captures both boxes by RefPtr, so their texts can still be read when the button
    // is pressed, whatever has become of the form by then.
    RefPtr<engine::EditBox> id = addBox(content->GetUIComponent("id_anchor"));
    RefPtr<engine::EditBox> passcode = addBox(content->GetUIComponent("password_anchor"));
    passcode->setInputFlag(engine::EditBoxInputFlag::password);
    // Labels of this name become two points smaller, 24 turning into 22; nodes of another kind are
    // left alone.
    for (Node* node : content->GetUIComponentAtAllArray("message")) {
        if (auto* label = dynamic_cast<engine::Label*>(node))
            label->setSystemFontSize(label->getSystemFontSize() - 2);
    }
    auto answered = [this, id, passcode](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        // Held in the member so that the loading layer outlasts this callback; the result of the
        // request releases it.
        loading = LoadingLayer::hold(this);
        titleKeeper->takeover(id->getText(), passcode->getText());
    };
    // The dialog has no text of its own, since the form takes its place.
    DialogLayer* dialog = DialogLayer::showOKCancelDialog("", engine::whileAlive(this, answered));
    if (dialog) dialog->setContent(content);
}

void TitleView::successTakeover() {
    loading = nullptr;
    DialogLayer::showOKDialog(text("TAKEOVER_COMPLETE"), nullptr);
    // Doesn't wait for the dialog to be closed: the flow is ready for the next tap at once.
    waitForTapOfNewPlayer();
}

void TitleView::failTakeover(int code) {
    constexpr int kCantStore = -9999;
    // Other failures are left to giveUp(), which gets the hold on the loading layer along with the
    // code.
    if (code != kCantStore) return giveUp(loading, code);
    loading = nullptr;
    // Nothing follows the message here, whereas failInitApplication() begins the title again for
    // the same code.
    sayDeviceIsFull([] {});
}

void TitleView::waitForTapOfNewPlayer() {
    // Replaces the flow that belonged to the player before the transfer. From here on moveToNext()
    // passes taps to the new one.
    loginFlow = engine::make<LoginFlow>(this);
}

// ---- By the platform's sign-in ----

void TitleView::old_takeover() {
    // The only button of the waiting dialog means giving up, so the pointer is cleared and the
    // keeper is told to stop.
    auto waited = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID) {
        takeoverDialog = nullptr;
        titleKeeper->old_cancelTakeover();
    };
    auto answered = [this, waited](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return;
        // The dialog is stored before the inquiry begins, so that closeTakeoverDialog() finds it
        // however soon the answer comes.
        takeoverDialog = DialogLayer::showOneButtonDialog(
            text("OLD_LOGIN_DESCRIPTION"), text("OLD_LOGIN_CANCEL"), engine::whileAlive(this, waited));
        titleKeeper->old_inquireTakeover();
    };
    DialogLayer* dialog = DialogLayer::showCustomButtonDialog(
        text("OLD_TAKEOVER_CONFIRM"), Quorvane::localizedPicture("00_common/btn_google_signin.png"),
        engine::whileAlive(this, answered));
    if (dialog) dialog->setCloseButtonVisible(true);
}

void TitleView::closeTakeoverDialog() {
    // Already null when the player has cancelled; then there is nothing to close.
    if (DialogLayer* dialog = takeoverDialog) dialog->close();
    takeoverDialog = nullptr;
}

void TitleView::old_successInquireTakeover() {
    // The waiting dialog goes before the question comes, so that the two don't lie on top of each
    // other.
    closeTakeoverDialog();
    askForSavedPlayer();
}

// Twice, when somebody has played here.
void TitleView::askForSavedPlayer() {
    // Shared by both ways to a yes: directly when nobody has played here, or after the second
    // question.
    auto replace = [this] {
        loading = LoadingLayer::hold(this);
        titleKeeper->old_takeover();
    };
    auto confirmed = [replace](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) replace();
    };
    auto answered = [replace, confirm = engine::whileAlive(this, confirmed)](Quorvane::DialogLayerBase*,
                                                                             DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return;
        // An empty name means that no player has been set up on this device, so nothing would be
        // overwritten and the second question is left out.
        if (My::player()->getName().empty()) return replace();
        DialogLayer::showYesNoDialog(text("OLD_TAKEOVER_CONFIRM_OVERWRITE"), confirm);
    };
    // Needs an inquiry that has succeeded, for it is then that the keeper has a saved player to
    // give.
    const PlayerModel* saved = titleKeeper->old_getSavedPlayer();
    DialogLayer::showYesNoDialog(
        Quorvane::String::format(Quorvane::MultiColorLabel::withoutMarkup(saved->getName()),
                                 Quorvane::Number::toString(saved->getRank()),
                                 text("OLD_TAKEOVER_CONFIRM_PLAYERDATA")),
        engine::whileAlive(this, answered));
}

void TitleView::old_failInquireTakeover(int code) {
    // These two are ordinary outcomes with their own texts: 9901 says that no saved player was
    // found, 9902 that the sign-in failed. Anything else is shown as a general failure.
    constexpr int kNotFound = 9901, kNotSignedIn = 9902;
    closeTakeoverDialog();
    if (code != kNotFound && code != kNotSignedIn) return showFailure(code);
    DialogLayer::showOKDialog(
        text(code == kNotFound ? "OLD_TAKEOVER_NOT_FOUND" : "OLD_TAKEOVER_AUTHENTICATE_FAILED"), nullptr);
}

void TitleView::old_successTakeover() {
    // Ends like a transfer by codes: the hold is released, the player is told, and a fresh flow
    // waits for the tap.
    loading = nullptr;
    DialogLayer::showOKDialog(text("OLD_TAKEOVER_COMPLETE"), nullptr);
    waitForTapOfNewPlayer();
}
