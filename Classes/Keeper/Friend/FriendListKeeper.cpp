/*
 * Keeps the list of friends in step with the server and loads the profile of a single player. A
 * successful inquiry replaces both `friends` and `My::friends()`, then clears these players out of
 * the open requests. Other parts of the game learn of a new list or of read marks by the custom
 * event, while the delegate hears how its own calls went.
 */
#include "Classes/Keeper/Friend/FriendListKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"

#include <algorithm>

// Removes the first request that belongs to this player, if there is one. Requests without a
// player are passed over.
static void eraseRequest(Vector<FriendModel*>& requests, int player) {
    const auto found = std::find_if(requests.begin(), requests.end(), [player](const FriendModel* request) {
        return request->getPlayer() && request->getPlayer()->getId() == player;
    });
    // Erasing at end() would be undefined, and most friends have no open request.
    if (found != requests.end()) requests.erase(found);
}

// Builds the failure callback for any of the delegate's methods. The delegate is looked up when
// the failure arrives, so a screen set in the meantime is the one that hears of it.
FriendListKeeper::Failed FriendListKeeper::failed(void (Delegate::*failure)(int code)) {
    return [this, failure](int code) {
        if (Delegate* screen = delegate) (screen->*failure)(code);
    };
}

void FriendListKeeper::inquireFriends() {
    auto done = [this](const Fields& answer) {
        friends.clear();
        for (const Fields& record : answer.list()) {
            FriendModel* entry = readFriend(record, HelperType::Friend, "rank");
            entry->setFavorite(record.flag("favorite_flg"));
            entry->setUnread(record.flag("unread_flg"));
            friends.pushBack(entry);
        }
        My::friends() = friends;
        // Somebody who has accepted since the last inquiry may still stand among the requests. If
        // player 7 is in the answer, his entry leaves the sent and the received ones alike.
        for (const FriendModel* entry : friends) {
            eraseRequest(My::friendsApplying(), entry->getPlayer()->getId());
            eraseRequest(My::friendsApplied(), entry->getPlayer()->getId());
        }
        dispatchCustomEvent("NOTIFY_FRIENDS_UPDATED");
        if (delegate) delegate->successInquireFriends();
    };
    ask("friend/list/friend", {}, done, failed(&Delegate::failInquireFriends));
}

void FriendListKeeper::makeFavorite(FriendModel* entry, bool favorite) {
    auto done = [this, entry = RefPtr<FriendModel>(entry)](const Fields& answer) {
        // Takes the state the server reports: if 1 was asked for and 0 comes back, the entry is no
        // favorite.
        entry->setFavorite(answer.number("favorite_flg") == 1);
        if (delegate) delegate->successMakeFavorite();
    };
    ask("friend/favorite", {{"friend_id", entry->getPlayer()->getId()}, {"favorite_flg", favorite ? 1 : 0}},
        done, failed(&Delegate::failMakeFavorite));
}

void FriendListKeeper::removeFriend(FriendModel* entry) {
    // The entry is held here, so erasing it from the first list can't destroy it before the second
    // is searched.
    auto done = [this, entry = RefPtr<FriendModel>(entry)](const Fields&) {
        My::friends().eraseObject(entry);
        friends.eraseObject(entry);
        if (delegate) delegate->successRemoveFriend();
    };
    send("friend/remove", {{"friend_id", entry->getPlayer()->getId()}}, done,
         failed(&Delegate::failRemoveFriend));
}

void FriendListKeeper::makeAllRead() {
    // `friends` needs no loop, as an inquiry puts the same objects into both lists.
    for (FriendModel* entry : My::friends()) entry->setUnread(false);
    dispatchCustomEvent("NOTIFY_FRIENDS_UPDATED");
}

void FriendListKeeper::inquireProfileInfo(FriendModel* other) {
    auto done = [this](const Fields& answer) {
        readProfile(answer);
        // It comes as a text within the text.
        const Value& settings = answer.raw("display_settings");
        if (settings.getType() == Value::Type::string)
            display = Fields(CCJSONConverter::dictionaryFrom(settings.asString()));
        if (delegate) delegate->successInquireProfileInfo();
    };
    ask("profile/get_other", {{"other_player_id", other->getPlayer()->getId()}}, done,
        failed(&Delegate::failInquireProfileInfo));
}
