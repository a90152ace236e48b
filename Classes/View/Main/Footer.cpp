/*
 * Builds the bar from its layout and turns what the screens ask for into slides, lit or grey tabs
 * and a line of tips. init() has to succeed first, as the other methods rely on the nodes it
 * finds. A tap arrives in OnTouchEnded(), which goes by the button's name and hands over to
 * DefaultTransition or to the screen's own callback. Listeners and a timer, set in onEnter() and
 * taken off in onExit(), keep the badges current. stash() takes a snapshot of what was asked for,
 * and popStashed() plays it back through the same setters.
 */
#include "Classes/View/Main/Footer.h"

#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/TutorialFooter.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Home/EventUiModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace {

constexpr float kSlideSeconds = 0.2f, kBadgeSeconds = 60, kTipsSize = 22;
constexpr engine::Color3B kTipsColor{65, 66, 88};

struct Tab {
    const char *button, *timeline, *title, *grey;
    TransitViews screen;
};
// In the order of FooterButtons
constexpr Tab kTabs[] = {
    {"btn_Ftr_Home", "Active_Home", "Home_title", "Home_grayout", TransitViews::MyPage},
    {"btn_Ftr_Quest", "Active_Quest", "Quest_title", "Quest_grayout", TransitViews::Quest},
    {"btn_Ftr_Unit", "Active_Unit", "Unit_title", "Unit_grayout", TransitViews::Unit},
    {"btn_Ftr_Shop", "Active_Shop", "Shop_title", "Shop_grayout", TransitViews::Shop},
    {"btn_Ftr_Gacha", "Active_Gacha", "Gacha_title", "Gacha_grayout", TransitViews::GachaList},
    {"btn_Ftr_ItemStore", "Active_ItemStore", "ItemStore_title", "ItemStore_grayout",
     TransitViews::ItemStoreList},
};
// kTabs is indexed with a FooterButtons value. A new button without a row here fails to compile;
// the order of the rows isn't checked.
static_assert(std::size(kTabs) == Footer::None);

// What an event may put in the place of the tabs' own pictures
struct Dress {
    const char *sprite, *ownFrame;
    const std::string& (EventUiModel::*picture)() const;
};
const Dress kDresses[] = {
    {"tit_footer_tabQuest_ja", "tit_FtB_Quest_ja.png", &EventUiModel::getFooterQuestOnButtonName},
    {"tit_FtB_Quest_g_ja", "tit_FtB_Quest_g_ja.png", &EventUiModel::getFooterQuestOffButtonName},
    {"tit_footer_tabGacha_ja", "tit_FtB_Gacha_ja.png", &EventUiModel::getFooterGachaOnButtonName},
    {"tit_FtB_Gacha_g_ja", "tit_FtB_Gacha_g_ja.png", &EventUiModel::getFooterGachaOffButtonName},
    {"tit_FtB_Item_ja", "tit_FtB_Item_ja.png", &EventUiModel::getFooterStoreOnButtonName},
    {"tit_FtB_Item_g_ja", "tit_FtB_Item_g_ja.png", &EventUiModel::getFooterStoreOffButtonName},
};

// Slides to a place and is hidden there, or is shown first.
void slide(Node* node, Vec2 place, bool visible) {
    // A slide out that is still running would hide the node at its end, even after it was shown
    // again.
    node->stopAllActions();
    auto* move = engine::MoveTo::create(kSlideSeconds, place);
    if (visible) {
        node->setVisible(true);
        node->runAction(engine::EaseExponentialOut::create(move));
    } else {
        node->runAction(
            engine::Sequence::create(engine::EaseExponentialIn::create(move), engine::Hide::create()));
    }
}

}  // namespace

Footer* Footer::create() {
    // Version 4 and above with an unfinished tutorial gives a TutorialFooter; version 3, or a
    // finished tutorial, gives the plain one.
    constexpr int kLastWithoutGuide = 3;
    const bool isLesson =
        AreaModel::getTutorialVersion(true) > kLastWithoutGuide && !My::player()->isTutorialCompleted();
    return isLesson ? TutorialFooter::create() : engine::make<Footer>();
}

Footer* Footer::getInstance() {
    return MainScene::getFooter();
}

Footer::Footer() = default;
Footer::~Footer() = default;

