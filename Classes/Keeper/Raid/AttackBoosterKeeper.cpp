/*
 * Sends the two orders for raid attack boosters, refill and use, and writes the answer into the
 * player's data. The data is updated before the delegate is called, so a screen can redraw from it
 * at once.
 */
#include "Classes/Keeper/Raid/AttackBoosterKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

void AttackBoosterKeeper::sendRechargeBooster() {
    auto done = [this](const Fields& answer) {
        // The answer holds the new total, which replaces the old count and is not added to it.
        My::player()->setRaidAttackBoosters(answer.number("boosts"));
        PlayerTransformHelper::transformPolygons(answer);
        if (delegate) delegate->successRechargeBooster();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failRechargeBooster(code);
    };
    send("shop/recharge_boosts", {}, done, failed);
}

void AttackBoosterKeeper::sendUseBooster(int raidDiscoveryId) {
    auto done = [this](const Fields& answer) {
        // The same answer is read twice, for the raids and for the polygons.
        PlayerTransformHelper::transformRaids(answer);
        PlayerTransformHelper::transformPolygons(answer);
        if (delegate) delegate->successUseBooster();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failUseBooster(code);
    };
    send("raid/boost", {{"raid_discovery_id", raidDiscoveryId}}, done, failed);
}
