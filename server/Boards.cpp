/*
 * Counts the full lines on a player's boards, describes the boards to the game and pays for new
 * lines when a battle ends. The layout comes from tables, the progress from the cells kept with
 * the player, and both meet by stage number. Lines are counted afresh from the cells whenever they
 * are needed; just the highest count so far is stored, and it decides which rewards are still due.
 */
#include "server/Boards.h"

#include "server/Records.h"
#include "server/Rules.h"

#include <cstdlib>

namespace world {

namespace {

// A stage has three states: no entry yet, an entry that is reset, and an entry that counts. Only
// the last helps a line.
bool isClear(const Board& board, int stage) {
    const auto cell = board.cells.find(stage);
    return cell != board.cells.end() && !cell->second.isReset;
}

// The cells of a side.
int sizeOf(const Call& call, int quest) {
    // atoi stops at the first character that is no digit, so a type such as "3x3" would give 3.
    return std::atoi(
        call.rows.one("traversal_expanded_quests", {{"quest_id", quest}}).text("board_type").c_str());
}

// Rows, columns and the two diagonals.
int mostLines(int size) {
    return 2 * size + 2;
}

// Those whose cells are all clear.
int linesOf(const Call& call, int quest, const Board& board) {
    const int size = sizeOf(call, quest);
    // One counter for each line: by x from 0, by y from size, then the two diagonals. With size 3
    // the cell x 2, y 0 raises counters 2, 3 and 7, the last since 2 + 0 is 3 - 1. Both
    // coordinates have to lie from 0 to size - 1.
    std::vector<int> clear(static_cast<std::size_t>(mostLines(size)));
    for (const Rows::Row& cell : call.rows.all("traversal_boards", {{"quest_id", quest}})) {
        if (!isClear(board, cell.number("stage_id"))) continue;
        const int x = cell.number("x"), y = cell.number("y");
        ++clear[static_cast<std::size_t>(x)];
        ++clear[static_cast<std::size_t>(size + y)];
        if (x == y) ++clear[static_cast<std::size_t>(2 * size)];
        if (x + y == size - 1) ++clear[static_cast<std::size_t>(2 * size + 1)];
    }
    int lines = 0;
    for (int count : clear) lines += count == size;
    return lines;
}

Json cells(const Call& call, int quest, const Board& board) {
    Json cells = Json::List();
    for (const Rows::Row& row : call.rows.all("traversal_boards", {{"quest_id", quest}})) {
        const int stage = row.number("stage_id");
        const auto cell = board.cells.find(stage);
        const bool isKnown = cell != board.cells.end();
        cells.add(Json{{"stage_id", stage},
                       {"completed", !isKnown               ? "new"
                                     : cell->second.isReset ? "reset"
                                                            : "clear"},
                       {"used_units", isKnown ? toJson(cell->second.used_units) : Json(Json::List())}});
    }
    return cells;
}

}  // namespace

Json boards(const Call& call) {
    Json boards = Json::List();
    for (const auto& [quest, board] : call.player.boards) {
        const Rows::Row group = call.rows.one("traversal_groups", {{"quest_id", quest}});
        boards.add(Json{{"traversal_schedule_id", group.number("traversal_schedule_id")},
                        {"quest_id", quest},
                        {"line", linesOf(call, quest, board)},
                        {"max_line", board.max_line},
                        {"in_progress", board.in_progress ? 1 : 0},
                        {"stages", cells(call, quest, board)}});
    }
    return boards;
}

std::optional<Entry> cellOf(const Call& call, int quest, int stage) {
    const auto board = call.player.boards.find(quest);
    const Rows::Row played =
        call.rows.one("traversal_expanded_stages", {{"quest_id", quest}, {"stage_id", stage}});
    if (!played || board == call.player.boards.end() || !board->second.in_progress) return std::nullopt;
    return Entry{quest, stage, played.number("reference_quest_id"), played.number("reference_stage_id"), 0};
}

std::vector<std::pair<int, Reward>> lineRewards(const Call& call, int quest) {
    const int most = mostLines(sizeOf(call, quest));
    std::vector<std::pair<int, Reward>> rewards;
    // Ends at what the board can have: size 3 allows 8 lines, so 10 and 12 drop out. The step of
    // two lines is worth 2000 of "bit", that of five one "polygon".
    for (int line : {1, 2, 3, 5, 8, 10, 12}) {
        if (line > most) break;
        Reward reward;
        reward.type = line < 5 ? "bit" : "polygon";
        reward.value = line < 5 ? 1000 * line : 1;
        reward.count = 1;
        rewards.emplace_back(line, reward);
    }
    return rewards;
}

// The rewards lie in the gift box: the game's balances are read before.
void tellBoard(Call& call, Json& answer, bool isWon) {
    const Battle& battle = call.player.battle;
    const auto found = call.player.boards.find(battle.quest_id);
    if (found == call.player.boards.end()) return;
    Board& board = found->second;
    answer["receive_traversal_rewards"] = Json::List();
    if (isWon) {
        // Has to come before the count, or a line that this win completes would be missed.
        board.cells[battle.stage_id] = Cell{battle.deck, false};
        const int lines = linesOf(call, battle.quest_id, board);
        for (const auto& [line, reward] : lineRewards(call, battle.quest_id)) {
            // Pays each step once: with 1 line paid before and 3 now, the steps 2 and 3 are due.
            if (line <= board.max_line || line > lines) continue;
            Json json = record(reward);
            json["line"] = line;
            answer["receive_traversal_rewards"].add(json);
            Gift gift;
            gift.title = line == 1 ? "The first line" : std::to_string(line) + " lines";
            gift.detail = "From the board";
            gift.reward = reward;
            addGift(call, gift);
        }
        // After the loop, which still needs the old value. It doesn't fall when cells are reset,
        // so a line cleared again brings nothing here.
        board.max_line = std::max(board.max_line, lines);
    }
    answer["traversals"] = boards(call);
}

}  // namespace world