bool Footer::init() {
    if (!Layer::init()) return false;
    addChild(container = Node::create());
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Footer.ccbi");
    if (!layout) return false;
    container->addChild(layout);
    setContentSize(layout->getContentSize());
    for (const Tab& tab : kTabs) {
        layout->AddInputDelegate(tab.button, this);
        // Letters with a rim aren't looked up in the texts.
        const std::string title = tab.title;
        // The lit title is a second label: Home_title hands its string to Home_titleLit, so the
        // two read the same.
        if (auto* label = layout->GetUIComponent<engine::Label>(title))
            layout->setText(title + "Lit", label->getString());
    }
    tipsLabel = layout->GetUIComponent<Quorvane::MarqueeLabel>("lbl_footer_tips");
    shortTipsLabel = layout->GetUIComponent<Quorvane::MarqueeLabel>("lbl_footer_tips_short");
    if (!tipsLabel || !shortTipsLabel || !findSide(tipsSide, "btn_SideBtn_Right", "btn_TickerDetail") ||
        !findSide(backSide, "btn_SideBtn_Back", "btn_Back")) {
        return false;
    }
    tipsLabel->setTarget(this, static_cast<Quorvane::MarqueeLabel::Handler>(&Footer::onMarqueeTapped));
    shortTipsLabel->setTouchEnabled(false);
    backSide.group->setVisible(false);
    backSide.button->setTouchEnabled(false);
    showGreyTabs();
    // Held in a member, as setGachaBadges() also asks whether there is an event; so this comes
    // before updateBadges().
    eventDress = EventUiModel::createForLimitedUi();
    setCollaboUI(eventDress != nullptr, eventDress);
    if (!addBadges()) return false;
    updateBadges();
    return true;
}

bool Footer::findSide(Side& side, const char* button, const char* group) {
    side.button = layout->GetUIComponent<UISpriteButton>(button);
    side.group = layout->GetUIComponent(group);
    if (!side.button || !side.group) return false;
    side.button->AddDelegate(this);
    // The place when shown. setSideVisible() adds the button's width to it for the hidden place,
    // so repeated slides don't drift.
    side.rest = side.group->getPosition();
    return true;
}

void Footer::onEnter() {
    Layer::onEnter();
    for (const char* event :
         {"NOTIFY_LINK_UPDATED", "NOTIFY_GACHA_UPDATED", "NOTIFY_SHOP_UPDATED", "NOTIFY_UNIT_UPDATED"}) {
        auto update = [this](engine::CustomEvent*) { updateBadges(); };
        getEventDispatcher()->addListener(engine::CustomEventListener::create(event, update), this);
    }
    // Some badges begin and end by the clock without any event, so they are also looked at once a
    // minute.
    schedule([this](float) { updateBadges(); }, kBadgeSeconds, "UPDATE_QUEST_BADGE");
}

void Footer::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    unschedule("UPDATE_QUEST_BADGE");
    TutorialGrayoutLayer::hide();
    Layer::onExit();
}

// ---- Coming and going ----

void Footer::setVisible(bool visible) {
    setVisible(visible, true);
}

void Footer::setVisible(bool visible, bool animated) {
    // Kept apart from the container's own visibility, which lags behind: during a slide out the
    // container is still visible.
    wantsVisible = visible;
    const Vec2 place(0, visible ? 0 : -getContentSize().height);
    if (!animated) {
        container->stopAllActions();
        container->setVisible(visible);
        container->setPosition(place);
        return;
    }
    // Nothing to do if it already rests in the wanted state. During a slide it goes on, since the
    // container is visible both coming and going, and the new slide takes over from where the old
    // one stood.
    if (container->getNumberOfRunningActions() == 0 && container->isVisible() == visible) return;
    slide(container, place, visible);
}

// ---- Tabs ----

void Footer::setActiveButton(FooterButtons button) {
    activeButton = button;
    if (button >= Home && button < None)
        layout->playTimeline(kTabs[button].timeline);
    else if (button == None)
        layout->playTimeline("InActive");
}

void Footer::setButtonEnabled(FooterButtons button, bool enabled) {
    if (button >= Home && button < None) {
        if (auto* tab = dynamic_cast<UIInputComponent*>(layout->GetUIComponent(kTabs[button].button)))
            tab->SetEnabled(enabled);
    }
    showGreyTabs();
}

