/*
 * Shows the player's name, rank, energy, currencies and ranking at the top of the window and keeps
 * them current. The table kUpdates ties events to the methods that write the values: init() runs
 * it once to fill the layout, onEnter() subscribes to it and onExit() takes the listeners off. The
 * methods that read the player do nothing until there is one. Touches go two ways: the buttons
 * report to OnTouchEnded(), which leads to the shop or the energy dialog, while a listener for the
 * whole bar shows the rank dialog as long as the finger is down.
 */
#include "Classes/View/Main/Header.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/Main/RankDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

constexpr float kSlideSeconds = 0.2f, kFillSeconds = 0.5f;
constexpr int kWideEnergy = 999;  // above it the figures get smaller

struct Update {
    const char* event;
    void (Header::*run)();
};
// A row is run by init() and again on its event. updateEnergy stands here twice, which costs
// little: the second run finds the gauge's share unchanged.
constexpr Update kUpdates[] = {
    {"NOTIFY_PLAYER_NAME_UPDATED", &Header::updateName},
    {"NOTIFY_RANK_UPDATED", &Header::updateRank},
    {"NOTIFY_ENERGY_UPDATED", &Header::updateEnergy},
    {"NOTIFY_ENERGY_TIMER_UPDATED", &Header::updateEnergy},
    {"NOTIFY_POLYGON_UPDATED", &Header::updatePolygon},
    {"NOTIFY_BIT_UPDATED", &Header::updateBit},
    {"NOTIFY_APPLICATION_SETTINGS_UPDATED", &Header::updateShopVisible},
    {"NOTIFY_RANKING_UPDATED", &Header::updateRanking},
};

bool hasPlayer() {
    return My::player()->getId() > 0;
}

// A full gauge where there is nothing to reach.
float shareOf(int value, int maximum) {
    // 30 of 120 gives 0.25; the casts matter, as whole numbers would give 0. A value above its
    // maximum, such as 130 of 100, is held at 1.
    return maximum > 0 ? std::clamp(static_cast<float>(value) / static_cast<float>(maximum), 0.0f, 1.0f) : 1;
}

std::string placeText(const char* key, int place) {
    // Places count from 1. Below that the player has none, and the empty string tells
    // updateRanking() so.
    if (place < 1) return "";
    return Quorvane::String::format(Number::separate(place), Localized::textOf("Header", key));
}

}  // namespace

Header* Header::getInstance() {
    return MainScene::getHeader();
}

bool Header::init() {
    if (!Layer::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Header.ccbi");
    if (!layout) return false;
    addChild(layout);
    // At the top of the window: above it, when hidden.
    const Size window = engine::Director::getInstance()->getWinSize();
    setContentSize(layout->getContentSize());
    // With a window 1136 high and a bar of 100, the bar stands at y = 1036. setVisible() moves the
    // layout up by another 100, just past the edge.
    setPosition(0, window.height - getContentSize().height);
    for (const char* button : {"btn_header_shop", "btn_header_energy"})
        layout->AddInputDelegate(button, this);
    for (const char* half : {"cc9_HeadLeft", "cc9_HeadRight"}) {
        if (Node* node = layout->GetUIComponent(half)) node->setPositionX(window.width / 2);
    }
    rankGauge = layout->GetUIComponent("ccl_EXP");
    energyGauge = layout->GetUIComponent("ccl_Energy");
    auto* placeholder = layout->GetUIComponent<engine::Label>("txt_NowRankingPosition");
    if (!rankGauge || !energyGauge || !placeholder) return false;
    // Takes over the place of a label from the layout. That one is removed last, as its anchor,
    // position and parent are read before.
    ranking = engine::make<Quorvane::MultiColorLabel>();
    ranking->setDefaultSize(18);
    ranking->setDefaultColor({0, 178, 224});
    ranking->setAnchorPoint(placeholder->getAnchorPoint());
    ranking->setPosition(placeholder->getPosition());
    placeholder->getParent()->addChild(ranking);
    placeholder->removeFromParent();
    // Both gauges start empty, so the first fill lets them grow from nothing. The updates that
    // follow need the gauges and the ranking label to be there.
    rankGauge->setScaleY(0);
    energyGauge->setScaleY(0);
    for (const Update& update : kUpdates) (this->*update.run)();
    setVisibleGrayout(false);
    return true;
}

void Header::onEnter() {
    Layer::onEnter();
    for (const Update& update : kUpdates) {
        // The row is copied into the function; this is held as well, which is why onExit() takes
        // the listeners off.
        auto run = [this, update](engine::CustomEvent*) { (this->*update.run)(); };
        getEventDispatcher()->addListener(engine::CustomEventListener::create(update.event, run), this);
    }
    auto* finger = engine::TouchListener::create();
    finger->setSwallowTouches(true);
    // The return value decides who gets the touch: with true it belongs to this listener until it
    // ends, with false it goes on to others. An end and a cancel both close the dialog.
    finger->onTouchBegan = [this](Touch* touch, Event*) { return showRank(touch); };
    finger->onTouchEnded = finger->onTouchCancelled = [](Touch*, Event*) { RankDialog::hide(); };
    getEventDispatcher()->addListener(finger, this);
}

void Header::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    Layer::onExit();
}

