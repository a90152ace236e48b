/*
 * Answers which stages a player may enter, when, and at what price, from the master rows, the
 * player's record and call.now. Both isOpen and listedStages build on isReached, and stageCost
 * goes through withBonus to the single bonus that questBonus picks. Daily counts are not reset at
 * midnight: they stand beside the day they belong to, and count for nothing on another one. Most
 * functions only read; stageOf may add a record, and payEntry spends.
 */
#include "server/Quests.h"

#include "server/Dates.h"
#include "server/Rules.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace world {

namespace {

// The player's record keeps just the day of the last free opening, not a count. With a 2 here, the
// first use would already bring freeUnlocks to 0.
constexpr int kFreeUnlocksADay = 1;

// The dash keeps stage 12 of quest 1, "1-12", apart from stage 2 of quest 11, "11-2".
std::string keyOf(int quest, int stage) {
    return std::to_string(quest) + "-" + std::to_string(stage);
}

// "10:30:00" gives 37800. Parts that are missing count as 0.
int secondsOf(const std::string& time) {
    int hours = 0, minutes = 0, seconds = 0;
    std::sscanf(time.c_str(), "%d:%d:%d", &hours, &minutes, &seconds);
    return hours * 3600 + minutes * 60 + seconds;
}

// The dated one of the highest priority, else the one that recurs at this time of the week.
Rows::Row questBonus(const Call& call, int quest) {
    constexpr int kAheadOfUtc = 9 * 3600, kDay = 86400;
    static const char* const kDays[] = {"thu", "fri", "sat", "sun", "mon", "tue", "wed"};  // from 1970 on
    Rows::Row best;
    const auto consider = [&](const Rows::Row& row) {
        // Only a higher priority displaces the best, so among equals the first row stays.
        if (!best || row.number("priority") > best.number("priority")) best = row;
    };
    for (const Rows::Row& row : call.rows.all("quest_bonuses", {{"quest_id", quest}})) {
        if (Rows::isOpen(row, call.now)) consider(row);
    }
    // Any dated bonus beats the recurring ones, whatever their priorities.
    if (best) return best;
    // The day is Japan's, the times are UTC of that very day.
    const std::time_t local = call.now + kAheadOfUtc;
    // Negative before nine in the morning in Japan: at 08:00 it is 28800 - 32400 = -3600, for UTC
    // is still on the day before.
    const std::time_t time = local % kDay - kAheadOfUtc;
    for (const Rows::Row& row : call.rows.all("automatic_quest_bonuses", {{"quest_id", quest}})) {
        if (row.text("visibility") == kDays[local / kDay % 7] && secondsOf(row.text("start_time")) <= time &&
            time <= secondsOf(row.text("end_time"))) {
            consider(row);
        }
    }
    return best;
}

// Whatever the date. What has been cleared stays open, though today another way may lead there.
bool isReached(const Call& call, const Rows::Row& stage) {
    if (!stage || stage.number("is_deleted") == 1) return false;
    const int before = stage.number("prev_quest_id");
    // An empty "prev_quest_id" reads as 0, so such a stage needs none before it.
    return before <= 0 || isCleared(call.player, before, stage.number("prev_stage_id")) ||
           isCleared(call.player, stage.number("quest_id"), stage.number("stage_id"));
}

}  // namespace

// Adds an empty record when there is none yet. isCleared uses find instead, so that asking leaves
// the player unchanged.
Stage& stageOf(Player& player, int quest, int stage) {
    return player.stages[keyOf(quest, stage)];
}

bool isCleared(const Player& player, int quest, int stage) {
    auto found = player.stages.find(keyOf(quest, stage));
    return found != player.stages.end() && found->second.clears > 0;
}

bool isOpen(const Call& call, const Rows::Row& stage) {
    if (!isReached(call, stage)) return false;
    const std::vector<Rows::Row> times =
        call.rows.all("quest_schedules", {{"quest_id", stage.number("quest_id")}});
    // A quest without schedule rows is open at any time; with several, one that runs is enough.
    return times.empty() || std::any_of(times.begin(), times.end(),
                                        [&](const Rows::Row& row) { return Rows::isOpen(row, call.now); });
}

std::vector<Rows::Row> listedStages(const Call& call) {
    const auto isTableOpen = [&](const Rows::Row& stage) {
        const Rows::Row race =
            call.rows.one("ranking_expanded_quests", {{"quest_id", stage.number("quest_id")}});
        return race && race.date("valid_start_date") <= call.now && call.now <= race.date("valid_end_date");
    };
    std::vector<Rows::Row> stages;
    for (const Rows::Row& stage : call.rows.all("stages")) {
        // The race's table prolongs only the time: its stages must have been reached like others.
        if (isOpen(call, stage) || (isTableOpen(stage) && isReached(call, stage))) stages.push_back(stage);
    }
    return stages;
}

