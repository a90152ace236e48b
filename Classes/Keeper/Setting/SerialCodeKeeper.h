#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Sends a promotion code. What it brings comes into the gift box.
class SerialCodeKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSendSerialCode() {}
        virtual void failSendSerialCode(int code) {}
    };

    static SerialCodeKeeper* create() { return engine::make<SerialCodeKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendSerialCode(const std::string& code);  // as it was typed

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
