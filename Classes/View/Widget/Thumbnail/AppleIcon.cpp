/*
 * Shows on a shared icon by how much a unit's plus limit exceeds 99. The show methods all compute
 * that number afresh from the unit and differ in the state and timeline they hand to UnitIcon.
 */
#include "Classes/View/Widget/Thumbnail/AppleIcon.h"

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "platform/engine/base/Make.h"

namespace {

int raisedBy(UnitModel* unit) {
    return unit->getPlusLimit() - 99;
}

}  // namespace

AppleIcon* AppleIcon::create() {
    return engine::make<AppleIcon>();
}

bool AppleIcon::init() {
    // Built once, at the first init, and used for all icons of this kind.
    static const Parts parts{"View/Common_AppleItem.ccbi",
                             "Default Timeline",
                             {"normal", "max", "shine"},
                             {"value_normal", "value_shine"},
                             {}};
    return UnitIcon::init(parts);
}

void AppleIcon::show(UnitModel* unit) {
    const int most = Quorvane::MyBase::application()->getConstantAsInt("LIMITBREAK_MAX_EXTENSION", 0);
    // With a maximum of 5, a plus limit of 104 gives 5 and shows "max", while 103 gives 4 and
    // shows "normal".
    showState(raisedBy(unit), raisedBy(unit) >= most ? "max" : "normal", "Default Timeline");
}

void AppleIcon::showNormal(UnitModel* unit) {
    showState(raisedBy(unit), "normal", "Default Timeline");
}

void AppleIcon::showShine(UnitModel* unit) {
    showState(raisedBy(unit), "shine", "Default Timeline");
}

void AppleIcon::showJump(UnitModel* unit, const Ended& ended) {
    // Stays in the normal state even at the maximum, as show alone checks for it.
    showState(raisedBy(unit), "normal", "jump", ended);
}
