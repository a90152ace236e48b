/*
 * Three dialogs that ask for a player name share one course: OK doesn't close at once but checks
 * the name here and sends it off, and the dialog closes when the rename has succeeded. The usual
 * path has the server check the name first and then renames to the text that came back. The
 * variants for the tutorial and for a forced change alter the layout, the buttons or the way out.
 * The loading hold lasts across both requests, which keeps further answers out.
 */
#include "Classes/View/Setting/RenameDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Setting/TextField.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"

namespace {

constexpr const char* kLayout = "View/Menu_NameChangeDialog.ccbi";

}  // namespace

bool RenameDialogLayer::build(const engine::Color4B& background) {
    if (!build(background, kLayout)) return false;
    say("message", "MESSAGE_INFO");
    return true;
}

bool RenameDialogLayer::build(const engine::Color4B& background, const char* layoutFile) {
    constexpr int kLongest = 12;
    if (!buildFrame({"RenameDialogLayer", layoutFile}, background)) return false;
    keeper = RenameKeeper::create();
    keeper->setDelegate(this);
    name = addTextField(options->GetUIComponent("username"), text("PLACE_HOLDER"), kLongest);
    name->setDelegate(this);
    return true;
}

void RenameDialogLayer::editBoxEditingDidEnd(engine::EditBox* box) {
    box->setText(Quorvane::String::eliminateControlCharacters(box->getText()));
}

bool RenameDialogLayer::allows(ButtonID button) {
    if (button != OK) return true;
    name->closeKeyboard();
    const std::string wanted = name->getText();
    if (!keeper->isNameValid(wanted)) {
        showOKDialog(text("INVALID_NAME"), nullptr);
    } else if (ChatNGWordModel::isNG(wanted)) {
        showOKDialog(text("NG_NAME"), nullptr);
    } else {
        loading = LoadingLayer::hold(this);
        submit(wanted);
    }
    return false;
}

// The server may have put the name in order.
void RenameDialogLayer::successApiNameCheck(bool isAllowed, const std::string& checked) {
    if (isAllowed) return keeper->rename(checked);
    loading = nullptr;
    showOKDialog(text("INVALID_NAME"), nullptr);
}

void RenameDialogLayer::successRename() {
    loading = nullptr;
    pushButtonToClose(OK);
}

void RenameDialogLayer::failRename(int code) {
    giveUp(loading, code);
}

// ---- The first name ----

TutorialRenameDialogLayer* TutorialRenameDialogLayer::showDialog(Callback named) {
    auto* dialog = show<TutorialRenameDialogLayer>({255, 255, 255, 204});
    // Set after the dialog is up, so build can't rely on it; show gives null if building failed.
    if (dialog) dialog->named = std::move(named);
    return dialog;
}

bool TutorialRenameDialogLayer::build(const engine::Color4B& background) {
    // The overload with a layout leaves out the usual message, so this one can set its own.
    if (!RenameDialogLayer::build(background, kLayout)) return false;
    say("message", "MESSAGE_TUTORIAL");
    name->setText(text("TUTORIAL_DEFAULT_NAME"));
    // The back key closes without asking allows, so it would be a way around the name check.
    setBackKeyEnabled(false);
    return true;
}

void TutorialRenameDialogLayer::showButtons() {
    setDialogType(DialogType::OK, text("OK_TUTORIAL"), "", "");
}

void TutorialRenameDialogLayer::editBoxEditingDidBegin(engine::EditBox* box) {
    // Just the untouched proposal is cleared; a name the player has typed stays for further
    // editing.
    if (box->getText() != text("TUTORIAL_DEFAULT_NAME")) return;
    box->setText("");
    box->hideDisplayLabel();
}

void TutorialRenameDialogLayer::closed(ButtonID button) {
    if (named) named(this, button);
}

// ---- Another name, please ----

bool ForcedRenameDialogLayer::build(const engine::Color4B& background) {
    if (!RenameDialogLayer::build(background, "View/Menu_ForcedNameChangeDialog.ccbi")) return false;
    setBackKeyEnabled(false);
    return true;
}

bool ForcedRenameDialogLayer::allows(ButtonID button) {
    if (button == OK) return RenameDialogLayer::allows(button);
    // Cancel works once the player's present name passes the word list; the text in the field
    // doesn't count.
    if (!ChatNGWordModel::isNG(My::player()->getName())) return true;
    showOKDialog(text("INVALID_NAME"), nullptr);
    return false;
}
