/*
 * Handles the requests others have sent to the player. An inquiry fills `receives` and copies it
 * to `My::friendsApplied()`; accepting and denying share answer(), which sends the request's id
 * and runs the given step on success. Accepting then goes on to a second call to the server, and
 * the delegate hears of success when that one has ended.
 */
#include "Classes/Keeper/Friend/FriendApprovalKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/models/Player/My.h"

static constexpr const char* kUpdated = "NOTIFY_FRIENDS_UPDATED";

void FriendApprovalKeeper::inquireReceived() {
    auto done = [this](const Fields& answer) {
        receives.clear();
        for (const Fields& record : answer.list()) receives.pushBack(readFriendRequest(record));
        My::friendsApplied() = receives;
        dispatchCustomEvent(kUpdated);
        if (delegate) delegate->successInquireReceived();
    };
    ask("friend/list/received", {}, done, [this](int code) {
        if (delegate) delegate->failInquireReceived(code);
    });
}

void FriendApprovalKeeper::erase(FriendModel* request) {
    receives.eraseObject(request);
    My::friendsApplied().eraseObject(request);
}

void FriendApprovalKeeper::answer(const std::string& path, FriendModel* request,
                                  std::function<void(FriendModel*)> done, Failure failure) {
    // Both callbacks hold the request through this, so it outlives its removal from the lists.
    const RefPtr<FriendModel> held = request;
    auto failed = [this, held, failure](int code) {
        // The lists lose the request before the screen is told, so a screen that redraws on
        // failure no longer shows it.
        if (code == kRequestIsGone) erase(held);
        // A member pointer is called through a plain pointer, hence the conversion first.
        if (Delegate* screen = delegate) (screen->*failure)(code);
    };
    send(
        path, {{"request_id", request->getRequestId()}}, [held, done](const Fields&) { done(held); }, failed);
}

void FriendApprovalKeeper::accept(FriendModel* request) {
    auto done = [this](FriendModel* accepted) {
        // Entered among the friends at once, without waiting for the inquiry that follows.
        My::friends().pushBack(accepted);
        erase(accepted);
        for (auto* list : {&My::friends(), &My::friendsApplied()}) {
            for (FriendModel* entry : *list) entry->setUnread(false);
        }
        inquireList();
    };
    answer("friend/request/accept", request, done, &Delegate::failAccept);
}

// Lets the server bring its own list up to date. They are friends whatever comes of it.
void FriendApprovalKeeper::inquireList() {
    // Success and failure of the inquiry both end here, because the acceptance itself has already
    // gone through. The list in the answer isn't read.
    auto ended = [this] {
        dispatchCustomEvent(kUpdated);
        if (delegate) delegate->successAccept();
    };
    ask(
        "friend/list/friend", {}, [ended](const Fields&) { ended(); }, [ended](int) { ended(); });
}

void FriendApprovalKeeper::deny(FriendModel* request) {
    auto done = [this](FriendModel* denied) {
        erase(denied);
        dispatchCustomEvent(kUpdated);
        if (delegate) delegate->successDeny();
    };
    answer("friend/request/deny", request, done, &Delegate::failDeny);
}

void FriendApprovalKeeper::makeAllRead() {
    // `receives` needs no loop of its own: an inquiry puts the same objects into both lists.
    for (FriendModel* request : My::friendsApplied()) request->setUnread(false);
    dispatchCustomEvent(kUpdated);
}
