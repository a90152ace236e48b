/*
 * Collects the named nodes of a layout as they are assigned, and later finds them by name to show
 * texts and pictures, attach to buttons or reach inner layouts. Nodes come through `assignMember`
 * to `AddUIComponent`, which keeps inner layers apart from other nodes; the lookups depend on that
 * split. `find` and `findAtChildren` are silent, and the `GetUIComponent` lookups of a single node
 * log what is missing. Events of the timelines are bound by `resolveCall` and end in
 * `OnEventCallback`, which tells the delegates, the functions and last the class itself.
 */
#include "libs/framework/UI/UILayer.h"

#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/TextObject.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Drelm::Framework::UI {

using Component::UIInputComponent;

UILayer* UILayer::create() {
    return engine::make<UILayer>();
}

// ---- Named nodes ----

// The reader's search for another owner of the member would find none: it is told that nothing was assigned.
bool UILayer::assignMember(Ref*, const char* name, Node* node) {
    AddUIComponent(name, node);
    return false;
}

void UILayer::AddUIComponent(const std::string& name, Node* node) {
    if (auto layer = dynamic_cast<UILayer*>(node)) {
        childLayers.emplace(name, layer);  // the first one stays
        return;
    }
    // A layer never gets here, so no node lookup returns one. Nodes with the same name are all
    // kept, in the order they were added.
    components.emplace(name, node);
    if (auto button = dynamic_cast<UIInputComponent*>(node)) button->SetName(name);
}

Node* UILayer::find(const std::string& name) const {
    // `find` of a multimap may give any of several equal entries, `lower_bound` gives the first.
    auto first = components.lower_bound(name);
    return first != components.end() && first->first == name ? first->second.get() : nullptr;
}

Node* UILayer::findAtChildren(const std::string& name) const {
    // The map sorts by name: with the node in both "a" and "b", the one in "a" wins, whatever the
    // file order.
    for (const auto& child : childLayers) {
        if (Node* node = child.second->find(name)) return node;
    }
    return nullptr;
}

void UILayer::complain(const char* kind, const std::string& name) const {
    // Reads like: View/Title.ccbi has no label "title".
    engine::log(engine::LogPriority::warning, "UILayer", "%s has no %s \"%s\"",
                source.empty() ? "a layout" : source.c_str(), kind, name.c_str());
}

Node* UILayer::GetUIComponent(const std::string& name) const {
    Node* node = find(name);
    if (!node) complain("node", name);
    return node;
}

std::vector<Node*> UILayer::GetUIComponentArray(const std::string& name) const {
    std::vector<Node*> found;
    auto range = components.equal_range(name);
    for (auto entry = range.first; entry != range.second; ++entry) found.push_back(entry->second);
    return found;
}

Node* UILayer::GetUIComponentAtChildren(const std::string& name) const {
    Node* node = findAtChildren(name);
    if (!node) complain("node", name);
    return node;
}

std::vector<Node*> UILayer::GetUIComponentAtChildrenArray(const std::string& name) const {
    std::vector<Node*> found;
    for (const auto& child : childLayers) {
        std::vector<Node*> there = child.second->GetUIComponentArray(name);
        found.insert(found.end(), there.begin(), there.end());
    }
    return found;
}

Node* UILayer::GetUIComponentAtAll(const std::string& name) const {
    Node* node = find(name);
    // Only the second lookup logs, so a node found in neither place is reported once.
    return node ? node : GetUIComponentAtChildren(name);
}

Node* UILayer::getOptionalComponent(const std::string& name) const {
    Node* node = find(name);
    return node ? node : findAtChildren(name);
}

std::vector<Node*> UILayer::GetUIComponentAtAllArray(const std::string& name) const {
    std::vector<Node*> found = GetUIComponentArray(name);
    std::vector<Node*> there = GetUIComponentAtChildrenArray(name);
    found.insert(found.end(), there.begin(), there.end());
    return found;
}

UILayer* UILayer::GetChildLayer(const std::string& name) {
    auto found = childLayers.find(name);
    if (found == childLayers.end()) return nullptr;
    UILayer* child = found->second;
    // The manager is passed on here, on request, and only to a child that has none.
    if (!child->getCCBAnimationManager()) child->setCCBAnimationManager(getCCBAnimationManager());
    return child;
}

