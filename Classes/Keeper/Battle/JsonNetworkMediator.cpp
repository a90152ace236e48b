#include "Classes/Keeper/Battle/JsonNetworkMediator.h"

namespace Battle {

void JsonNetworkMediator::sendComplete(const std::vector<int>& helperIds, const Place& place, PlayMode mode,
                                       engine::ValueMap statistics) {
    engine::ValueVector helpers(helperIds.begin(), helperIds.end());
    report("complete", {{"helpers", std::move(helpers)}}, place, mode, std::move(statistics), complete);
}

void JsonNetworkMediator::sendFailure(int battleCount, const Place& place, PlayMode mode,
                                      engine::ValueMap statistics) {
    report("failure", {{"battle_count", battleCount}}, place, mode, std::move(statistics), defeat);
}

void JsonNetworkMediator::sendGiveup(int battleCount, const Place& place, PlayMode mode,
                                     engine::ValueMap statistics) {
    report("abort", {{"battle_count", battleCount}, {"disconnected", 0}}, place, mode, std::move(statistics),
           giveup);
}

void JsonNetworkMediator::report(const std::string& outcome, engine::ValueMap parameters, const Place& place,
                                 PlayMode mode, engine::ValueMap statistics, const Callbacks& callbacks) {
    const bool isCommon = mode != PlayMode::Solo;
    parameters["quest_id"] = place.questId;
    parameters["stage_id"] = place.stageId;
    parameters["statistics"] = std::move(statistics);
    if (isCommon) parameters["host_id"] = place.hostId;
    auto done = [success = callbacks.success](const Fields& answer) {
        if (success) success(answer);
    };
    auto failed = [failure = callbacks.failure](int code) {
        if (failure) failure(code);
    };
    ask((isCommon ? "quest/multi/" : "quest/solo/") + outcome, std::move(parameters), done, failed);
}

}  // namespace Battle
