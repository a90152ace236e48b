/*
 * Passes what a button reports about a touch on to those who listen, then plays the matching
 * timeline of the layout around it. The reports share one path: nothing when disabled, a hold on
 * the node, the delegates through `tellDelegates`, and last `playTimeline`, with names taken from
 * the layout's custom properties. A swipe and a long press have no timeline. The press count
 * starts over at each touch that begins while the button is enabled.
 */
#include "libs/framework/UI/UIInputComponent.h"

#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/ScrollView.h"

#include <algorithm>
#include <typeinfo>

namespace Drelm::Framework::UI::Component {

std::string UIInputComponent::nameOf(const Node* node) {
    auto component = dynamic_cast<const UIInputComponent*>(node);
    return component ? component->GetName() : "";
}

bool UIInputComponent::assignCustomProperty(Ref*, const char* property, const Value& value) {
    const std::string given = property;
    if (given == "collisionScaleX") {
        collisionScaleX = value.asFloat();
        return true;
    }
    if (given == "collisionScaleY") {
        collisionScaleY = value.asFloat();
        return true;
    }
    // Pairs each property with the member it fills. A name that isn't here changes nothing and
    // still counts as assigned.
    const std::pair<const char*, std::string*> texts[] = {
        {"selectorName", &selectorName},
        {"touchBeganTimelineName", &timelines.began},
        {"touchMovedTimelineName", &timelines.moved},
        {"touchExsitTimelineName", &timelines.exit},
        {"touchEndedTimelineName", &timelines.ended},
        {"touchCancelledTimelineName", &timelines.cancelled},
    };
    for (const auto& text : texts) {
        if (given == text.first) *text.second = value.asString();
    }
    return true;
}

void UIInputComponent::AddDelegate(IUIInputDelegate* delegate) {
    delegates.push_back(delegate);
}

void UIInputComponent::AddTouchEndDelegate(std::function<void()> callback) {
    touchEndCallbacks.push_back(std::move(callback));
}

void UIInputComponent::RemoveDelegate(IUIInputDelegate* delegate) {
    delegates.erase(std::remove(delegates.begin(), delegates.end(), delegate), delegates.end());
}

void UIInputComponent::ClearDelegate() {
    delegates.clear();
}

template <class Call>
void UIInputComponent::tellDelegates(Call call) {
    // The loop runs over a copy, since a delegate may change the list while it is called; one
    // added meanwhile waits for the next report.
    const auto told = delegates;
    for (IUIInputDelegate* delegate : told) {
        // One before it may have removed it.
        if (delegate && std::find(delegates.begin(), delegates.end(), delegate) != delegates.end())
            call(delegate);
    }
}

void UIInputComponent::playTimeline(Node* node, const std::string& timeline) {
    if (timeline.empty()) return;
    for (; node; node = node->getParent()) {
        // Exactly this class: a layer of a derived class is passed over and the search goes on
        // upwards. It starts at the node itself.
        if (typeid(*node) != typeid(UILayer)) continue;
        static_cast<UILayer*>(node)->playTimeline(timeline);
        return;
    }
}

void UIInputComponent::OnTouchBegan(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    // A listener may close the screen; the reference keeps the node, and with it this component
    // when both are one object, until the timeline has been looked for.
    RefPtr<Node> held = node;
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
        "UIInputComponent::OnTouchBegan");
    pressCount = 0;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnTouchBegan(touch, node); });
    playTimeline(node, timelines.began);
}

void UIInputComponent::OnTouchMoved(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnTouchMoved(touch, node); });
    playTimeline(node, timelines.moved);
}

void UIInputComponent::OnTouchExsit(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnTouchExsit(touch, node); });
    playTimeline(node, timelines.exit);
}

void UIInputComponent::OnTouchEnded(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnTouchEnded(touch, node); });
    // Copied, as a callback may add another one, which could move the vector's contents under the
    // loop.
    const std::vector<std::function<void()>> callbacks = touchEndCallbacks;
    for (const auto& callback : callbacks) callback();
    playTimeline(node, timelines.ended);
    // With a selector name, the exit timeline follows the ended one at once.
    if (!selectorName.empty()) playTimeline(node, timelines.exit);
}

void UIInputComponent::OnTouchCancelled(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnTouchCancelled(touch, node); });
    playTimeline(node, timelines.cancelled);
}

void UIInputComponent::OnSwiped(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnSwiped(touch, node); });
}

// The count runs over all delegates, so that one alone hears 1, 2, 3.
void UIInputComponent::OnPressed(Touch* touch, Node* node) {
    if (!GetEnabled()) return;
    RefPtr<Node> held = node;
    // With two delegates the first report gives 1 and 2, the next 3 and 4.
    tellDelegates([=](IUIInputDelegate* delegate) { delegate->OnPressed(touch, node, ++pressCount); });
}

bool UIInputComponent::isScrollInSight(Vec2 point) const {
    // The component and the node are two bases of one button, hence the cast across; without a
    // node the answer is false.
    auto node = dynamic_cast<const Node*>(this);
    return node && isScrollInSight(point, node, node->getParent());
}

// A scroll view keeps what it shows in a container: it is the grandparent of what scrolls.
bool UIInputComponent::isScrollInSight(Vec2 point, const Node* node, const Node* parent) const {
    // Looks two levels up at each step. For a button in a layer in the container, the first step
    // tests the container, the second the view. The nearest view found decides, even inside
    // another one; without one the point counts as in sight.
    for (; node && parent; node = parent, parent = parent->getParent()) {
        if (auto scroll = dynamic_cast<const engine::ScrollView*>(parent->getParent()))
            return scroll->isPointInView(point);
    }
    return true;
}

}  // namespace Drelm::Framework::UI::Component
