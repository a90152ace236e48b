// Common battles: the host enters and pays, his guests fight the same enemies.
#include "server/Battles.h"
#include "server/answers/Answers.h"

#include <utility>

namespace world {

namespace {

constexpr int kNoHost = -9000;

bool isSame(const Battle& a, const Battle& b) {
    return a.quest_id == b.quest_id && a.stage_id == b.stage_id;
}

Json scan(Call& call) {
    const auto host = call.world.players.find(call.asked["host_id"].number());
    if (host == call.world.players.end()) return call.refuse(kNoHost);
    Call hosts{call.asked, call.rows, call.files, call.world, host->second, call.now};
    Json answer = scanBattle(hosts, {call.asked["quest_id"].number(), call.asked["stage_id"].number()});
    if (hosts.code != 0) return call.refuse(hosts.code);
    const int number = host->second.battle.number + 1;
    answer["quest_transaction_id"] = std::to_string(host->first) + "-" + std::to_string(number);
    if (host->first == call.player.player_id) return answer;
    call.player.nextBattle = host->second.nextBattle;
    answer["stamina_cost"] = 0;
    return answer;
}

// Only who has looked at the same battle can be taken along.
void take(Player& guest, const Player& host) {
    if (guest.nextBattle.scan.isNull() || !isSame(guest.nextBattle, host.battle)) return;
    const int number = guest.battle.number + 1;
    guest.battle = std::exchange(guest.nextBattle, Battle());
    guest.battle.number = number;
    guest.battle.isOpen = true;
    guest.battle.hostId = host.player_id;
    guest.battle.party = host.battle.party;
    guest.battle.helpers = Json::List{host.player_id};
    for (const Json& helper : host.battle.helpers.list()) {
        if (helper.number() != guest.player_id) guest.battle.helpers.add(helper);
    }
}

Json begin(Call& call) {
    call.player.current_deck_no = call.asked["deck_no"].number();
    Json answer = beginBattle(call, {call.asked["quest_id"].number(), call.asked["stage_id"].number()});
    if (call.code != 0) return {};
    call.player.battle.hostId = call.player.player_id;
    for (const Json& helper : call.asked["helpers"].list()) {
        const auto guest = call.world.players.find(helper.number());
        if (guest != call.world.players.end() && guest->first != call.player.player_id)
            take(guest->second, call.player);
    }
    return answer;
}

Json noteTalk(Call&) {
    return {};
}

}  // namespace

void addCoopAnswers(Answers& answers) {
    answers["quest/multi/scan"] = scan;
    answers["quest/multi/crack"] = begin;
    answers["quest/multi/complete"] = clearBattle;
    answers["quest/multi/failure"] = answers["quest/multi/abort"] = leaveBattle;
    answers["quest/multi/chat_log"] = noteTalk;
}

}  // namespace world
