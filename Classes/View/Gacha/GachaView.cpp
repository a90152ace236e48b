/*
 * Builds the screen of one gacha around the contents view that fits its type, and looks after the
 * caption bar, the music, the pop-in and the question before an open choice of units is given up.
 * init() reads the layout and makes the contents once, while onEnter() sets up the bars and
 * restarts the timelines on each entry. nodeActivated() sees to the music and, on a return, either
 * refreshes the contents or leaves for the list when no element remains. The flag restBGM is
 * static, so it is shared by all instances and takes effect at the next removal of one.
 */
#include "Classes/View/Gacha/GachaView.h"

#include "Classes/Keeper/Gacha/LinkGachaKeeper.h"
#include "Classes/Keeper/Gacha/PaidGachaKeeper.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Gacha/DrawNews.h"
#include "Classes/View/Gacha/LinkGachaView.h"
#include "Classes/View/Gacha/PaidGachaView.h"
#include "Classes/View/Gacha/PickupSelectGachaView.h"
#include "Classes/View/Gacha/RareGachaView.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::AudioManager;
using Quorvane::HierarchicalScene;
using Quorvane::Localized;

GachaView* GachaView::create(GachaModel* gacha, std::function<void()> completion) {
    return engine::make<GachaView>(gacha, std::move(completion));
}

bool GachaView::init(GachaModel* model, std::function<void()> whenBack) {
    constexpr Size kPicture(720, 1136);
    if (!ViewBase::init()) return false;
    gacha = model;
    completion = std::move(whenBack);
    base = CCBManager::getInstance()->readFile<UILayer>("View/Gacha_Base.ccbi");
    if (!base) return false;
    addChild(base);
    const Size window = engine::Director::getInstance()->getWinSize();
    Node* background = base->GetUIComponent("background");
    if (background && window.width > kPicture.width) background->setScale(window.width / kPicture.width);
    if (background && window.height > kPicture.height) background->setScale(window.height / kPicture.height);
    // This may be null, as when a gacha that isn't paid has no element. The screen is still
    // created, so whoever uses the contents has to check.
    contents = makeContents();
    if (contents) addChild(contents);
    return true;
}

GachaView::IGachaContentsView* GachaView::makeContents() {
    // The gacha's own type decides first, so a paid gacha gets its view even without an element.
    // Otherwise the first element decides: links have a view of their own, and what remains,
    // tickets included, shares the rare one.
    if (gacha->gachaType == GachaType::Paid)
        return PaidGachaView::create(this, RareGachaKeeper::create(gacha), PaidGachaKeeper::create(gacha));
    const GachaModel::Element* first = gacha->getFirstElement();
    if (!first) return nullptr;
    if (first->getType() == GachaType::Link)
        return LinkGachaView::create(this, LinkGachaKeeper::create(gacha));
    return RareGachaView::create(this, RareGachaKeeper::create(gacha));
}

// ---- Coming and going ----

void GachaView::onEnter() {
    ViewBase::onEnter();
    showBars();
    // showBars() has to run before this loop, for it is what first creates detail and exchange.
    // Without a caption bar they are still null here.
    for (UILayer* layer : {base, detail.get(), exchange.get()}) {
        if (layer) layer->playTimeline("Default Timeline");
    }
}

void GachaView::showBars() {
    constexpr float kButtonWidth = 150;
    Bars{Footer::Gacha, "GACHA", captionOf(gacha->getFirstElement())}.show();
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar) return;
    // The buttons are read once and kept by reference, so later entries hand the same node to the
    // bar again.
    if (!captionButtons) readButtons();
    // The exchange button moves aside by 150 when the detail button is shown, and stands at 0 when
    // it is alone.
    exchange->setPositionX(detail->isVisible() ? -kButtonWidth : 0);
    bar->setCustomView(captionButtons);
    if (!hasOpenChoice()) return;
    // Only an open choice replaces the callbacks of the two back buttons. overrideBack() asks the
    // same question for a back that comes through the scene.
    const auto ask = whileAlive(this, [this] { askToLeave(); });
    bar->setBackButtonCallback(ask);
    if (Footer* footer = Footer::getInstance()) footer->setBackButtonCallback(ask);
}

void GachaView::readButtons() {
    captionButtons = Node::create();
    auto read = [this](const char* file, const char* button, bool isUsed, std::function<void()> act) {
        auto* layer = CCBManager::getInstance()->readFile<UILayer>(file);
        // An empty layer stands in for a layout that can't be read, so detail and exchange are not
        // null after readButtons() and showBars() may use them unchecked.
        if (!layer) layer = UILayer::create();
        layer->setVisible(isUsed);
        if (isUsed) layer->whenTapped(button, std::move(act));
        captionButtons->addChild(layer);
        return layer;
    };
    // The handlers capture the reference to the model and not this screen, so they keep what they
    // need by themselves.
    detail = read("View/Gacha_Detail.ccbi", "manual", gacha->shouldShowDetail(),
                  [gacha = gacha] { Quorvane::BrowserWrapper::showWebView(gacha->getDetailUrl()); });
    exchange =
        read("View/Gacha_UnitPiece_Exchange.ccbi", "btn_store", gacha->getStoreId() > 0, [gacha = gacha] {
            ItemStoreModel* store = ItemStoreModel::create();
            store->setId(gacha->getStoreId());
            DefaultTransition::pushTo(ItemStoreView::create(store), true);
        });
    if (!exchange->isVisible()) return;
    for (const char* name : {"piece1", "piece2"})
        exchange->setPicture(name, ImageStore::getImage(gacha->getStoreIcon()));
}

