// The right-hand side of the caption bar: help button, guide mission, and the screen's own view to their
// left.
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Button/PressFeedback.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

constexpr float kSlideSeconds = 0.2f;
constexpr float kMargin = 10;  // right of a button
constexpr float kGap = 20;     // between two of them

engine::TimedAction* slideIn(Vec2 place) {
    return engine::EaseExponentialOut::create(engine::MoveTo::create(kSlideSeconds, place));
}

engine::TimedAction* slideOut(Vec2 place) {
    return engine::EaseExponentialIn::create(engine::MoveTo::create(kSlideSeconds, place));
}

// Stopping comes first: a hide still under way ends in engine::Hide, which would make the
// container vanish again after it was shown.
void show(Node* container, Vec2 place) {
    container->stopAllActions();
    container->setVisible(true);
    container->runAction(slideIn(place));
}

// Hide is the last step of the sequence, so the container can be seen sliding. It ends at x =
// width, where add() first puts it.
void hide(Node* container, float width) {
    container->stopAllActions();
    container->runAction(engine::Sequence::create(slideOut(Vec2(width, 0)), engine::Hide::create()));
}

}  // namespace

bool CaptionBar::addAccessories() {
    customAnchor = layout->GetUIComponent("CustomViewAnchor");
    Node* badgeAnchor = layout->GetUIComponent("BadgeAnchor");
    badge = Badge::create();
    if (!customAnchor || !badgeAnchor || !badge) return false;
    badge->hide();
    badgeAnchor->addChild(badge);
    // customPlace() counts from this place, so it has to be read before anything moves the anchor.
    customRest = customAnchor->getPosition();
    if (!add(hint, "View/Quest_Help_item.ccbi", "manual", "HintButtonAnchor") ||
        !add(guide, "View/GuideMission_navi.ccbi", "btn_next_guide_mission", "GuideMissionButtonAnchor")) {
        return false;
    }
    if (auto* text = guide.layout->GetUIComponent<engine::Label>("description")) {
        text->setTextColor({65, 66, 88, 255});
        Quorvane::LabelFactory::enableOutline(text, engine::Color4B::white, 2);
        text->setAdditionalKerning(0);  // the usual font has no room to spare between its letters
    }
    // The next mission has another text.
    if (auto* button = dynamic_cast<PressFeedback*>(guide.layout->GetUIComponent(guide.button)))
        button->setAlwaysUpdateHighlight(true);
    return true;
}

// Loads the button's layout and hangs it in a container of its own, which is what slides; the
// layout keeps its place inside. Nothing is attached to the caption bar until the anchor and the
// button are both found. At the end the accessory is hidden, off to the right and not usable,
// until a setter calls for it.
bool CaptionBar::add(Accessory& accessory, const char* file, const char* button, const char* anchorName) {
    Node* anchor = layout->GetUIComponent(anchorName);
    accessory.layout = CCBManager::getInstance()->readFile<UILayer>(file);
    Node* node = accessory.layout ? accessory.layout->GetUIComponent(button) : nullptr;
    if (!anchor || !node) return false;
    accessory.button = button;
    accessory.width = node->getContentSize().width;
    accessory.layout->AddInputDelegate(button, this);
    accessory.container = Node::create();
    accessory.container->addChild(accessory.layout);
    accessory.container->setPosition(accessory.width, 0);
    accessory.container->setVisible(false);
    anchor->addChild(accessory.container);
    setUsable(accessory, false);
    return true;
}

void CaptionBar::setUsable(const Accessory& accessory, bool usable) {
    accessory.layout->setShown(accessory.button, usable);
}

// ---- The buttons ----

void CaptionBar::setHintButton(const Vector<GuidanceModel*>& value) {
    hints = Vector<GuidanceModel*>(value);
    setUsable(hint, !hints.empty());
    // The action stopped here may be one that was to attach or remove the view in a callback that
    // now won't run. settleCustomView() makes up for it, and the anchor is then set to its final
    // place without a slide.
    customAnchor->stopAllActions();
    settleCustomView();
    if (hints.empty())
        hide(hint.container, hint.width);
    else
        placeHint(besideGuide());
    customAnchor->setPosition(customPlace());
}

