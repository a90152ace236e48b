// What a login brings beside the daily bonus, and scratch cards.
#include "server/Dates.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

namespace world {

namespace {

constexpr int kWeek = 7;

Reward rewardOf(const Rows::Row& row, const std::string& prefix) {
    Reward reward;
    reward.type = row.text(prefix + "type");
    reward.value = row.number(prefix + "value");
    reward.count = row.number(prefix + "count");
    return reward;
}

// How often the player has come since this game day, with today.
int visitsSince(Player& player, int campaign, int begin) {
    if (std::exchange(player.campaignBegins[campaign], begin) != begin) player.campaignDays[campaign] = 0;
    return ++player.campaignDays[campaign];
}

void give(Call& call, const Reward& reward, const std::string& campaign, int day) {
    Gift gift;
    gift.title = campaign + ", day " + std::to_string(day);
    gift.detail = "For coming by";
    gift.reward = reward;
    addGift(call, gift);
}

// Seven presents, one for each day on which the player comes: who misses a day goes on where he was. Then
// they begin anew.
void tellWeek(Call& call, Json& answer) {
    int& day = call.player.campaignDays[0];
    day = day % kWeek + 1;
    for (const Rows::Row& bonus : call.rows.all("daily_login_limited_bonuses", {{"day", day}}))
        give(call, rewardOf(bonus, "bonus_"), "Lantern Week", day);
    answer["daily_limited_bonus_day"] = day;
    answer["daily_rainbow_bonuses"] = day == kWeek;  // explained once, with the last
}

void tellCalendars(Call& call, Json& answer) {
    Json calendars = Json::Map();
    for (const Rows::Row& row : call.rows.all("calendars")) {
        // The first period, again and again.
        const std::time_t every = std::max(row.number("every_days"), 1) * 86400;
        const std::time_t later = std::max<std::time_t>(call.now - row.date("start_date"), 0) / every * every;
        const std::time_t begin = row.date("start_date") + later, end = row.date("end_date") + later;
        if (call.now < begin || end < call.now) continue;
        const int id = row.number("calendar_id");
        const std::vector<Rows::Row> presents = call.rows.all("calendar_days", {{"calendar_id", id}});
        const int daysLeft = gameDay(end) - gameDay(call.now) + 1;
        // Nobody is shown presents for which he comes too late.
        if (call.player.campaignBegins[id] != gameDay(begin) && daysLeft < static_cast<int>(presents.size()))
            continue;
        const int today = visitsSince(call.player, id, gameDay(begin));
        Json days = Json::Map();
        for (const Rows::Row& day : presents) {
            const Reward reward = rewardOf(day, "");
            if (day.number("day") == today) give(call, reward, row.text("title"), today);
            days[day.text("day")] = {{"small_goal", day.number("small_goal")},
                                     {"icon_filename", ""},
                                     {"bonuses", Json{{"1", record(reward)}}}};
        }
        if (!days.has(std::to_string(today))) continue;
        calendars[std::to_string(id)] = {
            {"title", row.text("title")}, {"start_date", dateText(begin)},
            {"end_date", dateText(end)},  {"image_filename", row.text("image_filename")},
            {"received_day", today},      {"bonus_info", days}};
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
        helped["as_friends"] = call.player.friends.has(neighbour);
        helped["links"] = kLinks;
        answer["helper_list"].add(helped);
    }
    Gift gift;
    gift.title = "For your help";
    gift.detail = "Two neighbours have borrowed your unit";
    gift.reward.type = "link";
    gift.reward.value = kLinks * static_cast<int>(std::size(kHelped));
    addGift(call, gift);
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
    // Into the gift box: the game only shows it.
    Gift gift;
    gift.title = "What was in the box";
    gift.detail = "From a lucky box";
    gift.reward = reward;
    addGift(call, gift);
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

bool isNewcomer(const Player& player) {
    return player.logins <= 1 + kWeek;
}

void tellCampaigns(Call& call, Json& answer) {
    const int logins = call.player.logins;
    if (logins <= 1) return;
    tellWeek(call, answer);
    if (isNewcomer(call.player)) return;
    tellCalendars(call, answer);
    if (logins % 2 == 0) tellHelp(call, answer);
}

void addCampaignAnswers(Answers& answers) {
    answers["scratch/draw"] = drawScratchCard;
}

}  // namespace world