std::optional<Hours> hoursOf(const Call& call, int quest) {
    constexpr int kAheadOfUtc = 9 * 3600, kDay = 86400, kGroups = 4;
    const auto windowsOf = [&](const std::string& slot) { return call.rows.all(slot + "_guerilla_times"); };
    std::size_t types = windowsOf("midnight").size();
    // The shortest of the four tables sets the count, so that one index fits them all. If one is
    // empty, there are no hours, and the remainder below would divide by zero.
    for (const char* slot : {"morning", "noon", "night"}) types = std::min(types, windowsOf(slot).size());
    if (types == 0) return std::nullopt;
    // Who gets which window changes from day to day.
    const auto hoursOn = [&](std::time_t day, const std::string& slot) {
        const auto group = static_cast<std::size_t>(call.player.player_id % kGroups);
        // The slot must be one of the four counted above, since the index isn't checked. With four
        // windows, player 6 is in group 2 and gets window 2 on day 20000, window 3 on the next.
        const Rows::Row window = windowsOf(slot)[(group + static_cast<std::size_t>(day) % types) % types];
        // Unlike those of the weekly bonuses, these times count from midnight in Japan: "12:00:00"
        // is 43200 - 32400 = 10800, or 03:00 UTC.
        const std::time_t midnight = day * kDay - kAheadOfUtc;
        return Hours{midnight + secondsOf(window.text("start_time")),
                     midnight + secondsOf(window.text("end_time"))};
    };
    const std::time_t today = (call.now + kAheadOfUtc) / kDay;
    std::optional<Hours> next;
    for (const Rows::Row& row : call.rows.all("guerilla_quests", {{"quest_id", quest}})) {
        Hours hours = hoursOn(today, row.text("appearance_time"));
        // A window that ends this very second still counts as today's.
        if (hours.end < call.now) hours = hoursOn(today + 1, row.text("appearance_time"));
        if (!next || hours.begin < next->begin) next = hours;
    }
    return next;
}

int withBonus(const Call& call, int quest, const std::string& type, int value) {
    const Rows::Row bonus = questBonus(call, quest);
    // Only the one best bonus counts: if it is of another type, the value stays, even where a
    // lower one would have fitted.
    if (bonus.text("bonus_type") != type) return value;
    const float rate = static_cast<float>(bonus.real("bonus_value"));
    // Rounds up, so 15 at 0.5 becomes 8. The float matters: 100 at 1.1 gives 110, while a double
    // would come out just above it and be rounded up to 111.
    return static_cast<int>(std::ceil(static_cast<float>(value) * rate));
}

int stageCost(const Call& call, int quest, int stage) {
    const int cost = call.rows.one("stages", {{"quest_id", quest}, {"stage_id", stage}}).number("stamina");
    const int reduced = withBonus(call, quest, "stamina", cost);
    // A bonus never makes a stage free: 5 at rate 0 costs 1. What costs 0 anyway stays at 0.
    return reduced == cost ? cost : std::max(reduced, 1);
}

int dailyLimit(const Call& call, int quest) {
    for (const Rows::Row& row : call.rows.all("daily_limit_event_quests", {{"quest_id", quest}})) {
        if (Rows::isOpen(row, call.now)) return row.number("limit_count");
    }
    return 0;
}

int playsToday(const Call& call, const Stage& stage) {
    return stage.day == gameDay(call.now) ? stage.plays : 0;
}

int freeUnlocks(const Call& call) {
    return call.player.freeUnlockDay == gameDay(call.now) ? 0 : kFreeUnlocksADay;
}

bool payEntry(Call& call, int quest, int stage) {
    std::vector<Rows::Row> prices = call.rows.all("stage_pays", {{"quest_id", quest}, {"stage_id", stage}});
    if (prices.empty()) return true;
    // The free opening needs the consent of every price row. The list isn't empty here, for which
    // all_of would say yes.
    const bool isFree = std::all_of(prices.begin(), prices.end(), [](const Rows::Row& price) {
        return price.number("is_unlock_free_schedule") == 1;
    });
    if (isFree && freeUnlocks(call) > 0) {
        call.player.freeUnlockDay = gameDay(call.now);
        return true;
    }
    // Prices are alternatives. The highest priority is tried first, and equal ones keep the
    // table's order.
    std::stable_sort(prices.begin(), prices.end(), [](const Rows::Row& a, const Rows::Row& b) {
        return a.number("priority") > b.number("priority");
    });
    // Stops at the first price that pay accepts, so no second one is taken. False means that none
    // could be paid.
    return std::any_of(prices.begin(), prices.end(), [&](const Rows::Row& price) {
        return pay(call, price.text("pay_type"), price.number("pay_cost"));
    });
}

}  // namespace world
