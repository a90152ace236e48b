/*
 * Asks the server to turn a unit's auto enhance on or off, then repeats the change locally in one
 * transaction. The whole line is reset and saved first and the chosen unit set afterwards; the
 * other way round, the reset would undo the new value.
 */
#include "Classes/Keeper/Unit/UnitAutoEnhanceKeeper.h"

#include "Classes/Keeper/Unit/ChangeUnit.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace {

// All copies of the line hear of it at once: what is set next must not be taken back a frame later.
void endAutoEnhanceOfLine(UnitModel* unit) {
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
        "EVENT_RESET_AUTO_ENHANCE_ENABLED", unit);
    // The dispatch returns only after its listeners have run, so the loop saves the units as the
    // reset has left them.
    for (UnitModel* other : My::folder()) {
        if (other->getBaseUnitId() == unit->getBaseUnitId()) other->save();
    }
}

}  // namespace

void UnitAutoEnhanceKeeper::setAutoEnhance(bool enabled) {
    const auto done = [this, enabled, changed = unit](const Fields&) {
        Quorvane::Transaction writes;
        endAutoEnhanceOfLine(changed);
        changeUnit(changed, [enabled](UnitModel* unit) { unit->setAutoEnhanceEnabled(enabled); });
        writes.commit();
        if (delegate) delegate->successSetAutoEnhance();
    };
    // A unit must have been set before, since its seq goes into the request.
    ask("unit/auto_stack",
        {{"folder_unit_nums", engine::ValueVector{engine::Value(unit->getSeq())}},
         {"type", enabled ? "add" : "remove"}},
        done, [this](int code) {
            if (delegate) delegate->failSetAutoEnhance(code);
        });
}
