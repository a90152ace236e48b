#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Moves the account to another device by a code and a password.
//
// Stand-in: no code is issued.
class TakeoverKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successGenerate() {}
        virtual void failGenerate(int code) {}
        virtual void successConfirmGenerated() {}
        virtual void failConfirmGenerated(int code) {}
        virtual void old_successTakeover() {}
        virtual void old_failTakeover(int code) {}
        virtual void successTakeoverApple() {}
        virtual void failTakeoverApple(int code) {}
        virtual void successResetAccount() {}
        virtual void failResetAccount(int code) {}
    };

    static TakeoverKeeper* create() { return engine::make<TakeoverKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void generate() { answerDone(delegate, &Delegate::successGenerate); }
    void confirmGenerated() { answerDone(delegate, &Delegate::successConfirmGenerated); }
    void requestResetAccount() { answerDone(delegate, &Delegate::successResetAccount); }
    static bool isGenerated() { return true; }  // home has nothing to remind of

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