// ---- What they show ----

void UILayer::setText(const std::string& name, const std::string& text) {
    Node* node = GetUIComponentAtAll(name);
    // The lookup has already logged a missing node; the last branch is for one of another class.
    if (auto* label = dynamic_cast<engine::Label*>(node))
        label->setString(text);
    else if (auto* markup = dynamic_cast<Quorvane::MultiColorLabel*>(node))
        markup->setString(text);
    else if (node)
        complain("label", name);
}

void UILayer::setShown(const std::string& name, bool on) {
    // The silent lookup comes first, as the name may belong to an inner layer, which the node
    // lookups leave out. Only when both fail is it logged.
    Node* node = getOptionalComponent(name);
    if (!node) node = GetChildLayer(name);
    if (!node) return complain("node", name);
    node->setVisible(on);
}

void UILayer::setPicture(const std::string& name, const std::string& file) {
    Node* node = GetUIComponentAtAll(name);
    auto* sprite = dynamic_cast<engine::Sprite*>(node);
    if (node && !sprite) complain("picture", name);
    if (!sprite) return;
    // A loaded frame wins over a file of the same name.
    if (engine::SpriteFrame* frame = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(file))
        sprite->setSpriteFrame(frame);
    else
        sprite->setTexture(file);
}

// ---- Buttons ----

void UILayer::whenTapped(const std::string& name, std::function<void()> act) {
    Node* node = GetUIComponentAtAll(name);
    if (auto* button = dynamic_cast<UIInputComponent*>(node))
        button->AddTouchEndDelegate(std::move(act));
    else if (node)
        complain("button", name);
}

void UILayer::AddInputDelegate(const std::string& name, IUIInputDelegate* delegate) {
    // A node that isn't a button gives null here without a log entry.
    if (auto button = GetUIComponentAtAll<UIInputComponent>(name)) button->AddDelegate(delegate);
}

void UILayer::RemoveInputDelegate(const std::string& name, IUIInputDelegate* delegate) {
    if (auto button = GetUIComponentAtAll<UIInputComponent>(name)) button->RemoveDelegate(delegate);
}

void UILayer::ClearInputDelegate(const std::string& name) {
    if (auto button = GetUIComponentAtAll<UIInputComponent>(name)) button->ClearDelegate();
}

// ---- Events ----

engine::CallHandler UILayer::resolveCall(Ref*, const char*) {
    // Each event gets the same handler, whatever its name; the name comes later with the sender.
    return static_cast<engine::CallHandler>(&UILayer::OnEventCallback);
}

engine::CallHandler UILayer::resolveMenuItem(Ref* target, const char* name) {
    return OnResolveSelector(target, name).menuItem;
}

engine::ControlHandler UILayer::resolveControl(Ref* target, const char* name) {
    return OnResolveSelector(target, name).control;
}

void UILayer::AddDelegate(IUILayerDelegate* delegate) {
    delegates.push_back(delegate);
}

void UILayer::AddDelegate(EventFunction function) {
    eventFunctions.push_back(std::move(function));
}

void UILayer::RemoveDelegate(IUILayerDelegate* delegate) {
    delegates.erase(std::remove(delegates.begin(), delegates.end(), delegate), delegates.end());
}

void UILayer::OnEventCallback(Ref* sender) {
    if (!sender) return;
    // Those who hear of it may remove delegates, and the layer.
    RefPtr<UILayer> held = this;
    // The event's name is the text of the sender; another kind of object gives an empty name.
    auto text = dynamic_cast<engine::TextObject*>(sender);
    const std::string name = text ? text->getString() : "";
    const std::vector<IUILayerDelegate*> told = delegates;
    for (IUILayerDelegate* delegate : told) {
        // Compared by address only, so a delegate that an earlier one removed, and maybe deleted,
        // isn't touched.
        if (std::find(delegates.begin(), delegates.end(), delegate) != delegates.end())
            delegate->OnEventCallback(this, name);
    }
    // Functions can't be removed, so the copy needs no second look; it keeps the loop valid when
    // one is added during the calls.
    const std::vector<EventFunction> functions = eventFunctions;
    for (const EventFunction& function : functions) function(this, name);
    // The result is dropped: what counts is what an override does during this call.
    OnResolveSelector(this, name);
}

}  // namespace Drelm::Framework::UI
