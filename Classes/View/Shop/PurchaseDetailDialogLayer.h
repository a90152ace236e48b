#pragma once

#include "Classes/View/Dialog/StandInDialog.h"
#include "Classes/models/Shop/PurchaseModel.h"

// Stand-in: all about one product.
class PurchaseDetailDialogLayer : public DialogLayer {
public:
    using DialogLayer::DialogLayer;

    static PurchaseDetailDialogLayer* showDialog(Quorvane::PurchaseModel* product, Node* parent,
                                                 const std::function<void()>& closed) {
        auto answered = [closed](auto*, auto) {
            if (closed) closed();
        };
        return showStandInDialog<PurchaseDetailDialogLayer>(product->getName(), parent, answered);
    }
};