// ---- Coming and going ----

void Header::setVisible(bool visible) {
    setVisible(visible, true);
}

void Header::setVisible(bool visible, bool animated) {
    wantsVisible = visible;
    // Up by the bar's own height. Only the layout moves, so the header's position stays as init()
    // set it.
    const Vec2 place(0, visible ? 0 : getContentSize().height);
    if (!animated) {
        layout->stopAllActions();
        layout->setVisible(visible);
        layout->setPosition(place);
        return;
    }
    // A layout on its way out still counts as visible, so only one at rest may skip the work.
    if (layout->getNumberOfRunningActions() == 0 && layout->isVisible() == visible) return;
    layout->stopAllActions();
    auto* slide = engine::MoveTo::create(kSlideSeconds, place);
    if (visible) {
        layout->setVisible(true);
        layout->runAction(engine::EaseExponentialOut::create(slide));
    } else {
        layout->runAction(
            engine::Sequence::create(engine::EaseExponentialIn::create(slide), engine::Hide::create()));
    }
}

void Header::setVisibleGrayout(bool visible) {
    // More than a shade: while it is visible OnTouchEnded() ignores both buttons.
    layout->setShown("Weapon_Grayout", visible);
}

// ---- What it says ----

void Header::updateName() {
    if (!hasPlayer()) return;
    layout->setText("lab_UserName", My::player()->getName());
    layout->setText("lab_CustomTitle", My::player()->getCustomTitle());
}

void Header::updateBit() {
    if (hasPlayer()) layout->setText("lab_Bite", Number::separate(My::player()->getBit()));
}

void Header::updatePolygon() {
    if (hasPlayer()) layout->setText("lab_Poly", Number::separate(My::player()->getPolygon()));
}

void Header::updateRank() {
    if (!hasPlayer()) return;
    const PlayerModel* player = My::player();
    layout->setText("lab_RankNum", Number::toString(player->getRank()));
    rankGauge->stopAllActions();
    fillGauge(rankGauge, shareOf(player->getRankExperience(), player->getRankExperienceMax()), 0);
}

void Header::updateEnergy() {
    if (!hasPlayer()) return;
    const PlayerModel* player = My::player();
    const int energy = player->getEnergy(), most = player->getEnergyMax();
    layout->setText("lab_nowEnergy", Number::toString(energy));
    layout->setText("lab_maxEnergy", Number::toString(most));
    // 999 keeps the large figures, 1000 makes both smaller. The greater of the two numbers
    // decides, so they keep the same size.
    const bool isWide = std::max(energy, most) > kWideEnergy;
    for (const char* name : {"lab_nowEnergy", "lab_maxEnergy"}) {
        if (Node* label = layout->GetUIComponent(name)) label->setScale(isWide ? 0.33f : 0.4f);
    }
    if (Node* label = layout->GetUIComponent("lab_maxEnergy")) label->setPosition(isWide ? 66 : 67, 72);

    // With a timer of 180 and 55 elapsed, 125 seconds are left: 2 and 05. Full energy shows 0 and
    // 00.
    const int seconds = energy < most ? player->getEnergyTimerMax() - player->getEnergyTimerElapsed() : 0;
    layout->setText("lab_ctdMinutes", Number::format(seconds / 60, "%d"));
    layout->setText("lab_ctdSeconds", Number::format(seconds % 60, "%02d"));
    // The timer tells of every second; the gauge moves only with the energy.
    const float share = shareOf(energy, most);
    if (share != energyShare) fillGauge(energyGauge, energyShare = share, 0.6f);
}

