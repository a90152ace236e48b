#pragma once

#include "Classes/View/Shop/OfferListView.h"
#include "platform/engine/base/Make.h"

// The products behind a shared banner, under its name.
class GroupPurchaseListView : public OfferListView {
public:
    static GroupPurchaseListView* create(int group) { return engine::make<GroupPurchaseListView>(group); }
    bool init(int wanted) {
        group = wanted;
        return OfferListView::init();
    }

protected:
    std::optional<int> getGroup() const override { return group; }
    Bars getBars() const override {
        return {Footer::Shop, "SHOP", first ? first->getGroupName() : text("CAPTION")};
    }

private:
    int group = 0;
};
