/*
 * Reports the game's launch, server, player and purchases to the analytics kit. What initHost and
 * login set describes the events that follow, so both belong before the first purchase is tracked.
 * Each call reads the player or the settings afresh, and nothing is kept here.
 */
#include "Classes/Analytics/AnalyticsAdapter.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/kits/analytics/Analytics.h"

#include <string>

using engine::Analytics;

namespace Quorvane {

void AnalyticsAdapter::init() {
    Analytics::init(BuildSettings::analyticsApplicationId, BuildSettings::analyticsAddress);
    Analytics::enableAutoTrack("");
    Analytics::calibrateTimeWithNtp(BuildSettings::timeServer);
}

void AnalyticsAdapter::initHost() {
    std::string servers = engine::SettingsStore::getString("NET_HOST_DIRECTION", "");
    // An empty setting is reported as "Prod", so the property is set in either case.
    Analytics::setSuperProperties({{"env", servers.empty() ? "Prod" : servers}}, "");
}

void AnalyticsAdapter::login() {
    Analytics::login(std::to_string(My::player()->getId()), "");
}

void AnalyticsAdapter::trackPurchase(const PurchaseModel* purchase) {
    if (!purchase) return;
    const PlayerModel* player = My::player();
    // is_first_pay is true while the player's purchase count is still 0. A call made after the
    // count has risen to 1 reports false.
    Analytics::track("payment",
                     {{"player_level", player->getRank()},
                      {"product_id", purchase->getId()},
                      {"product_name", purchase->getName()},
                      {"price", static_cast<double>(purchase->getPriceInStore())},
                      {"currency", purchase->getCurrency()},
                      {"order_id", purchase->getOrderId()},
                      {"is_first_pay", player->getPurchaseCount() <= 0}},
                     "");
}

}  // namespace Quorvane
