/*
 * Fetches the requests the player has sent and withdraws single ones. Both methods touch `sents`
 * and `My::friendsApplying()` after the server has agreed, so a failure leaves the two lists as
 * they were and merely hands its code to the delegate.
 */
#include "Classes/Keeper/Friend/FriendApplicationKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/models/Player/My.h"

void FriendApplicationKeeper::inquireSent() {
    auto done = [this](const Fields& answer) {
        sents.clear();
        for (const Fields& record : answer.list()) sents.pushBack(readFriendRequest(record));
        My::friendsApplying() = sents;
        if (delegate) delegate->successInquireSent();
    };
    ask("friend/list/sent", {}, done, [this](int code) {
        if (delegate) delegate->failInquireSent(code);
    });
}

void FriendApplicationKeeper::cancel(FriendModel* request) {
    // Holds the request until the answer comes, even if a new inquiry has emptied the lists by
    // then.
    auto done = [this, request = RefPtr<FriendModel>(request)](const Fields&) {
        sents.eraseObject(request);
        My::friendsApplying().eraseObject(request);
        if (delegate) delegate->successCancel();
    };
    send("friend/request/cancel", {{"request_id", request->getRequestId()}}, done, [this](int code) {
        if (delegate) delegate->failCancel(code);
    });
}
