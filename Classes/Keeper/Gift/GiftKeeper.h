#pragma once

#include "Classes/models/Gift/GiftModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// The gift box: what waits for the player, and its receipt.
// Stand-in: one gift at a time, and no list of those received before.
class GiftKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void giftsChanged() {}
        virtual void failed(int code) {}
    };
    void setDelegate(Delegate* screen) { delegate = screen; }

    void getGifts();
    void receive(GiftModel* gift);

private:
    void fail(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
};
