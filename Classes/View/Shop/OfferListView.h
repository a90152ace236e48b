#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "Classes/models/Shop/PurchaseModel.h"

// Banners of what is sold for money: what can still be bought first, then what is sold out.
class OfferListView : public MenuListView {
public:
    std::string getViewId() const override { return "ShopView"; }
    void onEnter() override;

protected:
    OfferListView() : MenuListView("ShopView", "SHOP") {}

    void addRows() override;
    void refresh();
    // Some products share a banner, and open in a list of their own: 0 is the shop itself.
    virtual int getGroup() const { return 0; }
    virtual void openGroup(int group) {}

private:
    using Product = Quorvane::PurchaseModel;

    BasicMenuList::BasicMenuListItem* makeRow(Product* product);
    void open(Product* product);
    void markSeen() const;
};
