#include "Classes/View/Unit/Awakening/UnitExAwakeningView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Unit/Awakening/AwakeUnits.h"
#include "libs/Quorvane/Text/Localized.h"

Quorvane::ViewBase* UnitExAwakeningView::create() {
    return engine::make<UnitExAwakeningView>();
}

engine::Layer* UnitExAwakeningView::createFor(UnitModel* unit) {
    UnitAwakeningKeeper* keeper = UnitAwakeningKeeper::create();
    keeper->load();
    keeper->setBaseUnit(ExUnitModel::createFrom(unit));
    return createPaths(keeper);
}

UnlockContentsModel::Function UnitExAwakeningView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::UnitExAwake;
}

void UnitExAwakeningView::onEnter() {
    UnitAwakeningView::onEnter();
    Bars{Footer::Unit, "EX_AWAKE_UNIT_BASE", Quorvane::Localized::textOf("UnitAwakeningView", "CAPTION_EX")}
        .show();
    grid->showButtons();
}

Vector<UnitModel*> UnitExAwakeningView::getCandidates(const AwakeStateMap& states) const {
    Vector<UnitModel*> units;
    for (UnitModel* unit : ExUnitModel::createAll()) {
        if (states.count(unit->getId()) > 0) units.pushBack(unit);
    }
    return units;
}

UnitAwakeningView::AwakeStateMap UnitExAwakeningView::getAwakeStateMap() const {
    return getAwakeStateMapCore({AwakeType::ExAwake});
}
