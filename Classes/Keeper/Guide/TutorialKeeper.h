#pragma once

#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Tells the server that the player has finished a feature's lesson, or doesn't want it. The local record is
// the screen's business.
class TutorialKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successComplete() {}
        virtual void failComplete(int code) {}
    };

    static TutorialKeeper* create() { return engine::make<TutorialKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void complete(TutorialModel::Function function);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
