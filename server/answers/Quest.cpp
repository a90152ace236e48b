// The lists from which a quest is chosen, and who may help.
#include "server/Dates.h"
#include "server/Gauges.h"
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <cstdlib>

namespace world {

namespace {

constexpr std::size_t kHelpmates = 8;
constexpr int kClearParties = 12, kHigher = 6, kEqual = 4;  // the rest is lower

Json listQuests(Call& call) {
    Json quests = Json::List(), scores = Json::List();
    for (const Rows::Row& row : listedStages(call)) {
        const int quest = row.number("quest_id"), stage = row.number("stage_id");
        const Stage& played = stageOf(call.player, quest, stage);
        const Rows::Row schedule = call.rows.one("quest_schedules", {{"quest_id", quest}});
        const std::optional<Hours> hours = hoursOf(call, quest);
        const int limit = dailyLimit(call, quest), plays = playsToday(call, played);
        quests.add(Json{{"quest_id", quest},
                        {"stage_id", stage},
                        {"start_date", hours ? dateText(hours->begin) : schedule.text("start_date")},
                        {"end_date", hours ? dateText(hours->end) : schedule.text("end_date")},
                        {"completed", played.completed.empty() ? "new" : played.completed},
                        {"unlocked_time", 0},
                        {"daily_limit_count", Json{{"is_reach", limit > 0 && plays >= limit},
                                                   {"play_count", plays},
                                                   {"limit_count", limit}}}});
        if (!played.bestRuns.empty())
            scores.add(
                Json{{"quest_id", quest}, {"stage_id", stage}, {"self_ranking", toJson(played.bestRuns)}});
    }
    return {{"quests", quests},
            {"score_attack_data", scores},
            {"free_unlock_capacity", freeUnlocks(call)},
            {"multiplay_count", call.player.multiplay_count},
            {"is_multi_disabled", false},
            {"multi_disabled_msg", ""},
            {"quest_rewards", Json::Map()}};
}

// Without those that were borrowed often enough today. They lead to a store, and nobody is led away from his
// exam.
Json lentUnits(Call& call) {
    Json list = Json::List();
    const int progress = call.player.tutorial_progress;
    if (progress == tutorial::kTeamReady || progress == tutorial::kExamBegun) return list;
    for (const Rows::Row& row : call.rows.all("rentals")) {
        const Json lent = rental(call, row);
        if (Rows::isOpen(row, call.now) &&
            lent["daily_count"].number() < lent["daily_rentable_count"].number())
            list.add(lent);
    }
    return list;
}

// Strangers of about the player's rank are always on offer: without a helper nobody begins.
Json listHelpers(Call& call) {
    std::vector<const Player*> strangers;
    for (const auto& entry : call.world.players) {
        if (entry.first > 0 && entry.first <= kLastStranger && entry.first != call.player.player_id &&
            !entry.second.units.empty() && !call.player.friends.has(entry.first)) {
            strangers.push_back(&entry.second);
        }
    }
    std::stable_sort(strangers.begin(), strangers.end(), [&](const Player* a, const Player* b) {
        return std::abs(a->rank - call.player.rank) < std::abs(b->rank - call.player.rank);
    });
    Json helpmates = Json::List();
    for (std::size_t i = 0; i < std::min(strangers.size(), kHelpmates); ++i) {
        helpmates.add(record(call, *strangers[i]));
    }
    Json friends = Json::List();
    for (const auto& entry : call.player.friends.friends)
        friends.add(record(call, call.world.players[entry.first]));
    return {{"rentals", lentUnits(call)}, {"helpmates", helpmates}, {"friends", friends}};
}

Json partyOf(const Player& player, int score, int segment) {
    Json party = Json::List();
    for (std::size_t i = 0; i < std::min<std::size_t>(player.units.size(), 4); ++i) {
        Json member = record(player, player.units[i]);
        member["index"] = static_cast<int>(i) + 1;
        member["skin_id"] = 0;
        party.add(member);
    }
    return {{"score", score},
            {"clear_turn", 5 + score % 7},
            {"rank_segment_id", segment},
            {"is_autoplay", score % 2 == 0},
            {"clear_bug_max_unit_count", score % 3},
            {"party", party}};
}

// With whom others have cleared a stage: mostly people further on. One party is the player's own, to be
// copied.
Json listClearParties(Call& call) {
    const int segment = 2 + call.player.rank / 10;
    Json parties = Json::List();
    for (int i = 0; i < kClearParties; ++i) {
        const bool isOwn = i == kHigher;
        auto somebody = call.world.players.find(20 - i);
        if (!isOwn && somebody == call.world.players.end()) continue;
        const int difference = i < kHigher ? 1 : i < kHigher + kEqual ? 0 : -1;
        parties.add(partyOf(isOwn ? call.player : somebody->second, 12000 - 777 * i, segment + difference));
    }
    return {{"rank_segment_id", segment}, {"parties", parties}};
}

Json tellLobby(Call&) {
    return {{"max_member", 4}, {"scaleout", false}};
}

Json writeInvitation(Call& call) {
    return {{"message", call.player.player_name + " waits for you in front of a quest. Come and help!"}};
}

}  // namespace

void addQuestAnswers(Answers& answers) {
    answers["quest/list"] = listQuests;
    answers["quest/solo/list_helper_candidates"] = listHelpers;
    answers["quest/defrag_reward_list"] = listGaugeRewards;
    answers["quest/clear_party"] = listClearParties;
    answers["quest/multi/invite_sns_matching"] = writeInvitation;
    answers["common/photon"] = tellLobby;
}

}  // namespace world
