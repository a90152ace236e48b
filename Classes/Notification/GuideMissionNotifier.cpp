/*
 * Keeps one local notification pending about the rewards that guide missions still hold.
 * Subscribing sums those rewards, puts the sum into the localized message and sends it, dated one
 * day from now. Without an active guide mission, subscribing cancels the notice instead. Both ways
 * use the same fixed id, which is how the cancelling finds what was sent.
 */
#include "Classes/Notification/GuideMissionNotifier.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::LocalNotificationWrapper;

namespace {

constexpr int kId = 200;

}  // namespace

void GuideMissionNotifier::subscribe() {
    if (!Missions::hasActiveGuideMission()) return unsubscribe();
    std::string total = Quorvane::Number::toString(openReward(My::missions().ofGuideMissionsSortedByLevel()));
    std::string pattern = Quorvane::Localized::textOf("GuideMissionNotifier", "MESSAGE");
    LocalNotificationWrapper::send(Quorvane::String::format(total, pattern),
                                   Quorvane::DateTime::now(true).addDays(1), kId);
}

void GuideMissionNotifier::unsubscribe() {
    LocalNotificationWrapper::cancel(kId);
}

int GuideMissionNotifier::openReward(const Missions::Levels& levels) {
    int total = 0;
    // Starts at the first level not below 1: with levels 0, 1 and 3, only 1 and 3 are summed.
    for (auto level = levels.lower_bound(1); level != levels.end(); ++level) {
        for (MissionModel* mission : level->second) {
            MissionState state = mission->getStatus();
            // Missions in any other state count with their full reward.
            if (state == MissionState::Received || state == MissionState::Expired) continue;
            for (GiftItemModel* reward : mission->getAchievements()) {
                if (reward->getType() == GiftType::Polygon) total += reward->getQuantity();
            }
        }
    }
    return total;
}
