// When the player has to log in again: the game's day begins at two, the shop's at three in the afternoon.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <algorithm>
#include <utility>

using Quorvane::DateTime;

namespace {

constexpr int kDayBegins = 2, kShopDayBegins = 15;
constexpr double kFreshMinutes = 30;

// Since when a login is due; one that came later, as on the title, has settled it.
DateTime& dueSince() {
    static DateTime date = DateTime::min();
    return date;
}

bool isDue() {
    return dueSince() > My::player()->getLastLoginDate() && dueSince() <= DateTime::now(true);
}

DateTime& currentDate() {
    static DateTime lastCheck = DateTime::min();
    return lastCheck;
}

// A login is one, too. A later one than now doesn't count: clocks can be set back.
DateTime lastCheck(const DateTime& now) {
    const DateTime login = std::min(My::player()->getLastLoginDate(), now);
    const DateTime last = currentDate() <= now ? std::max(currentDate(), login) : login;
    return last == DateTime::min() ? now : last;
}

bool isSameDay(const DateTime& a, const DateTime& b, int beginsAt) {
    constexpr int kSecondsAnHour = 3600;
    auto day = [beginsAt](const DateTime& date) {
        return date.addSeconds(-beginsAt * kSecondsAnHour).toString("%Y-%m-%d");
    };
    return day(a) == day(b);
}

}  // namespace

bool DefaultTransition::shouldReloginByDate() {
    if (!My::player()->isTutorialCompleted()) return false;
    const DateTime now = DateTime::now(true);
    const DateTime before = lastCheck(now);
    currentDate() = now;
    if (!isSameDay(before, now, kDayBegins) || !isSameDay(before, now, kShopDayBegins)) return true;
    const DateTime update = Quorvane::MyBase::application()->getResourceUpdateSchedule();
    if (before < update && update <= now) return true;
    return DateTime::getTimeSpanIn(Quorvane::TimeUnits::Minutes, &before, &now) >= kFreshMinutes;
}

bool DefaultTransition::isResourceUpdated() {
    return My::player()->isTutorialCompleted() && Quorvane::MyBase::application()->isResourceUpdateRequired();
}

bool DefaultTransition::shouldRelogin() {
    noteNewDay();
    return isDue() || isResourceUpdated() || !My::specialLoginBonuses().empty();
}

// The detour that follows is the only one for this day.
DefaultTransition::NewDay DefaultTransition::takeNewDay() {
    noteNewDay();
    const bool isNewDay = isDue();
    dueSince() = DateTime::min();
    if (isNewDay) return NewDay::Login;
    return isResourceUpdated() ? NewDay::Files : NewDay::None;
}

void DefaultTransition::noteNewDay() {
    if (shouldReloginByDate()) dueSince() = DateTime::now(true);
}

bool DefaultTransition::isDateChanged() {
    const DateTime now = DateTime::now(true);
    return !isSameDay(lastCheck(now), now, kDayBegins);
}

bool DefaultTransition::reloginIfDateChanged() {
    if (isSameDay(My::player()->getLastLoginDate(), DateTime::now(true), kDayBegins)) return false;
    DialogLayer::showOKDialog(Quorvane::Localized::textOf("DefaultTransition", "WARNING_RELOGIN_REQUIRED"),
                              [](auto*, auto) {
                                  auto* scene = Quorvane::HierarchicalScene::currentScene();
                                  if (!scene) return;
                                  dueSince() = DateTime::now(true);  // also when an earlier login has failed
                                  replaceTo(scene->getCurrentLayer(), true, false, true);
                              });
    return true;
}