void Header::fillGauge(Node* gauge, float share, float delaySeconds) {
    gauge->runAction(engine::Sequence::create(engine::DelayTime::create(delaySeconds),
                                              engine::ScaleTo::create(kFillSeconds, 1, share)));
}

void Header::updateShopVisible() {
    const bool isOpen = Quorvane::MyBase::application()->isPurchaseAllowed();
    layout->setShown("btn_header_shop", isOpen);
    if (auto* button = layout->GetUIComponent<UISpriteButton>("btn_header_shop")) button->SetEnabled(isOpen);
}

void Header::updateRanking() {
    if (!hasPlayer()) return;
    const PlayerModel* player = My::player();
    const std::string total = placeText("RANKING_IN_TOTAL", player->getRankingInTotal());
    std::string text = placeText("RANKING_IN_GROUP", player->getRankingInGroup());
    // A place in total goes in front with a separator. Without one the place in the group stands
    // alone, and with neither the whole sign is hidden.
    if (!total.empty()) text = total + Localized::textOf("Header", "RANKING_SEPARATOR") + text;
    layout->setShown("NowRankingPosition", !text.empty());
    // Set before the background is measured against it: a text 100 wide gives a background of
    // 112.3.
    ranking->setString(text);
    if (Node* back = layout->GetUIComponent("bgi_NowRanking")) {
        back->setContentSize(Size(ranking->getContentSize().width + 12.3f, back->getContentSize().height));
    }
    UILayer* title = layout->GetChildLayer("RankerTitle");
    if (!title || player->getRankingTitleImage().empty()) return;
    title->setText("title", player->getRankingTitle());
    title->setPicture("rank", "13_RankerTitle/" + player->getRankingTitleImage());
    title->setShown("rank", true);
}

// ---- Touches ----

bool Header::showRank(Touch* touch) {
    Node* area = layout->GetUIComponent("header");
    if (!layout->isVisible() || !area) return false;
    const Vec2 finger = touch->getLocation();
    // The finger is turned into the layout's coordinates, so the test follows the layout while it
    // slides.
    if (!area->getBoundingBox().containsPoint(layout->convertToNodeSpace(finger))) return false;
    RankDialog::show(finger);
    return true;
}

void Header::OnTouchEnded(Touch*, Node* node) {
    // Taps do nothing during the tutorial, during a slide or under the cover. A layout without a
    // cover doesn't block them.
    const Node* cover = layout->GetUIComponent("Weapon_Grayout");
    if (!My::player()->isTutorialCompleted() || layout->getNumberOfRunningActions() > 0 ||
        (cover && cover->isVisible())) {
        return;
    }
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_header_shop") {
        DefaultTransition::transitToShop();
    } else if (name == "btn_header_energy") {
        recoverEnergy();
    }
}

void Header::recoverEnergy() {
    auto charged = [] {
        DialogLayer* done =
            DialogLayer::showOKDialog(Localized::textOf("ShopView", "CHARGE_COMPLETE"), nullptr);
        // This notice gets a priority of its own, two below that of the energy dialog whose
        // callback opens it.
        if (done) done->setFixedPriority(TouchPriority::kEnergyDialog - 2);
    };
    DialogLayer* dialog = showEnergyRecovery(nullptr, charged);
    if (dialog) dialog->setFixedPriority(TouchPriority::kEnergyDialog);
}
