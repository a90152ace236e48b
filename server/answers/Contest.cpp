// Rankings, boards, and who wants whom as a friend.
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kNoEnergy = 2901, kNotOpen = 2903;

Json partyOf(const Player& player) {
    Json party = Json::List();
    for (std::size_t i = 0; i < std::min<std::size_t>(player.units.size(), 4); ++i) {
        Json member = record(player, player.units[i]);
        member["owner"] = player.player_id;
        party.add(member);
    }
    return party;
}

// ---- Rankings: everybody whom nobody plays takes part, and so does who asks ----

Json rank(Call& call, int best, int step, int ownPlace) {
    std::vector<const Player*> racers;
    for (const auto& entry : call.world.players) {
        if (entry.first > 0 && entry.first < kFirstPlayer && entry.first != call.player.player_id)
            racers.push_back(&entry.second);
    }
    std::stable_sort(racers.begin(), racers.end(),
                     [](const Player* a, const Player* b) { return a->rank > b->rank; });
    const std::size_t place = std::min(static_cast<std::size_t>(ownPlace), racers.size());
    racers.insert(racers.begin() + static_cast<std::ptrdiff_t>(place), &call.player);
    Json top = Json::List(), around = Json::List();
    for (std::size_t i = 0; i < racers.size(); ++i) {
        Json entry = record(call, *racers[i]);
        entry["rank"] = racers[i]->rank;
        entry["ranking"] = static_cast<int>(i) + 1;
        entry["score"] = best - step * static_cast<int>(i);
        entry["party"] = partyOf(*racers[i]);
        if (i < 10) top.add(entry);
        if (i + 3 >= place && i <= place + 3) around.add(entry);
    }
    return {{"top10", top}, {"periphery", around}};
}

Json listRankings(Call& call) {
    constexpr int kTotal = 12, kGroup = 4;
    return {{"all", rank(call, 72000, 1900, kTotal)},
            {"group", rank(call, 48000, 2300, kGroup)},
            {"ranking_data", Json{{"group_ranking", kGroup + 1}, {"total_ranking", kTotal + 1}}}};
}

// ---- Boards ----

// Null for a board that isn't there, and without the energy for it.
Board* enterBoard(Call& call, const char* cost) {
    const int quest = call.asked["quest_id"].number();
    const Rows::Row master = call.rows.one("traversal_expanded_quests", {{"quest_id", quest}});
    if (!master) {
        call.refuse(kNotOpen);
    } else if (!spendEnergy(call, master.number(cost))) {
        call.refuse(kNoEnergy);
    } else {
        return &call.player.boards[quest];
    }
    return nullptr;
}

Json challengeBoard(Call& call) {
    Board* board = enterBoard(call, "challenge_stamina");
    if (!board) return {};
    board->in_progress = true;
    board->cells.clear();
    return {{"traversals", boards(call)}, {"stamina", stamina(call)}};
}

Json resetCell(Call& call) {
    Board* board = enterBoard(call, "reset_stamina");
    if (!board) return {};
    board->cells.erase(call.asked["stage_id"].number());
    return {{"traversals", boards(call)}, {"stamina", stamina(call)}};
}

Json listLineRewards(Call&) {
    Json rewards = Json::List();
    for (int line : {1, 2, 3, 5, 8}) {
        Reward reward;
        reward.type = line < 5 ? "bit" : "polygon";
        reward.value = line < 5 ? 1000 * line : 1;
        Json json = record(reward);
        json["line"] = line;
        rewards.add(json);
    }
    return {{"traversal_reward_list", rewards}};
}

Json listBoardParties(Call& call) {
    Json parties = Json::List();
    for (int stage : {1, 2, 3}) {
        auto somebody = call.world.players.find(20 - stage);
        if (somebody != call.world.players.end())
            parties.add(Json{{"stage_id", stage}, {"party", partyOf(somebody->second)}});
    }
    return {{"parties", parties}};
}

// ---- Friends ----

Json askFriends(Call& call) {
    Json outcomes = Json::List();
    for (const Json& receiver : call.asked["receiver_id"].list()) {
        const bool isFirstTime = call.player.askedFriends.insert(receiver.number()).second;
        outcomes.add(Json{{"receiver_id", receiver.number()},
                          {"is_friend", false},
                          {"is_sent", !isFirstTime},
                          {"is_limit", false}});
    }
    return outcomes;
}

}  // namespace

void addContestAnswers(Answers& answers) {
    answers["quest/ranking"] = listRankings;
    answers["traversal/challenge"] = challengeBoard;
    answers["traversal/reset"] = resetCell;
    answers["traversal/reward_list"] = listLineRewards;
    answers["traversal/clear_party"] = listBoardParties;
    answers["friend/request/send"] = askFriends;
}

}  // namespace world
