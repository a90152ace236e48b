#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"

// All that a set holds. A long press tells what a thing is.
class ItemStoreView::ExchangeItemsDetailDialog : public DialogLayer {
public:
    static ExchangeItemsDetailDialog* showDialog(ItemStoreProductModel* product, Node* owner);
    bool init(ItemStoreProductModel* product);
};
