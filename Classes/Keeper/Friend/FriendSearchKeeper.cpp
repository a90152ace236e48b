/*
 * Looks up players by code and sends them requests. A search passes through the check of the
 * code's form, the server and `results`. A request is judged by the records in its answer, as an
 * answer that arrives well may still say that the player couldn't be asked.
 */
#include "Classes/Keeper/Friend/FriendSearchKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

bool FriendSearchKeeper::isFriendCodeValid(const std::string& code) {
    // The length must be tested as well, since an empty text has no wrong character either.
    // "12345678" fails by its length, "12345678a" by its letter.
    return code.size() == 9 && code.find_first_not_of("0123456789") == std::string::npos;
}

void FriendSearchKeeper::failSearchFeiend(int code) {
    if (delegate) delegate->failSearchFriend(code);
}

void FriendSearchKeeper::searchFriend(const std::string& code) {
    // Here the delegate is called before searchFriend() returns, and the earlier results stay.
    if (!isFriendCodeValid(code)) return failSearchFeiend(kNobodyFound);
    auto done = [this](const Fields& answer) {
        results.clear();
        for (const Fields& record : answer.list())
            results.pushBack(readFriend(record, HelperType::Helpmate, "rank"));
        if (delegate) delegate->successSearchFriend();
    };
    ask("friend/search", {{"search_code", code}}, done, [this](int why) { failSearchFeiend(why); });
}

void FriendSearchKeeper::sendRequest(FriendModel* entry) {
    auto failed = [this](int code) {
        if (delegate) delegate->failSendRequest(code);
    };
    auto done = [this, failed](const Fields& answer) {
        // The first record with a code other than 0 ends the loop, so the delegate gets one call
        // in all.
        for (const Fields& record : answer.list()) {
            if (const int code = takeOutcome(record)) return failed(code);
        }
        if (delegate) delegate->successSendRequest();
    };
    // The server takes a list of receivers, here with a single number in it.
    send("friend/request/send", {{"receiver_id", ValueVector{Value(entry->getPlayer()->getId())}}}, done,
         failed);
}

int FriendSearchKeeper::takeOutcome(const Fields& record) {
    if (record.flag("is_friend")) return kAlreadyFriends;
    if (record.flag("is_sent")) return kAlreadyAsked;
    if (record.flag("is_limit")) return kFriendsFull;
    // The new entry carries nothing but the player's number, which is all that is read from the
    // record.
    PlayerModel* player = PlayerModel::create();
    player->setId(record.number("receiver_id"));
    FriendModel* asked = FriendModel::create();
    asked->setPlayer(player);
    My::friendsApplying().pushBack(asked);
    return 0;
}
