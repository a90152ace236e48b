#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Uses one of the player's items.
//
// Stand-in: it stays.
class ItemListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successUse() {}
        virtual void failUse(int code) {}
    };

    static ItemListKeeper* create() { return engine::make<ItemListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void use(const std::string& itemCode) { answerDone(delegate, &Delegate::successUse); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
