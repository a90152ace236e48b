#pragma once

#include "Classes/Keeper/Profile/ProfileInfo.h"
#include "Classes/Keeper/Profile/ProfileRecords.h"
#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The player's friends, and what a friend's or a stranger's profile tells.
class FriendListKeeper : public Quorvane::KeeperBase, public ProfileInfo {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireFriends() {}
        virtual void failInquireFriends(int code) {}
        virtual void successMakeFavorite() {}
        virtual void failMakeFavorite(int code) {}
        virtual void successRemoveFriend() {}
        virtual void failRemoveFriend(int code) {}
        virtual void successInquireProfileInfo() {}
        virtual void failInquireProfileInfo(int code) {}
    };

    static FriendListKeeper* create() { return engine::make<FriendListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // The same objects as in `My::friends()`. Whoever is among them has left the requests of both directions.
    const Vector<FriendModel*>& getFriends() const { return friends; }
    void inquireFriends();
    void makeFavorite(FriendModel* entry, bool favorite);  // the answer decides
    void removeFriend(FriendModel* entry);
    void makeAllRead();  // here; the server isn't told

    // ---- The profile asked for last ----

    void inquireProfileInfo(FriendModel* other);
    // What the other player lets others see
    bool isShown(profileRecords::Record record) const {
        return display.flag(profileRecords::kAll[record].request);
    }
    bool isShowPlayerID() const { return isShown(profileRecords::PlayerId); }
    bool isShowBugmaxUnitsCount() const { return isShown(profileRecords::BugmaxUnits); }
    bool isShowCatalogUnitsCount() const { return isShown(profileRecords::CatalogUnits); }
    bool isShowMaxDamage() const { return isShown(profileRecords::MaxDamage); }
    bool isShowStoryProgress() const { return isShown(profileRecords::StoryProgress); }
    bool isShowFriends() const { return isShown(profileRecords::Friends); }
    bool isShowLoginDays() const { return isShown(profileRecords::LoginDays); }

private:
    Failed failed(void (Delegate::*failure)(int code));

    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<FriendModel*> friends;
    Fields display;
};
