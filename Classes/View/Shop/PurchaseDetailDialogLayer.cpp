#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/View/Shop/PackContents.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Quorvane::DateTime;
using Quorvane::Localized;
using Quorvane::PurchaseModel;
using Limit = PurchaseModel::LimitType;

namespace {

std::string text(const char* key) {
    return Localized::textOf("PurchaseDetailDialogLayer", key);
}

}  // namespace

PurchaseDetailDialogLayer* PurchaseDetailDialogLayer::showDialog(PurchaseModel* product, Node* parent,
                                                                 const std::function<void()>& closed) {
    auto* dialog = engine::make<PurchaseDetailDialogLayer>(product, closed);
    if (!dialog) return nullptr;
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    dialog->show(nullptr, parent || !scene ? parent : scene->getCurrentLayer());
    return dialog;
}

bool PurchaseDetailDialogLayer::init(PurchaseModel* offered, const std::function<void()>& told) {
    if (!offered || !open("View/Shop_Buy_Dialog.ccbi")) return false;
    product = offered;
    closed = told;
    layout->whenTapped("btn_left", [this] { askToBuy(); });
    layout->whenTapped("btn_right", [this] { finish(); });
    showProduct();
    showPackContents(layout->GetUIComponent("scrollAnchor"), *product);
    enterStore(this, PurchaseKeeper::create(false), product->getType());
    return true;
}

// The store knows the price, and the server how often the player has bought it.
void PurchaseDetailDialogLayer::productsArrived() {
    constexpr int kError = -9999;
    for (PurchaseModel* known : keeper->getProducts()) {
        if (known->getId() != product->getId()) continue;
        product = known;
        return showProduct();
    }
    tell(Localized::textOf(kError), [this] { finish(); });
}

void PurchaseDetailDialogLayer::showProduct() {
    const bool isDaily = product->getLimitType() == Limit::PurchaseBonus;
    const bool isRunning = isDaily && keeper && keeper->getRemainDay() > 0;
    layout->setText("price_label", product->getDisplayPrice());
    layout->setShown("btn_left_disabled", isDaily ? isRunning : product->getAvailableTimes() < 1);
    const std::string banner = product->getBannerInDetailPage();
    layout->setPicture("btn_quest_banner",
                       ImageStore::getImage(banner.empty() ? product->getBanner() : banner));
    showLimit();
}

void PurchaseDetailDialogLayer::showLimit() {
    const bool isLeft = product->getAvailableTimes() > 0;
    const char* period = nullptr;
    if (product->getLimitType() == Limit::Day) period = "DAYS";
    if (product->getLimitType() == Limit::Week) period = "WEEKS";
    if (product->getLimitType() == Limit::Month) period = "MONTHS";
    layout->setShown("limit", isLeft);
    layout->setText("buy_count", Quorvane::Number::toString(product->getPurchaseCount()) + " / " +
                                     Quorvane::Number::toString(product->getLimitValue()));
    layout->setText("month_label", !isLeft ? text("PURCHASED") : period ? text(period) : "");
}

void PurchaseDetailDialogLayer::askToBuy() {
    if (const int days = keeper->getRemainDay();
        product->getLimitType() == Limit::PurchaseBonus && days > 0) {
        const auto message = [](const char* key) { return Localized::textOf("PayLoginListView", key); };
        if (DateTime::now(true).addDays(days) > product->getEnd())
            return tell(message("MESSAGE_NOT_AVAILABLE"));
        return tell(Quorvane::Number::format(days, message("MESSAGE_NOT_AVAILABLE_REPURCHASE")));
    }
    if (product->getAvailableTimes() < 1)
        return tell(Localized::textOf("ShopView", "MESSAGE_NOT_AVAILABLE_PACK"));
    buy(product);
}

void PurchaseDetailDialogLayer::toldEnd(bool isBought) {
    if (isBought && product->getLimitType() == Limit::PurchaseBonus) MyPageKeeper::clearCache();
    finish();
}
