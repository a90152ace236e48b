#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Shop/StoreVisit.h"

// The offer for beginners, and how long it still lasts.
class FirstTimeCampaignDialogLayer : public LayoutDialog, public StoreVisit {
public:
    // Whether the shop opens it by itself: once a start, if there is something to offer.
    static bool shouldAdvertise();
    // Null without an offer.
    static FirstTimeCampaignDialogLayer* showDialog();
    bool init() override;

private:
    void productsArrived() override;
    void toldNoProducts() override { leave(); }
    void toldEnd(bool isBought) override {
        if (isBought) leave();
    }

    static bool isShown;
};
