/*
 * Runs the caption strip: it slides the whole bar, its captions and its two side buttons, and
 * passes taps on to the screen's callbacks. init takes the resting places from the layout, and
 * later slides start from or lead back to them. Since slides take time, what is visible may lag
 * behind what was asked for; wantsVisible and the buttons' touch state change at once and are what
 * other methods read. stash and popStashed keep one set of the bar's settings while an overlay
 * uses it.
 */
#include "Classes/View/Main/CaptionBar.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/MissionDetailDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Internal::DeviceWrapper;

namespace {

// The first two are distances from the window's top, less the device's margin, down to the bar's
// place.
constexpr float kBelowHeader = 190, kRaised = 80, kSlideSeconds = 0.2f;
constexpr engine::Color3B kCaptionColor{65, 66, 88};

template <class Ease>
auto* slideTo(Vec2 place) {
    return Ease::create(engine::MoveTo::create(kSlideSeconds, place));
}

Size window() {
    return engine::Director::getInstance()->getWinSize();
}

}  // namespace

CaptionBar* CaptionBar::getInstance() {
    return MainScene::getCaptionBar();
}

// Constructor and destructor are defined here, where GuidanceModel is a complete type; the header
// only declares it, yet holds vectors of pointers to it.
CaptionBar::CaptionBar() = default;
CaptionBar::~CaptionBar() = default;

