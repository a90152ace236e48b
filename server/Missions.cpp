#include "server/Missions.h"

#include "server/Dates.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kIdsInAPeriod = 1000;

std::vector<Rows::Row> guideLevels(const Call& call) {
    auto levels = call.rows.all("mission_categories", {{"type", "guide"}});
    std::sort(levels.begin(), levels.end(), [](const Rows::Row& a, const Rows::Row& b) {
        return a.number("priority") < b.number("priority");
    });
    return levels;
}

bool isReceived(const Call& call, const Rows::Row& master) {
    const auto found = call.player.missions.find(master.text("mission_id"));
    return found != call.player.missions.end() && found->second.received_at != 0;
}

// Later levels of guide missions wait for the one that the player is in.
bool isStillHidden(const Call& call, const Rows::Row& master, int currentLevel) {
    const Rows::Row category =
        call.rows.one("mission_categories", {{"mission_category_id", master.number("mission_category_id")}});
    const Rows::Row current = call.rows.one("mission_categories", {{"mission_category_id", currentLevel}});
    return category.text("type") == "guide" && category.number("priority") > current.number("priority");
}

Offer offer(Call& call, const std::string& kind, const Rows::Row& master, const std::string& key) {
    Offer made;
    made.kind = kind;
    made.master = master;
    made.progress = &call.player.missions[key];
    made.required = requiredCount(call.rows, master);
    return made;
}

void addPeriodic(Call& call, const std::string& kind, std::vector<Offer>& offers) {
    const std::string id = kind + "_mission_id", group = kind + "_mission_group_id";
    for (const Rows::Row& master : call.rows.all(kind + "_missions")) {
        for (const Rows::Row& member : call.rows.all(kind + "_mission_groups", {{id, master.number(id)}})) {
            const auto schedules = call.rows.all(kind + "_mission_schedules", {{group, member.text(group)}});
            const auto running =
                std::find_if(schedules.begin(), schedules.end(),
                             [&](const Rows::Row& schedule) { return Rows::isOpen(schedule, call.now); });
            if (running == schedules.end()) continue;
            Offer made = offer(call, kind, master, kind + "-" + master.text(id));
            const int today = gameDay(call.now);
            const bool isDaily = kind == "daily";
            made.begin = isDaily ? beginOfGameDay(today) : running->date("start_date");
            made.end = isDaily ? beginOfGameDay(today + 1) - 1 : running->date("end_date");
            if (made.progress->begun_at != made.begin) *made.progress = Mission();
            made.progress->begun_at = made.begin;
            made.number = gameDay(made.begin) * kIdsInAPeriod + master.number(id);
            offers.push_back(made);
            break;
        }
    }
}

void advance(Call& call, const Offer& mission, int times) {
    Mission& progress = *mission.progress;
    if (progress.completed_at != 0) return;
    progress.conditions = std::min(progress.conditions + times, mission.required);
    if (progress.conditions < mission.required) return;
    progress.completed_at = call.now;
    if (mission.kind == "daily") count(call, "daily_all_clear");
}

// A mission may be younger than the clear that it asks for.
void countOldClears(Call& call, const Offer& mission) {
    const Rows::Row wanted = criterionOf(call.rows, mission.master);
    if (wanted.text("achievement_criterion_type") != "specific_quest_clear") return;
    const auto stage = call.player.stages.find(wanted.text("achievement_criterion_value"));
    if (stage == call.player.stages.end()) return;
    const int missing = stage->second.clears - mission.progress->conditions;
    if (missing > 0) advance(call, mission, missing);
}

}  // namespace

Rows::Row criterionOf(const Rows& rows, const Rows::Row& mission) {
    return rows.one("mission_achievement_criteria",
                    {{"achievement_criterion_id", mission.text("achievement_criterion_id")}});
}

int requiredCount(const Rows& rows, const Rows::Row& mission) {
    return std::max(criterionOf(rows, mission).number("achievement_criterion_count"), 1);
}

int guideCategory(const Call& call) {
    int category = 0;
    for (const Rows::Row& level : guideLevels(call)) {
        category = level.number("mission_category_id");
        const auto missions = call.rows.all("missions", {{"mission_category_id", category}});
        if (!std::all_of(missions.begin(), missions.end(),
                         [&](const Rows::Row& master) { return isReceived(call, master); }))
            break;
    }
    return category;
}

std::vector<Offer> missionsOf(Call& call) {
    std::vector<Offer> offers;
    const int level = guideCategory(call);
    for (const Rows::Row& master : call.rows.all("missions")) {
        if (master.date("begin_date") > call.now || master.date("expired_date") < call.now) continue;
        if (isStillHidden(call, master, level)) continue;
        Offer made = offer(call, "normal", master, master.text("mission_id"));
        made.number = master.number("mission_id");
        made.begin = master.date("begin_date");
        made.end = master.date("expired_date");
        advance(call, made, 0);  // it may ask for less than it once did
        countOldClears(call, made);
        offers.push_back(made);
    }
    addPeriodic(call, "daily", offers);
    addPeriodic(call, "weekly", offers);
    return offers;
}

void count(Call& call, const std::string& criterion, const std::string& value, int times) {
    auto asksFor = [&](const Rows::Row& master) {
        const Rows::Row wanted = criterionOf(call.rows, master);
        const std::string detail = wanted.text("achievement_criterion_value");
        return wanted.text("achievement_criterion_type") == criterion &&
               (detail.empty() || detail == "0" || detail == value);
    };
    std::vector<Offer> offers;
    // Normal ones count from the beginning, also those that the player doesn't see yet.
    for (const Rows::Row& master : call.rows.all("missions")) {
        if (asksFor(master)) offers.push_back(offer(call, "normal", master, master.text("mission_id")));
    }
    std::vector<Offer> periodic;
    addPeriodic(call, "daily", periodic);
    addPeriodic(call, "weekly", periodic);
    for (const Offer& mission : periodic) {
        if (asksFor(mission.master)) offers.push_back(mission);
    }
    for (const Offer& mission : offers) advance(call, mission, times);
}

}  // namespace world
