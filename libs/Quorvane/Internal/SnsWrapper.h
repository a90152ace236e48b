#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane::Internal {

// What a sign-in tells about the player. All are "" when nobody is signed in.
class SnsAccount : public Ref {
public:
    std::string first, second;  // as the network names the player
    std::string token;          // the game server's proof
};

// Sign-in with a social network. One of the three handlers runs in a later frame.
class SnsWrapper {
public:
    using Handler = void (Ref::*)();
    using FailureHandler = void (Ref::*)(const char* reason);

    virtual ~SnsWrapper() = default;
    virtual int getType() const = 0;  // 1 Facebook, 2 Google+
    virtual bool isLoggedin() = 0;
    // The target lives until it has been answered; it and the handlers may be null.
    virtual void login(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) = 0;
    virtual void logout(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) = 0;
    virtual SnsAccount* getAccount() = 0;

    template <class Target>
    void login(Target* target, void (Target::*onSuccess)(), void (Target::*onFail)(const char*),
               void (Target::*onCancel)()) {
        login(static_cast<Ref*>(target), static_cast<Handler>(onSuccess), static_cast<FailureHandler>(onFail),
              static_cast<Handler>(onCancel));
    }
};

}  // namespace Quorvane::Internal
