#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class ShopKeeper;

// Stand-in: shows only its name. The shop.
class ShopView : public StandInView {
public:
    static ShopView* create(ShopKeeper* keeper) { return engine::make<ShopView>(); }
    std::string getViewId() const override { return "ShopView"; }
};
