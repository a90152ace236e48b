// Rankings: everybody whom nobody plays takes part, and so does who asks.
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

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

}  // namespace

void addRankingAnswers(Answers& answers) {
    answers["quest/ranking"] = listRankings;
}

}  // namespace world
