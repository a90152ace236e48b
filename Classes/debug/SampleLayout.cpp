/*
 * Loads a layout file and keeps its named nodes, so that debug scenes can fill in texts and
 * pictures and react to taps by name. While the file is read, the reader calls assignMember() for
 * the names it meets, and the later calls look them up in that table. An unknown name, or a node
 * of another type, is passed over silently.
 */
#include "Classes/debug/SampleLayout.h"

#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/text/Label.h"

SampleLayout::SampleLayout(const std::string& file, const Size& parentSize) {
    auto reader = RefPtr<engine::LayoutReader>::adopt(
        new engine::LayoutReader(engine::LoaderTable::getInstance(), this));
    rootNode = reader->readFile(file, parentSize);
    // An empty node takes the place of a layout that could not be read, so root() can still be
    // added to a scene.
    if (!rootNode) rootNode = Node::create();
    manager = reader->animationManager();
}

SampleLayout::~SampleLayout() {
    // The manager is shared by reference count and may outlive this object, so it is detached from
    // the node tree first.
    manager->setRootNode(nullptr);
}

bool SampleLayout::assignMember(Ref*, const char* name, Node* node) {
    // emplace() keeps the first node if a name occurs twice.
    nodes.emplace(name, node);
    return true;
}

void SampleLayout::setText(const std::string& label, const std::string& text) const {
    if (auto node = find<engine::Label>(label)) node->setString(text);
}

void SampleLayout::setPicture(const std::string& sprite, const std::string& file) const {
    if (auto node = find<engine::Sprite>(sprite)) node->setTexture(file);
}

void SampleLayout::onTap(const std::string& name, std::function<void()> action) const {
    Node* node = find(name);
    if (!node) return;
    auto isInside = [node](Touch* touch) {
        // The touch is converted into the node's own space, so the node's position and scale are
        // already accounted for.
        return Rect(Vec2(), node->getContentSize())
            .containsPoint(node->convertToNodeSpace(touch->getLocation()));
    };
    // Remembered when the tap is set up. A scale given to the node later is lost at the next
    // press, which returns to this one.
    float scale = node->getScale();
    engine::TouchListener* listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [=](Touch* touch, Event*) {
        if (!isInside(touch)) return false;
        node->setScale(scale * 0.93f);
        return true;
    };
    listener->onTouchEnded = [=](Touch* touch, Event*) {
        // The scale is restored before the action, which may well replace the whole scene. A
        // finger that has slid off the node triggers nothing.
        node->setScale(scale);
        if (isInside(touch)) action();
    };
    listener->onTouchCancelled = [=](Touch*, Event*) { node->setScale(scale); };
    node->getEventDispatcher()->addListener(listener, node);
}
