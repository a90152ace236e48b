#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class PurchaseKeeper;

// Stand-in: shows only its name. The store for the paid currency.
class PurchaseView : public StandInView {
public:
    static PurchaseView* create(PurchaseKeeper* keeper) { return engine::make<PurchaseView>(); }
    std::string getViewId() const override { return "PurchaseView"; }
};
