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
    int getGroup() const override { return group; }
    Bars getBars() const override {
        for (const auto* products : {&Quorvane::PurchaseModel::getPayLoginProducts(),
                                     &Quorvane::PurchaseModel::getCampaignedProducts()}) {
            for (const Quorvane::PurchaseModel* product : *products) {
                if (product->getGroupId() == group) return {Footer::Shop, "SHOP", product->getGroupName()};
            }
        }
        return {Footer::Shop, "SHOP", text("CAPTION")};
    }

private:
    int group = 0;
};