void CaptionBar::hideHintButton() {
    hints.clear();
    setUsable(hint, false);
    hide(hint.container, hint.width);
    customAnchor->setPosition(customRest);
}

// left is the room taken by the guide button: with 120 the hint goes to x = -130.
void CaptionBar::placeHint(float left) {
    show(hint.container, Vec2(-kMargin - left, 0));
}

void CaptionBar::setGuideMissionButtonVisible(bool visible) {
    const MissionModel* next = My::missions().nextGuideMission();
    guideShown = visible && next;
    setUsable(guide, guideShown);
    if (next) guide.layout->setText("description", next->getDescription());
    customAnchor->stopAllActions();
    settleCustomView();
    if (guideShown)
        show(guide.container, Vec2(-kMargin, 0));
    else
        hide(guide.container, guide.width);
    if (!hints.empty()) placeHint(besideGuide());
    customAnchor->setPosition(customPlace());
}

// ---- The screen's own view ----

Vec2 CaptionBar::customPlace() const {
    // Each button that is shown pushes the view left by its width and a gap. With a guide 100 wide
    // and a hint 80 wide that makes 120 + 100 = 220 to the left of customRest.
    float left = 0;
    if (guideShown) left += guide.width + kGap;
    if (!hints.empty()) left += hint.width + kGap;
    return customRest - Vec2(left, 0);
}

void CaptionBar::setCustomView(Node* view) {
    // The same view again, or null when there is none or it is already leaving, changes nothing.
    // The same view while it leaves turns round and slides back in. Null starts the way out, and
    // another view takes the place of the old one. The flag is exchanged first, so its old value
    // is still at hand for the comparisons.
    const bool wasLeaving = std::exchange(isCustomViewLeaving, customView && !view);
    if (view == customView && !wasLeaving) return;
    if (!view && wasLeaving) return;
    customAnchor->stopAllActions();
    if (view == customView) {
        // It may have been told to leave before its entrance had attached it.
        if (!view->getParent()) attachCustomView();
        customAnchor->runAction(slideIn(customPlace()));
        return;
    }
    if (!view) {
        const float width = customView->getContentSize().width;
        customAnchor->runAction(engine::Sequence::create(
            slideOut(customRest + Vec2(width, 0)), engine::CallFunc::create([this] { removeCustomView(); })));
        return;
    }
    // Noted now, as removeCustomView() empties customView. A view that replaces another appears at
    // once; one that finds the place empty slides in.
    const bool replaces = customView;
    removeCustomView();
    customView = view;
    if (replaces) {
        customAnchor->setPosition(customPlace());
        customAnchor->addChild(view);
        return;
    }
    // attachCustomView() sets where the slide begins, so it runs before the move. Until this first
    // step the view has no parent, which is how settleCustomView() knows one that hasn't come yet.
    customAnchor->runAction(engine::Sequence::create(engine::CallFunc::create([this] { attachCustomView(); }),
                                                     slideIn(customPlace())));
}

// Slides in from its own width.
void CaptionBar::attachCustomView() {
    customAnchor->addChild(customView);
    customAnchor->setPosition(customRest + Vec2(customView->getContentSize().width, 0));
}

// What an overlay put aside comes back with all its timers. The others live until no screen moves any more:
// that which has made the view may still use it.
void CaptionBar::removeCustomView() {
    isCustomViewLeaving = false;
    if (!customView) return;
    customView->removeFromParentAndCleanup(customView != stashed.customView);
    Quorvane::HierarchicalScene::whenStill(this, [kept = std::exchange(customView, nullptr)] {});
}

// A new one stays, also if it hasn't come yet; that of the screen before goes.
void CaptionBar::settleCustomView() {
    // Call it with the anchor's actions stopped; otherwise the entrance could attach the same view
    // a second time.
    if (customView && !customView->getParent())
        attachCustomView();
    else
        removeCustomView();
}
