#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <string>

// The player's invitation code, which friends get by mail and social networks, and the code of whoever has
// invited the player.
class FriendInvitationKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() = 0;
        virtual void submitInvitationCodeSucceeded() = 0;
        virtual void submitInvitationCodeFailed(int code) = 0;
    };

    static FriendInvitationKeeper* create();
    void setDelegate(Delegate* screen) { delegate = screen; }
    void init();  // reads the player's own code

    const std::string& getInvitationCode() const { return invitationCode; }
    bool isInvitationCodeValid(const std::string& code) const;  // nine digits, but not the player's own
    void submitInvitationCode(const std::string& code);

    // "LINE", "TWITTER" …: whether the texts name an address where it can be reached.
    static bool canShareVia(const std::string& service);
    // Others open what they are given.
    void shareViaLine() const { share("LINE", "FRIENDS"); }
    void shareViaTwitter() const { share("TWITTER", "OTHERS"); }
    void shareViaFacebook() const { share("FACEBOOK", "OTHERS"); }
    void shareViaEmail() const { share("EMAIL", "FRIENDS"); }
    void shareViaMarket() const;  // the game's page in the store

private:
    void share(const std::string& service, const std::string& audience) const;

    Quorvane::DelegatePtr<Delegate> delegate;
    std::string invitationCode;
};
