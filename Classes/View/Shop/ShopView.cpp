#include "Classes/View/Shop/ShopView.h"

#include "Classes/View/Dialog/ChargeEnergyItemDialogLayer.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderExpandDialog.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/FirstTimeCampaignDialogLayer.h"
#include "Classes/View/Shop/GroupPurchaseListView.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/FacebookWrapper.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using engine::whileAlive;
using Quorvane::Number;
using Quorvane::PurchaseModel;

ShopView* ShopView::create(ShopKeeper* keeper) {
    return engine::make<ShopView>(keeper);
}

bool ShopView::init(ShopKeeper* server) {
    keeper = server;
    keeper->setDelegate(this);
    buttons = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/ShopViewButtonList.ccbi");
    if (!buttons || !OfferListView::init()) return false;
    constexpr float kAboveEdge = 64;
    buttons->setPosition(place->getContentSize().width / 2, place->getPositionY() + kAboveEdge);
    addChild(buttons);
    buttons->whenTapped("btn_energyPlus", [this] { charge(); });
    buttons->whenTapped("btn_folderPlus", [this] { expandFolder(); });
    buttons->whenTapped("btn_friendPlus", [this] { expandFriendSlot(); });
    buttons->whenTapped("btn_polygon", [] {
        DefaultTransition::pushTo(PurchaseView::create(PurchaseKeeper::create(false)), true);
    });
    buttons->setShown("btn_polygon", Quorvane::MyBase::application()->isPurchaseAllowed());
    buttons->setShown("shop_badge_new", false);
    keeper->init();
    Quorvane::AppsFlyerWrapper::sendTrackingWithName("af_shop_view");
    Quorvane::FacebookWrapper::sendTrackingEventName("af_shop_view");
    return true;
}

void ShopView::showOnInit() {
    Quorvane::HierarchicalScene::whenStill(this, [] {
        if (FirstTimeCampaignDialogLayer::shouldAdvertise()) FirstTimeCampaignDialogLayer::showDialog();
    });
}

// It may be the first screen of its tab, or one on top of another.
Bars ShopView::getBars() const {
    const auto* scene = Quorvane::HierarchicalScene::currentScene();
    return {Footer::Shop, "SHOP", text("CAPTION"), scene && scene->getPreviousLayer()};
}

void ShopView::onEnter() {
    OfferListView::onEnter();
    keeper->setDelegate(this);
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Shop, false);
    const auto offers = PurchaseModel::getCampaignedProducts(PurchaseModel::ProductType::Currency,
                                                             PurchaseModel::CampaignType::Periodic);
    buttons->setShown("badge_sale",
                      Quorvane::MyBase::application()->isPurchaseAllowed() &&
                          std::any_of(offers.begin(), offers.end(),
                                      [](const PurchaseModel* offer) { return offer->isAvailable(); }));
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    if (MainScene* scene = MainScene::currentScene()) scene->setNormalBackGround();
}

void ShopView::onExit() {
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::Shop, true);
    OfferListView::onExit();
}

void ShopView::openGroup(int group) {
    DefaultTransition::pushTo(GroupPurchaseListView::create(group), true);
}

// ---- For polygons ----

void ShopView::giveUp(int code) {
    ::giveUp(loading, code);
}

void ShopView::ask(const std::string& question, const std::string& kind, const std::function<void()>& buy) {
    const auto answered = [this, buy](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return;
        loading = LoadingLayer::hold(this);
        buy();
    };
    DialogLayer::showTwoButtonDialog(question, text(kind + "_OK"), text(kind + "_CANCEL"),
                                     whileAlive(this, answered));
}

void ShopView::charge() {
    if (hasEnergyItem()) {
        ChargeEnergyItemDialogLayer::showDialog(false, whileAlive(this, [this] { chargeSucceeded(); }));
        return;
    }
    if (ShopKeeper::canCharge() != 0) {
        DialogLayer::showOKDialog(text("CHARGE_LACK_POLYGONS"), nullptr);
        return;
    }
    ask(text("CHARGE_CONFIRM") + text("LEGAL_NOTICE_2"), "CHARGE", [this] { keeper->charge(); });
}

void ShopView::chargeSucceeded() {
    loading = nullptr;
    DialogLayer::showOKDialog(text("CHARGE_COMPLETE"), nullptr);
}

void ShopView::expandFolder() {
    constexpr int kNoPolygon = 5002;
    if (const int code = ShopKeeper::canExpandFolder()) {
        DialogLayer::showOKDialog(
            text(code == kNoPolygon ? "EXPAND_FOLDER_LACK_POLYGONS" : "EXPAND_FOLDER_OVERLIMIT"), nullptr);
        return;
    }
    FolderExpandDialog::showDialog(whileAlive(this, [this](bool isWanted, int polygons) {
        if (!isWanted) return;
        loading = LoadingLayer::hold(this);
        keeper->expandFolder(polygons);
    }));
}

void ShopView::expandFolderSucceeded() {
    loading = nullptr;
    DialogLayer::showOKDialog(Number::format(My::player()->getFolderSize(), text("EXPAND_FOLDER_COMPLETE")),
                              nullptr);
}

void ShopView::expandFriendSlot() {
    constexpr int kNoPolygon = 5002, kStep = 5;
    if (const int code = ShopKeeper::canExpandFriendSlot()) {
        DialogLayer::showOKDialog(
            text(code == kNoPolygon ? "EXPAND_FRIENDS_LACK_POLYGONS" : "EXPAND_FRIENDS_OVERLIMIT"), nullptr);
        return;
    }
    const int slots = My::player()->getFriendSlotSize();
    ask(Number::format(slots, slots + kStep, text("EXPAND_FRIENDS_CONFIRM")) + text("LEGAL_NOTICE_1"),
        "EXPAND_FRIENDS", [this] { keeper->expandFriendSlot(); });
}

void ShopView::expandFriendSlotSucceeded() {
    loading = nullptr;
    DialogLayer::showOKDialog(
        Number::format(My::player()->getFriendSlotSize(), text("EXPAND_FRIENDS_COMPLETE")), nullptr);
}
