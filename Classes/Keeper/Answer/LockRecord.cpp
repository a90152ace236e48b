#include "Classes/Keeper/Answer/LockRecord.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"

using Quorvane::AppsFlyerWrapper;

void readLock(const Quorvane::Fields& lock) {
    PlayerModel* player = My::player();
    player->setCountOfFreeUnlockable(lock.number("free_unlock_capacity"));
    const int before = player->getPolygon();
    My::items().clear();
    applyRewards(lock);
    const int spent = before - player->getPolygon();
    if (spent <= 0) return;
    AppsFlyerWrapper::addTrackValueInt("af_price", spent);
    AppsFlyerWrapper::addTrackValueStr("af_content_type", "");
    AppsFlyerWrapper::sendTrackingWithName("af_spent_credits");
}
