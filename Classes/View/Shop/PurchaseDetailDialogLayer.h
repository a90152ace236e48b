#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

namespace Quorvane {
class PurchaseModel;
}

// All about one product: what is in it, what it costs, and the way to buy it.
// Stand-in: this device has no store, and the dialog says so instead of selling.
class PurchaseDetailDialogLayer : public DialogLayer {
public:
    using DialogLayer::DialogLayer;

    // `closed` runs once the player is through with it, whatever he did. Null when there is no dialog; nobody
    // is called then.
    static PurchaseDetailDialogLayer* showDialog(Quorvane::PurchaseModel* product, Node* parent,
                                                 const std::function<void()>& closed);
};
