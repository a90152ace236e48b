#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Shop/StoreVisit.h"

// All about one product: what is in it, what it costs, and the way to buy it.
class PurchaseDetailDialogLayer : public LayoutDialog, public StoreVisit {
public:
    // `closed` runs once the player is through with it, whatever he did. Without a parent it belongs to the
    // current screen. Null when there is no dialog; nobody is called then.
    static PurchaseDetailDialogLayer* showDialog(Quorvane::PurchaseModel* product, Node* parent,
                                                 const std::function<void()>& closed);
    bool init(Quorvane::PurchaseModel* product, const std::function<void()>& closed);

private:
    void playEntrance() override;
    void productsArrived() override;
    void toldNoProducts() override { finish(); }
    void toldEnd(bool isBought) override;
    void backPressed() override { finish(); }
    void finish() { leave(closed); }

    void stretch();
    void showProduct();
    void showLimit();
    void askToBuy();

    RefPtr<Quorvane::PurchaseModel> product;
    std::function<void()> closed;
    bool isFilled = false;  // it shows itself when the store has answered
};
