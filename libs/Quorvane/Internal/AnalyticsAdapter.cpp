/*
 * Starts the analytics kit with the build's settings, then marks its data with the server
 * environment and the player's id.
 */
#include "libs/Quorvane/Internal/AnalyticsAdapter.h"

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/GameHooks.h"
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
    // A setting without text is reported as "Prod"; anything else goes out unchanged.
    Analytics::setSuperProperties({{"env", servers.empty() ? "Prod" : servers}}, "");
}

void AnalyticsAdapter::login() {
    // The id is read at this moment, so the player has to be known by then.
    Analytics::login(std::to_string(GameHooks::shared().playerId()), "");
}

}  // namespace Quorvane
