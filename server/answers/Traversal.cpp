// Boards whose cells are stages.
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

constexpr int kNoEnergy = 2901, kNotOpen = 2903;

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

}  // namespace

void addTraversalAnswers(Answers& answers) {
    answers["traversal/challenge"] = challengeBoard;
    answers["traversal/reset"] = resetCell;
    answers["traversal/reward_list"] = listLineRewards;
    answers["traversal/clear_party"] = listBoardParties;
}

}  // namespace world
