#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

class PlayerModel;

// Takes the account to another device, by a code with a password or by the platform's sign-in, and resets it.
// Code and password are only shown: they are neither stored nor logged.
class TakeoverKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successGenerate() {}
        virtual void failGenerate(int code) {}
        virtual void successConfirmGenerated() {}
        virtual void failConfirmGenerated(int code) {}
        virtual void old_successTakeover() {}
        // 9900: the sign-in belongs to another player. 9902: it failed.
        virtual void old_failTakeover(int code) {}
        virtual void successTakeoverApple() {}
        virtual void failTakeoverApple(int code) {}
        virtual void successResetAccount() {}
        virtual void failResetAccount(int code) {}
    };

    static TakeoverKeeper* create() { return engine::make<TakeoverKeeper>(); }
    TakeoverKeeper();
    ~TakeoverKeeper() override;
    void setDelegate(Delegate* screen) { delegate = screen; }

    void generate();
    const std::string& getGeneratedId() const { return generatedId; }
    const std::string& getGeneratedPassword() const { return generatedPassword; }
    void confirmGenerated();
    static bool isGenerated() { return generated; }  // as the server last said

    // ---- The platform's sign-in ----
    // Links it to this player, unless it is another's: `old_saveAccount` does so all the same.
    void old_takeover();
    void old_saveAccount();
    void old_cancelLoggingIn();
    PlayerModel* old_getSavedPlayer() const { return savedPlayer; }  // the other one: id, name and rank

    // This platform has no such sign-in.
    void requestTakeoverByApple() {}
    void requestGetAppleId() {}
    void requestSetAppleId() {}
    void successSigninWithAppleLogin() { requestGetAppleId(); }
    void failSigninWithAppleLogin(const char* message);

    // The server forgets the player, then this device does.
    void requestResetAccount();

private:
    void old_successGooglePlusLogin();
    void old_failGooglePlusLogin(const char* message);
    void old_cancelGooglePlusLogin() { old_failGooglePlusLogin(""); }
    void old_inquirePlayerId();
    void old_logOutThenFail(int code);
    static void dropLocalData();

    static inline bool generated = false;

    int cancels = 0;
    Quorvane::DelegatePtr<Delegate> delegate;
    std::string generatedId, generatedPassword, token;
    RefPtr<PlayerModel> savedPlayer;
};
