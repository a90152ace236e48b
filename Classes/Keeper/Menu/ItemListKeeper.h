#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Uses one of the player's items.
class ItemListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successUse() {}
        virtual void failUse(int code) {}  // 9905: the player has none
    };

    static ItemListKeeper* create() { return engine::make<ItemListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void use(const std::string& itemCode);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};
