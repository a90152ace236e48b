/*
 * Loads the proposed players into `candidates` and tells the delegate how it went.
 */
#include "Classes/Keeper/Friend/FriendRequestListKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"

void FriendRequestListKeeper::inquireFriends() {
    auto done = [this](const Fields& answer) {
        // Emptied on success, so a failed inquiry leaves the earlier proposals in place.
        candidates.clear();
        for (const Fields& record : answer.list())
            candidates.pushBack(readFriend(record, HelperType::Helpmate));
        if (delegate) delegate->successInquireFriends();
    };
    ask("friend/list/candidate", {}, done, [this](int code) {
        if (delegate) delegate->failInquireFriends(code);
    });
}
