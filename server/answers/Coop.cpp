// Common battles. The host pays, and what he has drawn counts for everybody. Each player has a result of his
// own.
#include "server/Battles.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

constexpr int kNotOpen = 2903, kFolderFull = 2003;

std::string transactionOf(const Player& host, int battle) {
    return std::to_string(host.player_id) + "-" + std::to_string(battle);
}

// Whoever asks first draws the enemies, for the host.
Json scan(Call& call) {
    const auto host = call.world.players.find(call.asked["host_id"].number());
    if (host == call.world.players.end()) return call.refuse(kNotOpen);
    if (static_cast<int>(call.player.units.size()) > call.player.folder_size) return call.refuse(kFolderFull);
    Call ofHost{call.asked, call.rows, call.files, call.world, host->second, call.now};
    Json answer = scanBattle(ofHost, {call.asked["quest_id"].number(), call.asked["stage_id"].number()});
    if (ofHost.code != 0) return call.refuse(ofHost.code);
    answer["quest_transaction_id"] = transactionOf(host->second, host->second.battle.number + 1);
    return answer;
}

// Asked by the host, once all are ready. The battle opens for each of them.
Json begin(Call& call) {
    const Entry entry{call.asked["quest_id"].number(), call.asked["stage_id"].number()};
    if (isUnderWay(call, entry)) return beginBattle(call, entry);  // the answer got lost
    Json answer = beginBattle(call, entry);
    if (call.code != 0) return {};
    const int hostId = call.player.player_id;
    call.player.current_deck_no = call.asked["deck_no"].number();
    call.player.battle.hostId = hostId;
    for (const Json& guest : call.asked["helpers"].list()) {
        const auto found = call.world.players.find(guest.number());
        if (found == call.world.players.end() || found->first == hostId) continue;
        Battle battle = call.player.battle;
        battle.number = found->second.battle.number + 1;
        battle.helpers = Json::List{hostId};
        for (const Json& other : call.asked["helpers"].list()) {
            if (other.number() != found->first) battle.helpers.add(other);
        }
        found->second.battle = std::move(battle);
    }
    return answer;
}

Json keepTalk(Call&) {
    return {};
}

}  // namespace

void addCoopAnswers(Answers& answers) {
    answers["quest/multi/scan"] = scan;
    answers["quest/multi/crack"] = begin;
    answers["quest/multi/complete"] = clearBattle;
    answers["quest/multi/failure"] = answers["quest/multi/abort"] = leaveBattle;
    answers["quest/multi/chat_log"] = keepTalk;
}

}  // namespace world
