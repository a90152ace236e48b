#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"

class CountSlider;

// Asks how often a product is to be exchanged, and has the screen do it. For one that isn't sold out and that
// the player can pay.
class ItemExchangeDialogLayer : public DialogLayer {
public:
    static ItemExchangeDialogLayer* showYesNoDialog(ItemStoreView* screen, ItemStoreProductModel* product,
                                                    const StoreCurrency& currency);
    bool init(ItemStoreView* screen, ItemStoreProductModel* product, const StoreCurrency& currency);
    // As many more or less, as far as that goes. The slider needn't move when it has told of the change.
    void refleshDisplay(int delta, bool moveSlider);

private:
    int getMost() const;

    RefPtr<ItemStoreProductModel> product;
    StoreCurrency currency;
    Drelm::Framework::UI::UILayer* board = nullptr;
    Quorvane::MultiColorLabel* priceLabel = nullptr;
    CountSlider* slider = nullptr;
};
