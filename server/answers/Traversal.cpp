// Boards whose cells are stages.
#include "server/Battles.h"
#include "server/Boards.h"
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

// Serves boards on which units that have cleared a cell are barred from further battles. The state
// is the player's boards, by quest, with cells by stage that remember their used units. Starting a
// board anew or resetting a cell costs energy and forgets those units. beginCell checks the deck
// against them, then opens an ordinary battle and leaves the deck in it.
constexpr int kNoEnergy = 2901, kNotOpen = 2903, kUnitUsed = -9001;

// Null for a board that isn't there, and without the energy for it.
Board* enterBoard(Call& call, const char* cost) {
    const int quest = call.asked["quest_id"].number();
    const Rows::Row master = call.rows.one("traversal_expanded_quests", {{"quest_id", quest}});
    // The board is looked up before energy is spent, so a wrong quest costs nothing.
    if (!master) {
        call.refuse(kNotOpen);
    } else if (!spendEnergy(call, master.number(cost))) {
        call.refuse(kNoEnergy);
    } else {
        // Indexing creates the board when the player enters it for the first time.
        return &call.player.boards[quest];
    }
    return nullptr;
}

Json challengeBoard(Call& call) {
    Board* board = enterBoard(call, "challenge_stamina");
    if (!board) return {};
    board->in_progress = true;
    // Forgets all used units, so everybody can come again.
    board->cells.clear();
    return {{"traversals", boards(call)}, {"stamina", stamina(call)}};
}

Json resetCell(Call& call) {
    Board* board = enterBoard(call, "reset_stamina");
    if (!board) return {};
    // Puts a cell without used units in place of the old one, which frees those who had cleared it
    // for the rest of the board.
    board->cells[call.asked["stage_id"].number()] = Cell{{}, true};
    return {{"traversals", boards(call)}, {"stamina", stamina(call)}};
}

Json listLineRewards(Call& call) {
    Json rewards = Json::List();
    for (const auto& [line, reward] : lineRewards(call, call.asked["quest_id"].number())) {
        Json json = record(reward);
        json["line"] = line;
        rewards.add(json);
    }
    return {{"traversal_reward_list", rewards}};
}

// With whom the player has cleared the cells.
Json listBoardParties(Call& call) {
    Json parties = Json::List();
    const auto board = call.player.boards.find(call.asked["quest_id"].number());
    // Looks with find, so that asking about a board never entered doesn't create it.
    if (board == call.player.boards.end()) return {{"parties", parties}};
    for (const auto& [stage, cell] : board->second.cells) {
        Json party = Json::List();
        for (int number : cell.used_units) {
            // Cells keep numbers, not units. One that the player no longer has is passed over.
            if (const Unit* unit = unitOf(call.player, number)) party.add(record(call.player, *unit));
        }
        // A cell with nobody to show, such as one just reset, is left out.
        if (!party.list().empty()) parties.add(Json{{"stage_id", stage}, {"party", party}});
    }
    return {{"parties", parties}};
}

// ---- The battle for a cell ----

Json scanCell(Call& call) {
    const auto cell = cellOf(call, call.asked["quest_id"].number(), call.asked["stage_id"].number());
    return cell ? scanBattle(call, *cell) : call.refuse(kNotOpen);
}

// Whoever has cleared another cell of the board can't come.
Json beginCell(Call& call) {
    const int quest = call.asked["quest_id"].number();
    const auto entry = cellOf(call, quest, call.asked["stage_id"].number());
    if (!entry) return call.refuse(kNotOpen);
    std::vector<int> deck;
    fromJson(deck, call.asked["deck"]);
    for (const auto& cell : call.player.boards[quest].cells) {
        for (int number : cell.second.used_units) {
            // Refuses before beginBattle, so nothing has been started yet. If a cell was cleared
            // with unit 12, a deck of 7, 12 and 30 is turned away.
            if (std::count(deck.begin(), deck.end(), number) > 0) return call.refuse(kUnitUsed);
        }
    }
    Json answer = beginBattle(call, *entry);
    // Kept only for a battle that has really begun; a refused one must not change the deck of the
    // battle before.
    if (call.code == 0) call.player.battle.deck = deck;
    return answer;
}

}  // namespace

void addTraversalAnswers(Answers& answers) {
    answers["traversal/challenge"] = challengeBoard;
    answers["traversal/reset"] = resetCell;
    answers["traversal/reward_list"] = listLineRewards;
    answers["traversal/clear_party"] = listBoardParties;
    answers["traversal/scan"] = scanCell;
    answers["traversal/crack"] = beginCell;
    answers["traversal/complete"] = clearBattle;
    answers["traversal/failure"] = answers["traversal/abort"] = leaveBattle;
}

}  // namespace world
