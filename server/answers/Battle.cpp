#include "server/Battles.h"
#include "server/Quests.h"
#include "server/Raids.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

Entry entryOf(Call& call) {
    return {call.asked["quest_id"].number(), call.asked["stage_id"].number(), 0, 0, attackCost(call)};
}

Json scan(Call& call) {
    Json answer = scanBattle(call, entryOf(call));
    if (call.code == 0) tellBoss(call, answer);
    return answer;
}

// The lesson about keys lends one, once.
Json scanForLesson(Call& call) {
    Json answer = scan(call);
    if (call.code == 0) call.player.nextBattle.isKeyLent = !call.player.force_tutorials["lock_quest"];
    return answer;
}

Json begin(Call& call) {
    call.player.current_deck_no = call.asked["deck_no"].number();
    const Entry entry = entryOf(call);
    const bool isRepeated = isUnderWay(call, entry);
    Json answer = beginBattle(call, entry);
    if (call.code == 0) attackBoss(call, answer, isRepeated);
    return answer;
}

// Scan and start in one, with the current team and the unit that the player lends to others. Whoever has lost
// the answer gets the same battle again, and pays once.
Json beginAtOnce(Call& call) {
    Player& player = call.player;
    const Entry entry = entryOf(call);
    if (isUnderWay(call, entry)) {
        Json answer = player.battle.scan;
        answer["stamina_cost"] = stageCost(call, entry.quest, entry.stage);
        answer["party"] = player.battle.party;
        return answer;
    }
    Json answer = scanBattle(call, entry);
    if (call.code == 0) beginBattle(call, entry);
    if (call.code != 0) return {};
    Json party = Json::List();
    const auto add = [&](const Unit& unit) {
        Json member = record(player, unit);
        member["owner"] = player.player_id;
        member["skin_id"] = 0;
        party.add(member);
    };
    for (const Deck& deck : player.decks) {
        if (deck.deck_no != player.current_deck_no) continue;
        for (int number : deck.members) {
            if (const Unit* unit = unitOf(player, number)) add(*unit);
        }
    }
    const Unit* helper = lentUnit(call, player, "free");
    bool isInTeam = false;
    for (const Json& member : party.list()) {
        isInTeam |= helper && member["folder_unit_no"].number() == helper->folder_unit_no;
    }
    if (helper && !isInTeam) add(*helper);
    player.battle.party = answer["party"] = party;
    return answer;
}

Json noteLog(Call&) {
    return {};
}

}  // namespace

void addBattleAnswers(Answers& answers) {
    answers["quest/solo/scan"] = scan;
    answers["quest/solo/tutorial_scan"] = scanForLesson;
    answers["quest/solo/crack"] = begin;
    answers["quest/solo/direct"] = beginAtOnce;
    answers["quest/solo/resume"] = resumeBattle;
    answers["quest/solo/complete"] = answers["quest/tutorial/complete"] = clearBattle;
    answers["quest/solo/failure"] = answers["quest/solo/abort"] = leaveBattle;
    answers["quest/log"] = answers["player/spec_log"] = noteLog;
}

}  // namespace world
