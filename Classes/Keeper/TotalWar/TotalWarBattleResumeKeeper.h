#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Asks whether an interrupted battle of the total war may go on, and brings back the corps that fights it:
// after a start nobody has asked for the player's corps yet.
class TotalWarBattleResumeKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successResume(int continueCount) = 0;  // as the server knows it
        virtual void failResume(int code) = 0;
    };

    static TotalWarBattleResumeKeeper* create() { return engine::make<TotalWarBattleResumeKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void requestResume(int questId, int stageId, int continueCount);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
