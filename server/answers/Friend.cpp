// Who wants whom as a friend.
#include "server/answers/Answers.h"

namespace world {

namespace {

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

void addFriendAnswers(Answers& answers) {
    answers["friend/request/send"] = askFriends;
}

}  // namespace world