bool CaptionBar::init() {
    if (!Layer::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/ScreenInfo.ccbi");
    if (!layout) return false;
    layout->setPosition(0, height(false));
    addChild(layout);
    captionWithBack = layout->GetUIComponent<Quorvane::MultiColorLabel>("lab_ScreenWithBack");
    captionWithoutBack = layout->GetUIComponent<Quorvane::MultiColorLabel>("lab_ScreenWithoutBack");
    marqueeLabel = layout->GetUIComponent<Quorvane::MarqueeLabel>("lab_Marquee");
    multiLabel = layout->GetUIComponent<Quorvane::MultiColorLabel>("lab_MultiButton");
    back.button = layout->GetUIComponent<UISpriteButton>("btn_SideBtn_Left");
    back.group = layout->GetUIComponent("BackButton");
    multi.button = layout->GetUIComponent<UISpriteButton>("btn_SideBtn_Right");
    multi.group = layout->GetUIComponent("MultiButton");
    // The other methods use these pointers unchecked, so a layout that lacks one of them must fail
    // here.
    if (!captionWithBack || !captionWithoutBack || !marqueeLabel || !multiLabel || !back.button ||
        !back.group || !multi.button || !multi.group) {
        return false;
    }
    // Read before anything has moved, as a later reading could catch a label in the middle of a
    // slide.
    restWithBack = captionWithBack->getPosition();
    restWithoutBack = captionWithoutBack->getPosition();
    for (Side* side : {&back, &multi}) {
        side->button->AddDelegate(this);
        side->button->setTouchEnabled(false);
        side->rest = side->group->getPosition();
        // The distance is the button's own width. The back button's is negated below, so it leaves
        // to the left: with a width of 90 it gets -90, the other one 90.
        side->away = side->button->getContentSize().width;
        side->group->setVisible(false);
    }
    back.away = -back.away;
    if (auto* button = dynamic_cast<ResponsiveUISpriteButton*>(back.button))
        button->setType(ButtonType::Cancel);
    for (auto* label : {captionWithBack, captionWithoutBack}) {
        label->setDefaultSize(22);
        label->setDefaultColor(kCaptionColor);
    }
    multiLabel->setDefaultSize(24);
    return addAccessories();
}

float CaptionBar::height(bool raised) const {
    float below = raised ? kRaised : kBelowHeader;
    // In a window 1136 high with a margin of 44 this gives 902, and 1012 when raised.
    return window().height - DeviceWrapper::getMarginTop() - below;
}

void CaptionBar::setVisible(bool visible, bool animated, bool raised) {
    if (animated) return setCaptionBarVisible(visible, raised);
    wantsVisible = visible;
    // The button takes touches only if both the bar and its own group are visible; hiding the bar
    // must not leave it active.
    multi.button->setTouchEnabled(visible && multi.group->isVisible());
    // A slide still running would move the bar on after this, or hide it at its end.
    layout->stopAllActions();
    layout->setVisible(visible);
    // Hidden, it waits at the window's top edge, so the next animated showing slides down from
    // there.
    layout->setPosition(0, visible ? height(false) : window().height);
}

void CaptionBar::setCaptionBarVisible(bool visible, bool raised) {
    // Visibility alone won't do while a slide runs: a bar on its way out still counts as visible,
    // and a call to show it must get through.
    if (layout->getNumberOfRunningActions() == 0 && layout->isVisible() == visible && isRaised == raised)
        return;
    isRaised = raised;
    wantsVisible = visible;
    layout->stopAllActions();
    multi.button->setTouchEnabled(visible && multi.group->isVisible());
    if (visible) {
        layout->runAction(engine::Sequence::create(engine::Show::create(),
                                                   slideTo<engine::EaseExponentialOut>({0, height(raised)})));
    } else {
        // Hiding waits for the slide, and the screen's own view goes last, so it leaves together
        // with the bar. If another call stops the slide, neither happens.
        layout->runAction(engine::Sequence::create(
            slideTo<engine::EaseExponentialIn>({0, window().height}), engine::Hide::create(),
            engine::CallFunc::create([this] { setCustomView(nullptr); })));
    }
}

// ---- What it says ----

void CaptionBar::setCaption(const std::string& text, bool marquee, float width) {
    captionText = text;
    // Touch state, not visibility: a back button sliding out is still visible but no longer takes
    // touches.
    const bool hasBack = back.button->isTouchEnabled();
    back.group->setVisible(hasBack);
    captionWithoutBack->setVisible(!hasBack && !marquee);
    captionWithBack->setVisible(hasBack && !marquee);
    marqueeLabel->setVisible(marquee);
    if (marquee) {
        marqueeLabel->setStringWithColor(text, captionWithBack->getDefaultSize(),
                                         captionWithBack->getDefaultColor());
        marqueeLabel->setContentSize(Size(width, 2 * captionWithBack->getDefaultSize()));
        // Starts where the caption beside the back button does, moved by half the width: 150
        // shifts it by 75.
        marqueeLabel->setPosition(restWithBack + Vec2(width / 2, 0));
    }
    // Both labels get the text and the slide, even hidden, so setBackButtonVisible can swap them
    // later without setting the caption again.
    for (auto [label, rest] :
         {std::pair(captionWithBack, restWithBack), {captionWithoutBack, restWithoutBack}}) {
        label->stopAllActions();
        label->setString(text);
        // Starts one window's width to the right of its rest and glides in from there.
        label->setPosition(rest + Vec2(window().width, 0));
        label->runAction(slideTo<engine::EaseExponentialInOut>(rest));
    }
}

void CaptionBar::setMultiButtonText(const std::string& text) {
    multiLabel->setString(text);
    // A highlight made with the old text must not appear at the next press.
    if (auto* glowing = dynamic_cast<PressFeedback*>(multi.button)) glowing->clearHighlightCache();
}

std::string CaptionBar::getMultiButtonText() const {
    return multiLabel->getString();
}

// ---- Its buttons ----

void CaptionBar::slide(Side& side, bool visible) const {
    // Set ahead of the early return, so touches follow each call even when nothing needs to slide.
    side.button->setTouchEnabled(visible);
    if (side.group->getNumberOfRunningActions() == 0 && side.group->isVisible() == visible) return;
    side.group->stopAllActions();
    const Vec2 outside = side.rest + Vec2(side.away, 0);
    if (visible) {
        // Only a hidden group starts from outside. One caught on its way out turns round where it
        // is, without a jump.
        if (!side.group->isVisible()) side.group->setPosition(outside);
        side.group->runAction(
            engine::Sequence::create(engine::Show::create(), slideTo<engine::EaseExponentialOut>(side.rest)));
    } else {
        side.group->runAction(
            engine::Sequence::create(slideTo<engine::EaseExponentialIn>(outside), engine::Hide::create()));
    }
}

void CaptionBar::setBackButtonVisible(bool visible) {
    slide(back, visible);
    // While the marquee shows the caption, both plain labels have to stay hidden.
    if (marqueeLabel->isVisible()) return;
    captionWithBack->setVisible(visible);
    captionWithoutBack->setVisible(!visible);
}

void CaptionBar::setBackEnable(bool enabled) {
    back.button->setTouchEnabled(enabled);
}

// The help button makes room.
void CaptionBar::setMultiButtonVisible(bool visible) {
    // Shifts the help button by the other button's width and a gap of 10, so a width of 90 gives
    // 100.
    if (!hints.empty()) placeHint(visible ? multi.away + 10 : 0);
    slide(multi, visible);
}

void CaptionBar::setBackButtonCallback(Ref* target, Handler handler) {
    // Passing null for either argument just clears the handler. The target is held by a plain
    // pointer, so it has to outlive the handler or call clearCallbacks first.
    backHandler = nullptr;
    if (target && handler) backHandler = [=](Node* sender) { (target->*handler)(sender); };
}

void CaptionBar::setMultiButtonCallback(Ref* target, Handler handler) {
    multiFunction = nullptr;
    // Shares multiFunction with the other overload, so the later of the two calls wins. The button
    // is passed as the sender because the stored function takes no argument.
    if (target && handler) multiFunction = [=] { (target->*handler)(multi.button); };
}

void CaptionBar::setBackButtonTouchPriority(int priority) {
    back.button->setFixedPriority(priority);
}

void CaptionBar::setMultiButtonTouchPriority(int priority) {
    multi.button->setFixedPriority(priority);
}

void CaptionBar::clearCallbacks() {
    // From here on the back button falls back to DefaultTransition::goBack, and the right one does
    // nothing.
    backHandler = nullptr;
    backFunction = multiFunction = nullptr;
}

// ---- Around overlays ----

void CaptionBar::stash() {
    // There is one slot, so a second stash before popStashed overwrites the first. The wish is
    // saved, not the layout's visibility, which would be wrong during a slide.
    stashed.visible = wantsVisible;
    stashed.caption = captionText;
    stashed.marquee = marqueeLabel->isVisible();
    stashed.marqueeWidth = marqueeLabel->getContentSize().width;
    stashed.back = back.button->isTouchEnabled();
    stashed.multi = multi.group->isVisible();
    stashed.multiText = getMultiButtonText();
    stashed.backFunction = backFunction;
    stashed.multiFunction = multiFunction;
    // The reference keeps the view alive while the overlay has the bar.
    stashed.customView = customView;
    stashed.hints = Vector<GuidanceModel*>(hints);
}

void CaptionBar::popStashed() {
    setVisible(stashed.visible);
    setCaption(stashed.caption, stashed.marquee, stashed.marqueeWidth);
    // Before setMultiButtonVisible, which makes room for the help button only if there are hints.
    if (!stashed.hints.empty()) setHintButton(stashed.hints);
    setBackButtonVisible(stashed.back);
    setMultiButtonVisible(stashed.multi);
    setMultiButtonText(stashed.multiText);
    setBackButtonCallback(stashed.backFunction);
    setMultiButtonCallback(stashed.multiFunction);
    // Last, because a change of the buttons beside it would send the view away again.
    setCustomView(stashed.customView);
    stashed.customView = nullptr;
}

// Not while the bar slides. Copies are called: they may set others, or close the screen.
void CaptionBar::OnTouchEnded(Touch*, Node* node) {
    if (layout->getNumberOfRunningActions() > 0) return;
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_SideBtn_Left") {
        const auto handler = backHandler;
        const auto function = backFunction;
        if (handler) handler(node);
        if (function) function();
        // Judged by the copies: a callback that clears itself while it runs doesn't lead back a
        // second time.
        if (!handler && !function) DefaultTransition::goBack();
    } else if (name == "btn_SideBtn_Right") {
        if (const auto function = multiFunction) function();
    } else if (name == "manual") {
        GuidanceDialogLayer::show(Vector<GuidanceModel*>(hints), false, 0);
    } else if (name == "btn_next_guide_mission") {
        // Looked up at the tap, so it is the mission that is next now; with none left the tap does
        // nothing.
        if (MissionModel* next = My::missions().nextGuideMission())
            MissionView::MissionDetailDialog::showDialog(MissionKeeper::create(), next);
    }
}