void Footer::showGreyTabs() {
    for (int i = Home; i < None; ++i) {
        const auto* tab = dynamic_cast<UIInputComponent*>(layout->GetUIComponent(kTabs[i].button));
        layout->setShown(kTabs[i].grey, i != activeButton && tab && !tab->GetEnabled());
    }
}

// ---- Tips, and the buttons beside them ----

void Footer::setTips(const char* key) {
    const std::string text = Quorvane::Localized::textOf("tips", key);
    // A key without an entry in the texts is shown as it stands. stash() cuts the space in front
    // off again.
    const std::string line = " " + (text.empty() ? key : text);
    if (line == tips) return;
    tips = line;
    // Both labels get the line, so setSideVisible() can swap them without setting it anew.
    for (auto* label : {tipsLabel, shortTipsLabel}) label->setStringWithColor(line, kTipsSize, kTipsColor);
}

void Footer::onMarqueeTapped(Ref*) {
    DefaultTransition::transitTo(tipsDestination);
}

void Footer::setTipsButtonVisible(bool visible) {
    tipsLabel->setTouchEnabled(visible);
    setSideVisible(tipsSide, visible);
}

void Footer::setBackButtonVisible(bool visible) {
    setSideVisible(backSide, visible);
}

void Footer::setSideVisible(Side& side, bool visible) {
    // Touches and labels switch at once, ahead of the check below, so they are right even if the
    // group doesn't have to move. A button that still slides away takes no more touches.
    side.button->setTouchEnabled(visible);
    tipsLabel->setVisible(!visible);
    shortTipsLabel->setVisible(visible);
    if (side.group->getNumberOfRunningActions() == 0 && side.group->isVisible() == visible) return;
    // Out of sight means one button's width to the right: from a rest at x = 500 and a width of 80
    // to 580.
    const float away = visible ? 0 : side.button->getContentSize().width;
    slide(side.group, side.rest + Vec2(away, 0), visible);
}

// ---- Around overlays ----

void Footer::stash() {
    // Saves what was asked for, not what is to be seen at this moment: the buttons' touch switches
    // change at once while their groups still slide. The tips lose their leading space, as
    // setTips() adds one again; an empty string is kept whole, because substr(1) would throw on
    // it.
    stashed = {wantsVisible,
               tipsSide.button->isTouchEnabled(),
               backSide.button->isTouchEnabled(),
               tips.empty() ? tips : tips.substr(1),
               tipsDestination,
               activeButton,
               backCallback};
}

void Footer::popStashed() {
    // Goes through the setters, so the bar slides and lights up as if the screen had asked for it.
    // The tips come back as text, not as a key, and setTips() takes a text without an entry as it
    // is.
    const Stashed before = stashed;
    setVisible(before.visible);
    setTips(before.tips.c_str());
    tipsDestination = before.tipsDestination;
    setTipsButtonVisible(before.tipsButton);
    setBackButtonVisible(before.backButton);
    setActiveButton(before.activeButton);
    setBackButtonCallback(before.backCallback);
}

// ---- An event's dress ----

void Footer::setCollaboUI(bool on, EventUiModel* model) {
    // Taking the dress off does nothing if none was put on. Putting it on needs a model; a picture
    // for which the event names no file stays as it is.
    if (!on && !isDressed) return;
    for (const Dress& dress : kDresses) {
        if (!on)
            layout->setPicture(dress.sprite, dress.ownFrame);
        else if (const std::string& file = (model->*dress.picture)(); !file.empty())
            layout->setPicture(dress.sprite, ImageStore::getImage(file));
    }
    isDressed = on;
}

// ---- Touches ----

void Footer::OnTouchEnded(Touch*, Node* node) {
    // While the bar slides its buttons are moving or on their way out, so taps are dropped.
    if (container->getNumberOfRunningActions() > 0) return;
    TutorialGrayoutLayer::hide();
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_SideBtn_Right") return onMarqueeTapped(nullptr);
    if (name == "btn_SideBtn_Back") {
        // A copy: it may set another one, or close the screen.
        if (const auto callback = backCallback) return callback();
        DefaultTransition::goBack();
        return;
    }
    for (const Tab& tab : kTabs) {
        if (name == tab.button) return DefaultTransition::transitTo(tab.screen, DefaultTransition::kTab);
    }
}
