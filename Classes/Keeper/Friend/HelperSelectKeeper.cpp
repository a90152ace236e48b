#include "Classes/Keeper/Friend/HelperSelectKeeper.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

HelperSelectKeeper* HelperSelectKeeper::create(BattleInformationModel* battle) {
    auto keeper = engine::RefPtr<HelperSelectKeeper>::adopt(new HelperSelectKeeper);
    keeper->setBattleInfo(battle);
    return engine::pooled(keeper);
}

void HelperSelectKeeper::setToHelper(UnitModel*, UnitColor) {
    engine::Director::getInstance()->getScheduler()->post([self = engine::RefPtr<HelperSelectKeeper>(this)] {
        if (self->delegate) self->delegate->successSetToHelper();
    });
}
