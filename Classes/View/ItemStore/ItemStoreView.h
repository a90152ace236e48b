#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class ItemStoreModel;

// Stand-in: shows only its name. What an exchange store has to give.
class ItemStoreView : public StandInView {
public:
    static ItemStoreView* create(ItemStoreModel* store) { return engine::make<ItemStoreView>(); }
    std::string getViewId() const override { return "ItemStoreView"; }
};
