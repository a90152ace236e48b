#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Shop/StoreVisit.h"

// A draw costs more polygons than the player has: one or two packs that help at once. Whatever he does then
// leads back, or to the shop.
class GachaView::PolygonShortageDialog : public LayoutDialog, public StoreVisit {
public:
    using Products = Quorvane::PurchaseModel::List;

    static PolygonShortageDialog* show(const std::string& message, Node* screen, const Products& products);
    bool init(const std::string& message, Node* screen, const Products& products);

    void playEntrance() override;  // once the store has said what the packs cost

private:
    void productsArrived() override;
    void toldNoProducts() override { goBack(); }
    void toldEnd(bool isBought) override;
    void backPressed() override { goBack(); }
    void goBack();

    Products products;
    bool hasPrices = false;
};
