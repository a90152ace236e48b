#include "Classes/View/Shop/FirstTimeCampaignDialogLayer.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <utility>

using Quorvane::PurchaseModel;
using Campaign = PurchaseModel::CampaignType;
using ProductType = PurchaseModel::ProductType;

bool FirstTimeCampaignDialogLayer::isShown = false;

namespace {

// Null also once it has ended.
PurchaseModel* findOffer() {
    for (PurchaseModel* product :
         PurchaseModel::getCampaignedProducts(ProductType::Currency, Campaign::Display)) {
        if (product->isAvailable()) return product;
    }
    return nullptr;
}

}  // namespace

bool FirstTimeCampaignDialogLayer::shouldAdvertise() {
    if (!Quorvane::MyBase::application()->isPurchaseAllowed() || std::exchange(isShown, true)) return false;
    return findOffer() != nullptr;
}

FirstTimeCampaignDialogLayer* FirstTimeCampaignDialogLayer::showDialog() {
    auto* dialog = engine::make<FirstTimeCampaignDialogLayer>();
    if (!dialog) return nullptr;
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    dialog->show(nullptr, scene ? scene->getCurrentLayer() : nullptr);
    return dialog;
}

bool FirstTimeCampaignDialogLayer::init() {
    const PurchaseModel* offer = findOffer();
    if (!offer || !open("View/Shop_BeginnerBonus.ccbi")) return false;
    const Quorvane::TimeSpan left = offer->getEnd().getTimeSpan();
    const bool isDays = left.unit == Quorvane::TimeUnits::Days;
    layout->setShown("labelDaysGroup", isDays);
    layout->setShown("labelDaysLast", !isDays);
    layout->setText("labelDays", Quorvane::Number::toString(left.value));
    layout->whenTapped("buttonPurchase",
                       [this] { inquireOnly(this, PurchaseKeeper::create(false), ProductType::Currency); });
    layout->whenTapped("buttonLater", [this] { leave(); });
    return true;
}

void FirstTimeCampaignDialogLayer::productsArrived() {
    constexpr int kError = -9999;
    for (PurchaseModel* product : keeper->getProducts()) {
        if (product->getCampaignType() == Campaign::Display && product->isAvailable()) return buy(product);
    }
    tell(Quorvane::Localized::textOf(kError), [this] { leave(); });
}
