#include "Classes/View/Gacha/PolygonShortageDialog.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/ProductRow.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Dialog = GachaView::PolygonShortageDialog;
using Quorvane::PurchaseModel;

Dialog* Dialog::show(const std::string& message, Node* screen, const Products& products) {
    auto* dialog = engine::make<PolygonShortageDialog>(message, screen, products);
    if (dialog) dialog->LayoutDialog::show(nullptr, screen);
    return dialog;
}

bool Dialog::init(const std::string& message, Node* screen, const Products& offered) {
    constexpr std::size_t kMost = 2;
    products = offered;
    while (products.size() > kMost) products.popBack();
    if (!open(products.size() < kMost ? "View/Gacha_Polygon_Shortage_Dialog.ccbi"
                                      : "View/Gacha_Polygon_Shortage_Dialog_s.ccbi"))
        return false;
    layout->setVisible(false);
    auto* words = engine::make<Quorvane::MultiColorLabel>();
    words->setHorizontalAlignment(engine::HAlign::center);
    words->setDefaultSize(23);
    words->setDefaultColor({65, 66, 88});
    words->setString(message);
    words->setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->GetUIComponent("description")->addChild(words);
    for (std::size_t i = 0; i < products.size(); ++i)
        layout->whenTapped("btn_item" + std::to_string(i + 1), [this, i] { buy(products[i]); });
    layout->whenTapped("btn_shop", [this] {
        leave([] { DefaultTransition::transitTo(TransitViews::Shop, DefaultTransition::kInPlace); });
    });
    layout->whenTapped("dialogClose", [this] { goBack(); });
    inquireOnly(screen, PurchaseKeeper::create(false), PurchaseKeeper::ProductType::Currency);
    return true;
}

void Dialog::playEntrance() {
    if (hasPrices) LayoutDialog::playEntrance();
}

// With the store's names and prices; what its list lacks stays as it was offered.
void Dialog::productsArrived() {
    const Products& fresh = keeper->getProducts();
    for (std::size_t i = 0; i < products.size(); ++i) {
        const auto same = std::find_if(fresh.begin(), fresh.end(), [&](const PurchaseModel* product) {
            return product->getId() == products[i]->getId();
        });
        if (same != fresh.end()) products.replace(i, *same);
        showProductRow(layout->GetChildLayer("item" + std::to_string(i + 1)), *products[i], true);
    }
    hasPrices = true;
    layout->setVisible(true);
    if (isRunning()) playEntrance();
}

void Dialog::toldEnd(bool isBought) {
    if (isBought) goBack();
}

void Dialog::goBack() {
    leave([] { DefaultTransition::popToPrevious(true); });
}
