#include "Classes/View/Unit/Detail/DeepLogDialogLayer.h"

#include "Classes/View/Unit/Detail/LineUnits.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Dialog = UnitDetailView::DeepLogDialogLayer;

Dialog* Dialog::show(UnitDetailView* view, UnitModel* unit) {
    auto* dialog = engine::make<DeepLogDialogLayer>(unit);
    if (dialog) dialog->DialogLayerBase::show(nullptr, view);
    return dialog;
}

bool Dialog::init(UnitModel* unit) {
    if (!open("View/Unit_Detail_PotentialAbility_Dialog.ccbi")) return false;
    baseUnitId = unit->getBaseUnitId();
    layout->whenTapped("btnCenter1", [this] { leave(); });
    layout->setText("attention_label",
                    Quorvane::Number::format(
                        baseUnitId, Quorvane::Localized::textOf("UnitDetailView", "DEEP_LOG_POINT")));
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("deep_log_dialog_close_event", [this](auto*) { leave(); }), this);
    return true;
}

void Dialog::onEnter() {
    Vector<UnitModel*> takers;
    for (UnitModel* unit : unitsOfLine(baseUnitId)) {
        if (unit->isPotentialTarget()) takers.pushBack(unit);
    }
    showUnitsOfLine(takers, layout->GetUIComponent("scrollViewAnchor"));
    LayoutDialog::onEnter();
}
