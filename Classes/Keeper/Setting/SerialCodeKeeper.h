#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Sends a promotion code.
//
// Stand-in: every code is taken and gives nothing.
class SerialCodeKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSendSerialCode() {}
        virtual void failSendSerialCode(int code) {}
    };

    static SerialCodeKeeper* create() { return engine::make<SerialCodeKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendSerialCode(const std::string& code) { answerDone(delegate, &Delegate::successSendSerialCode); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
