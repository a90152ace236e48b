#pragma once

#include "libs/Quorvane/Internal/SnsSession.h"

namespace Quorvane {

// The sign-in that old account transfers go by.
class GooglePlusWrapper : public Internal::SnsSession {
public:
    static GooglePlusWrapper* getInstance();
    // The caller keeps it alive.
    static void setInstance(GooglePlusWrapper* wrapper);

    int getType() const override { return 2; }
    // Nobody is answered any more.
    virtual void cancelLoggingIn() { forgetAttempt(); }

protected:
    GooglePlusWrapper() : SnsSession("GooglePlusHelper") {}
    bool callLogout() override;
};

}  // namespace Quorvane
