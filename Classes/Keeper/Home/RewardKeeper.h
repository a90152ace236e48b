#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Draws a card of the scratch bonus. For each card another one is made.
class RewardKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successReceiveReward() {}
        virtual void failReceiveReward(int code) {}
    };

    static RewardKeeper* create() { return engine::make<RewardKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    void recieveScratchReward(int scratchId, int price);  // in bits
    Vector<GiftItemModel*>& getRewards() { return rewards; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<GiftItemModel*> rewards;
};
