#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <map>
#include <string>

// What of the profile others may see.
//
// Stand-in: the choice is forgotten.
class ProfileDisplaySettingKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successProfileDisplay() {}
        virtual void failProfileDisplay(int code) {}
    };

    static ProfileDisplaySettingKeeper* create() { return engine::make<ProfileDisplaySettingKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void setProfileDisplay(const std::map<std::string, bool>& shown) {
        answerDone(delegate, &Delegate::successProfileDisplay);
    }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
