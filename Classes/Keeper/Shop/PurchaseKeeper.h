#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"

// Buys the paid currency from the device's store.
class PurchaseKeeper : public Quorvane::KeeperBase {
public:
    static PurchaseKeeper* create(bool withCampaigns) {
        auto* keeper = new PurchaseKeeper;
        keeper->autorelease();
        return keeper;
    }
};
