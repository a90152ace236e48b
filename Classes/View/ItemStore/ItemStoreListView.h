#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The stores that exchange items.
class ItemStoreListView : public StandInView {
public:
    static ItemStoreListView* create() { return engine::make<ItemStoreListView>(); }
    std::string getViewId() const override { return "ItemStoreListView"; }
};