std::string GachaView::captionOf(const GachaModel::Element* element) {
    // A gacha whose elements have run out has no first element, and showBars() then passes an
    // empty caption.
    if (!element) return "";
    switch (element->getType()) {
        case GachaType::Link:
            return Localized::textOf("GachaView", "CAPTION_LINK_GACHA");
        case GachaType::Ticket:
            return Localized::textOf("GachaView", "CAPTION_TICKET_GACHA");
        default:
            return Localized::textOf("GachaView", "CAPTION_RARE_GACHA");
    }
}

void GachaView::playMusicOf(GachaModel& gacha) {
    std::string file = gacha.getValidBackgroundMusic();
    for (const UIScheduleModel* entry : UIScheduleModel::getList(UIScheduleModel::Scene::Gacha, "play_bgm")) {
        // The gacha's own music goes before the schedule. Among the entries, the first whose param
        // is this id and whose path isn't empty wins: for id 12 and the params 7, 12, 12 it is the
        // second.
        if (!file.empty()) break;
        if (std::atoi(entry->param.c_str()) == gacha.getId()) file = entry->filepath;
    }
    if (!file.empty())
        AudioManager::getInstance()->playBackgroundMusic(ImageStore::getBattleBgm(file).c_str(), true);
}

void GachaView::nodeActivated(bool returned) {
    playMusicOf(*gacha);
    if (!returned) return;
    // The last draw may have left nothing that the player can pay.
    if (!gacha->getFirstElement())
        return DefaultTransition::transitTo(TransitViews::GachaList, DefaultTransition::kAlone);
    if (contents) contents->updateContents();
    popIn();
    // The function is taken out of the field before it runs, so it runs once, even if it leads
    // back to this screen. On that return the draw news are left out; without a function, or on
    // later returns, they are shown.
    if (auto function = std::exchange(completion, nullptr)) return function();
    showDrawNewsThen(this, [] {});
}

void GachaView::popIn() {
    constexpr float kApart = 0.1f, kGrowth = 0.12f, kRest = 0.04f;
    setScale(1);
    float delay = 0;
    // The first node starts at once and the second 0.1 s later; each grows past its size to 1.1 in
    // 0.12 s and settles in 0.04 s, so the second rests after 0.26 s. A missing node adds no
    // delay, and the contents then start at 0.
    for (Node* node :
         {base->GetUIComponent("GachaAnimeBack"), contents ? contents->getContents() : nullptr}) {
        if (!node) continue;
        node->setScale(0);
        node->runAction(engine::Sequence::create(engine::DelayTime::create(delay),
                                                 engine::ScaleTo::create(kGrowth, 1.1f),
                                                 engine::ScaleTo::create(kRest, 1)));
        delay += kApart;
    }
}

void GachaView::transitEnter(Node*, Node*, engine::Action* done) {
    // There is no entrance animation here, so the action that was handed in runs right away.
    runAction(done);
}

void GachaView::removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel) {
    // Reading the flag also turns it on again. If a draw has set it to false, this one removal
    // leaves the music alone, and the next one restarts the current music as usual.
    if (std::exchange(restBGM, true)) AudioManager::getInstance()->playCurrentBgm();
    Delegate::removeFromStack(removed, next, proceed, cancel);
}

// ---- Chosen units ----

bool GachaView::hasOpenChoice() const {
    return gacha->isPickupSelectGacha() && !gacha->isPickupFixed();
}

bool GachaView::overrideBack() {
    if (hasOpenChoice()) askToLeave();
    // With an open choice this returns true after the dialog has been requested; the player's
    // answer comes later, through the dialog's own callback.
    return hasOpenChoice();
}

void GachaView::askToLeave() {
    DialogLayer::showYesNoDialog(Localized::textOf("PickupSelectGachaView", "PICKUP_RESETTING"),
                                 [gacha = gacha](auto*, DialogLayer::ButtonID button) {
                                     // Any answer but yes leaves the screen and the choice as they
                                     // are. Yes puts the selection screen in place of this one.
                                     if (button != DialogLayer::Yes) return;
                                     DefaultTransition::replaceTo(
                                         PickupSelectGachaView::create(gacha, nullptr), true, false, false);
                                 });
}
