// What a login brings beside the daily bonus, and scratch cards.
#include "server/Dates.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <string>

namespace world {

namespace {

constexpr int kBeginners = 2;  // logins before campaigns count

Reward rewardOf(const Rows::Row& row, const std::string& prefix) {
    Reward reward;
    reward.type = row.text(prefix + "type");
    reward.value = row.number(prefix + "value");
    reward.count = row.number(prefix + "count");
    return reward;
}

// The week's seven days.
void tellWeek(Call& call, Json& answer) {
    Player& player = call.player;
    for (const Rows::Row& row : call.rows.all("daily_login_limited_bonus_schedules")) {
        if (!Rows::isOpen(row, call.now)) continue;
        const int begin = gameDay(row.date("start_date"));
        if (player.campaignWeek != begin) player.campaignDays[0] = 0;
        player.campaignWeek = begin;
        const int day = ++player.campaignDays[0];
        Gains gains(call);
        for (const Rows::Row& bonus : call.rows.all("daily_login_limited_bonuses", {{"day", day}}))
            gains.add(rewardOf(bonus, "bonus_"));
        answer["daily_limited_bonus_day"] = day;
        answer["daily_rainbow_bonuses"] = true;
    }
}

void tellCalendars(Call& call, Json& answer) {
    Json calendars = Json::Map();
    for (const Rows::Row& row : call.rows.all("calendars")) {
        if (!Rows::isOpen(row, call.now)) continue;
        const int id = row.number("calendar_id");
        const int today = ++call.player.campaignDays[id];
        Json days = Json::Map();
        for (const Rows::Row& day : call.rows.all("calendar_days", {{"calendar_id", id}})) {
            const Reward reward = rewardOf(day, "");
            if (day.number("day") == today) Gains(call).add(reward);
            days[day.text("day")] = {{"small_goal", day.number("small_goal")},
                                     {"icon_filename", ""},
                                     {"bonuses", Json{{"1", record(reward)}}}};
        }
        if (!days.has(std::to_string(today))) continue;
        calendars[std::to_string(id)] = {{"title", row.text("title")},
                                         {"start_date", row.text("start_date")},
                                         {"end_date", row.text("end_date")},
                                         {"image_filename", row.text("image_filename")},
                                         {"received_day", today},
                                         {"bonus_info", days}};
    }
    answer["daily_calendar_bonuses"] = calendars;
}

// Two neighbours have borrowed the player's unit overnight.
void tellHelp(Call& call, Json& answer) {
    constexpr int kHelped[] = {3, 5}, kLinks = 10;
    const Unit* lent = lentUnit(call, call.player, "free");
    if (!lent) return;
    for (int neighbour : kHelped) {
        Json helped = record(call, call.world.players[neighbour]);
        helped["current_deck_status"] = record(call.player, *lent);
        helped["as_friends"] = false;
        helped["links"] = kLinks;
        answer["helper_list"].add(helped);
        call.player.links += kLinks;
    }
}

Json drawScratchCard(Call& call) {
    constexpr int kTooEarly = -9999, kNoCard = -9000, kShortOfBits = -9999;
    const Rows::Row card = call.rows.one("scratches", {{"scratch_id", call.asked["scratch_id"].number()}});
    if (!card) return call.refuse(kNoCard);
    if (nextScratch(call.player) > call.now) return call.refuse(kTooEarly);
    if (!pay(call, "bit", card.number("scratch_use_bits"))) return call.refuse(kShortOfBits);
    const auto gifts = call.rows.all("scratch_gifts");
    const auto drawn = static_cast<std::size_t>(call.world.roll(static_cast<int>(gifts.size())));
    const Reward reward = rewardOf(gifts[drawn], "");
    Gains(call).add(reward);
    call.player.scratched_at = call.now;
    return {{"scratch_gifts", Json{{"1", record(reward, "gift_")}}},
            {"scratch_next_receive_time", dateText(nextScratch(call.player))}};
}

}  // namespace

// At 2, 10 and 18 o'clock.
std::time_t nextScratch(const Player& player) {
    constexpr std::time_t kWindow = 8 * 3600;
    if (player.scratched_at == 0) return 0;
    std::time_t next = beginOfGameDay(gameDay(player.scratched_at));
    while (next <= player.scratched_at) next += kWindow;
    return next;
}

void tellCampaigns(Call& call, Json& answer) {
    if (call.player.logins < kBeginners) return;
    tellWeek(call, answer);
    tellCalendars(call, answer);
    tellHelp(call, answer);
}

void addCampaignAnswers(Answers& answers) {
    answers["scratch/draw"] = drawScratchCard;
}

}  // namespace world
