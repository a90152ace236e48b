#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"

#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/View/Shop/PackContents.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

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
    layout->setVisible(false);
    layout->whenTapped("btn_left", [this] { askToBuy(); });
    layout->whenTapped("btn_right", [this] { finish(); });
    enterStore(this, PurchaseKeeper::create(false), product->getType());
    return true;
}

void PurchaseDetailDialogLayer::playEntrance() {
    if (isFilled) LayoutDialog::playEntrance();
}

// The store knows the price, and the server how often the player has bought it.
void PurchaseDetailDialogLayer::productsArrived() {
    constexpr int kError = -9999;
    for (PurchaseModel* known : keeper->getProducts()) {
        if (known->getId() != product->getId()) continue;
        product = known;
        stretch();
        showProduct();
        createPackDetail(layout->GetUIComponent("scrollAnchor"), *product);
        isFilled = true;
        layout->setVisible(true);
        if (isRunning()) playEntrance();
        return;
    }
    tell(Localized::textOf(kError), [this] { finish(); });
}

// The layout is drawn for the lowest window. On a higher one there is more room for what is inside.
void PurchaseDetailDialogLayer::stretch() {
    constexpr float kLowest = 1136;
    const float more = engine::Director::getInstance()->getWinSize().height - kLowest;
    if (more <= 0) return;
    const auto grow = [more](Node* part) { part->setContentSize(part->getContentSize() + Size(0, more)); };
    const auto move = [](Node* part, float way) { part->setPositionY(part->getPositionY() + way); };
    // Its origin rises, and what hangs at its foot stays where it was. It still grows out of its middle.
    const float height = layout->getContentSize().height;
    grow(layout);
    move(layout, more / 2);
    layout->setAnchorPoint(Vec2(0.5f, (height - more) / 2 / (height + more)));
    for (const char* name : {"frame", "scrollFrame", "scrollAnchor"}) grow(layout->GetUIComponent(name));
    for (const char* name : {"scrollFrame", "scrollAnchor"}) move(layout->GetUIComponent(name), -more / 2);
    for (const char* name : {"btn_left", "btn_left_disabled", "btn_right", "count_buy", "price",
                             "actOnSettlement", "specialCommercial", "dialogName"}) {
        if (Node* part = layout->getOptionalComponent(name)) move(part, -more);
    }
}

void PurchaseDetailDialogLayer::showProduct() {
    const bool isDaily = product->getLimitType() == Limit::PurchaseBonus;
    for (const char* unused : {"actOnSettlement", "specialCommercial", "Timer", "new_badge", "soldout_badge"})
        layout->setShown(unused, false);
    layout->setText("price_label", product->getDisplayPrice());
    layout->setShown("btn_left_disabled",
                     isDaily ? keeper->getRemainDay() > 0 : product->getAvailableTimes() < 1);
    layout->setPicture("btn_quest_banner", ImageStore::getImage(product->getBannerInDetailPage()));
    showLimit();
}

// "Bought 1 / 3 this week"
void PurchaseDetailDialogLayer::showLimit() {
    const bool isLeft = product->getAvailableTimes() > 0;
    const char* period = nullptr;
    if (product->getLimitType() == Limit::Day) period = "DAYS";
    if (product->getLimitType() == Limit::Week) period = "WEEKS";
    if (product->getLimitType() == Limit::Month) period = "MONTHS";
    for (const char* part : {"buy_count", "limit_count", "buy_label", "limit_label", "per_label"})
        layout->setShown(part, isLeft);
    layout->setShown("month_count", isLeft && period);
    layout->setShown("month_label", !isLeft || period);
    layout->setText("buy_count", Quorvane::Number::toString(product->getPurchaseCount()));
    layout->setText("limit_count", Quorvane::Number::toString(product->getLimitValue()));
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
