/*
 * Opens a text box for a team's name, checks what was typed when a button is pressed, and passes
 * the name on after OK.
 */
#include "Classes/View/Team/Formation/TeamNameDialog.h"

#include "Classes/View/Dialog/TextBoxDialogLayer.h"
#include "Classes/models/Chat/ChatNGWordModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"

void askForTeamName(const char* section, const std::function<void(const std::string& name)>& named) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    constexpr int kLongest = 10;
    using Dialog = Quorvane::DialogLayerBase;
    // The functions may run after this call has returned, so they hold copies. section is copied
    // as a bare pointer and must stay valid until then.
    auto text = [section](const char* key) { return Quorvane::Localized::textOf(section, key); };
    auto isFine = [text](Dialog*, Dialog::ButtonID button, const std::string& name) {
        // Cancelling needs no valid name.
        if (button != Dialog::OK) return true;
        const bool hasPictures = Quorvane::StringUtil::hasEmoji(name.c_str());
        if (!hasPictures && !ChatNGWordModel::isNG(name)) return true;
        // Pictures are tested first, so a name with both faults gets the message about pictures.
        DialogLayer::showOKDialog(text(hasPictures ? "INVALID_PARTY_NAME" : "NG_PARTY_NAME"), nullptr);
        return false;
    };
    auto answered = [named](Dialog*, Dialog::ButtonID button, const std::string& name) {
        if (button == Dialog::OK) named(name);
    };
    TextBoxDialogLayer::showExtensionDialog(text("CHANGE_PARTY_NAME"), answered, isFine, kVeil,
                                            "View/Unit_Formation_Changename.ccbi", kLongest);
}
