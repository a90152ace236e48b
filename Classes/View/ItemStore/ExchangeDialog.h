/*
 * Declares the store screen's dialog for reporting on one product, with an OK button and a
 * callback for when it is answered.
 */
#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"

// Tells something about a product, with its picture.
class ItemStoreView::ExchangeDialog : public DialogLayer {
public:
    // Returns null if the dialog can't be built.
    static ExchangeDialog* showOKDialog(ItemStoreView* screen, ItemStoreProductModel* product,
                                        const std::string& message, std::function<void()> closed);
    bool init(ItemStoreProductModel* product, const std::string& message, std::function<void()> closed);
};
