#include "Classes/View/Unit/Detail/AutoEnhanceSettingDialogLayer.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Unit/Detail/LineUnits.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

using engine::whileAlive;
using Dialog = UnitDetailView::AutoEnhanceSettingDialogLayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

}  // namespace

Dialog* Dialog::show(UnitDetailView* view, UnitModel* unit, std::function<void()> closed) {
    if (unit->getBug() >= unit->getBugMax()) {
        DialogLayer::showOKDialog(text("AUTO_ENHANCE_ALREADY_BUG_MAX"), nullptr);
        return nullptr;
    }
    auto* dialog = engine::make<AutoEnhanceSettingDialogLayer>(unit, std::move(closed));
    if (dialog) dialog->DialogLayerBase::show(nullptr, view);
    return dialog;
}

bool Dialog::init(UnitModel* shown, std::function<void()> whenClosed) {
    if (!open("View/AutoFusion.ccbi")) return false;
    const Size window = engine::Director::getInstance()->getWinSize();
    layout->setPosition(window.width * 0.5f, window.height * 0.3f);  // the unit stays in sight
    unit = shown;
    closed = std::move(whenClosed);
    layout->setText("txt_btn_yes", text("AUTO_ENHANCE_YES"));
    layout->setText("txt_btn_no", text("AUTO_ENHANCE_NO"));
    layout->whenTapped("btn_yes", [this] { confirm(); });
    for (const char* name : {"btn_no", "dialogClose"}) layout->whenTapped(name, [this] { leave(closed); });
    return true;
}

// On a screen above another unit of the line may have taken over.
void Dialog::onEnter() {
    unit->load(unit->getSeq());
    showState();
    LayoutDialog::onEnter();
}

void Dialog::showState() {
    const bool isPossible = unit->isValidAutoEnhance();
    const auto units = unitsOfLine(unit->getBaseUnitId());
    wasEnabled = unit->isAutoEnhanceEnabled();
    const bool isOther = std::any_of(units.begin(), units.end(),
                                     [](const UnitModel* other) { return other->isAutoEnhanceEnabled(); });
    layout->setText("attention_label", text(!isPossible  ? "AUTO_ENHANCE_INVALID"
                                            : wasEnabled ? "AUTO_ENHANCE_CANCEL_ATTENTION"
                                            : isOther    ? "AUTO_ENHANCE_ALREADY_ENABLED_ATTENTION"
                                                         : "AUTO_ENHANCE_ATTENTION"));
    for (const char* button : {"btn_yes", "btn_no"}) layout->setShown(button, isPossible);
    if (isPossible) showUnitsOfLine(units, layout->GetUIComponent("scrollViewAnchor"));
}

// ---- Yes ----

// Units so large are better saved for themselves: that is worth a question.
void Dialog::confirm() {
    constexpr int kPreciousCost = 65;
    if (wasEnabled || unit->getCost() != kPreciousCost) return send();
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) send();
    };
    DialogLayer::showYesNoDialog(text("AUTO_ENHANCE_COST_ATTENTION"), whileAlive(this, answered));
}

void Dialog::send() {
    loading = LoadingLayer::hold(this);
    keeper = UnitAutoEnhanceKeeper::create(unit);
    keeper->setDelegate(this);
    keeper->setAutoEnhance(!wasEnabled);
}

void Dialog::successSetAutoEnhance() {
    loading = nullptr;
    DialogLayer::showOKDialog(text(wasEnabled ? "AUTO_ENHANCE_CANCEL" : "AUTO_ENHANCE_SET"),
                              whileAlive(this, [this](auto*, auto) { leave(closed); }));
}

void Dialog::failSetAutoEnhance(int code) {
    giveUp(loading, code);
}
