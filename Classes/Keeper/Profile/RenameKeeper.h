#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Gives the player another name.
//
// Stand-in: every name is allowed, and none is kept.
class RenameKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRename() {}
        virtual void failRename(int code) {}
        virtual void successApiNameCheck(bool isAllowed, const std::string& text) {}
        virtual void failApiNameCheck(int code) {}
    };

    static RenameKeeper* create() { return engine::make<RenameKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    bool isNameValid(const std::string& name) const { return !name.empty(); }
    void apiNameCheck(const std::string& text) {
        engine::Director::getInstance()->getScheduler()->post([delegate = delegate, text] {
            if (delegate) delegate->successApiNameCheck(true, text);
        });
    }
    void rename(const std::string& name) { answerDone(delegate, &Delegate::successRename); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
