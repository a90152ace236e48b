#include "Classes/View/Shop/AgeVerificationDialogLayer.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Quorvane::Localized;
using Quorvane::Number;

namespace {

enum { Child = 1, Youth, Grown };

std::string text(const char* key) {
    return Localized::textOf("AgeVerificationDialog", key);
}

}  // namespace

AgeVerificationDialogLayer* AgeVerificationDialogLayer::showDialog(Callback proceed, Callback stop) {
    auto* dialog = engine::make<AgeVerificationDialogLayer>(std::move(proceed), std::move(stop));
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK, Localized::textOf("DialogLayer", "BUTTON_CLOSE"), "", "");
    dialog->show();
    return dialog;
}

bool AgeVerificationDialogLayer::init(Callback proceed, Callback stop) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    auto* choice = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Shop_AgeVerificationDialog.ccbi");
    if (!choice) return false;
    setHeaderTitle(text("TITLE"));
    setHeaderVisible(true);
    setContent(choice);
    for (const auto& [button, category] : {std::pair("button_16age", Child), std::pair("button_19age", Youth),
                                           std::pair("button_20age", Grown)})
        choice->whenTapped(button,
                           [this, category = category, proceed, stop] { choose(category, proceed, stop); });
    return true;
}

void AgeVerificationDialogLayer::choose(int category, const Callback& proceed, const Callback& stop) {
    const Callback go = proceed, end = stop;  // the dialog takes its own along
    My::player()->setAgeCategory(category);
    My::player()->setAgeVerificationTime(Quorvane::DateTime::now(true));
    close();
    if (!go) return;
    category == Grown ? go() : showParentalConsentDialog(go, end);
}

void AgeVerificationDialogLayer::showParentalConsentDialog(const Callback& proceed, const Callback& stop) {
    const int limit = My::player()->getAgeCategory() == Child ? 5000 : 20000;
    const int amount = My::player()->getPurchaseAmount();
    const auto figures = [=](const char* key) {
        return Quorvane::String::format(Number::separate(amount), Number::separate(limit), text(key));
    };
    const auto stopped = [stop](auto*, auto) {
        if (stop) stop();
    };
    if (amount >= limit) {
        showOKDialog(figures("PURCHASE_AMOUNT_LIMIT"), stopped);
        return;
    }
    showYesNoDialog(figures("PARENTAL_CONSENT"), [=](auto*, ButtonID button) {
        if (button == Yes)
            proceed();
        else
            showOKDialog(text("PARENTAL_DISCONSENT"), stopped);
    });
}
