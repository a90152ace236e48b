#include "Classes/Keeper/Battle/BattleKeeper.h"

#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

// Answered here, as by a server on which nobody else fights the boss.

void BattleKeeper::sendRaidEvents(int, int, const Quorvane::DateTime& lastFetched) {
    engine::Director::getInstance()->getScheduler()->post(
        [self = engine::RefPtr<BattleKeeper>(this), lastFetched] {
            if (self->delegate) self->delegate->successRaidEvents(lastFetched, {});
        });
}

void BattleKeeper::sendRaidDamage(int, int, const Quorvane::DateTime& lastFetched, long long) {
    engine::Director::getInstance()->getScheduler()->post(
        [self = engine::RefPtr<BattleKeeper>(this), lastFetched] {
            if (self->delegate) self->delegate->successSendRaidDamage(lastFetched, {});
        });
}
