/*
 * Sends the entered code to the server and stays open until it is accepted. OK is refused by
 * allows, which holds the loading layer and asks the keeper; success shows a message and then
 * closes, while a failure is handed to giveUp.
 */
#include "Classes/View/Setting/SerialCodeDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Setting/TextField.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/widget/EditBox.h"

bool SerialCodeDialogLayer::build(const engine::Color4B& background) {
    constexpr int kLongest = 9;
    if (!buildFrame({"SerialCodeDialogLayer", "View/Menu_SerialCodeDialog.ccbi"}, background)) return false;
    keeper = SerialCodeKeeper::create();
    keeper->setDelegate(this);
    code = addTextField(options->GetUIComponent("serialCode"), text("PLACE_HOLDER"), kLongest);
    code->setInputMode(engine::EditBoxInputMode::email);
    return true;
}

bool SerialCodeDialogLayer::allows(ButtonID button) {
    if (button != OK) return true;
    code->closeKeyboard();
    loading = LoadingLayer::hold(this);
    keeper->sendSerialCode(code->getText());
    return false;
}

void SerialCodeDialogLayer::successSendSerialCode() {
    loading = nullptr;
    // The message is a dialog of its own, so this one may be gone when it is answered; the wrapper
    // then drops the call.
    auto leave = engine::whileAlive(this, [this] { pushButtonToClose(OK); });
    showOKDialog(text("SUCCESS"), [leave](auto*, auto) mutable { leave(); });
}

void SerialCodeDialogLayer::failSendSerialCode(int reason) {
    giveUp(loading, reason);
}
