#pragma once

#include "Classes/Keeper/Profile/ProfileInfo.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The player's own profile. What he has chosen for it is changed here first, and saved when the screen is
// left.
class ProfileKeeper : public Quorvane::KeeperBase, public ProfileInfo {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireProfileInfo() {}
        virtual void failInquireProfileInfo(int code) {}
        virtual void successSaveProfileInfo() {}
        virtual void failSaveProfileInfo(int code) {}
    };

    static ProfileKeeper* create(Delegate* screen);
    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }

    void inquireProfileInfo();  // and what of it others may see, into the settings
    void saveProfileInfo();

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
