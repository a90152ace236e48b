#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "Classes/models/Shop/PurchaseModel.h"

#include <optional>

// Banners of what is sold for money: what can still be bought first, then what is sold out.
class OfferListView : public MenuListView {
public:
    std::string getViewId() const override { return "ShopView"; }
    void onEnter() override;

protected:
    using Product = Quorvane::PurchaseModel;

    OfferListView() : MenuListView("ShopView", "SHOP") {}

    void addRows() override;
    void refresh();
    // The shop itself has none, and shows each group as one banner.
    virtual std::optional<int> getGroup() const { return std::nullopt; }
    virtual void openGroup(int group) {}

    RefPtr<Product> first;  // by order and priority, sold out or not

private:
    bool isHere(const Product* product) const;
    BasicMenuList::BasicMenuListItem* makeRow(Product* product);
    void open(Product* product);
    void markSeen() const;
};
