/*
 * Works out world rectangles from a node's origin and the product of the scales above it, tests
 * points against them, and offers two helpers for changing node trees.
 */
#include "libs/Quorvane/View/CCNodeUtil.h"

#include "platform/engine/node/Node.h"
#include "platform/engine/widget/ScrollView.h"

#include <cmath>

namespace Quorvane {
namespace {

Rect worldRect(const Node* node, const Size& size) {
    Vec2 origin = node->convertToWorldSpace(Vec2());
    float scaleX = 1, scaleY = 1;
    // The node's own scale counts as well as that of each ancestor.
    for (const Node* n = node; n; n = n->getParent()) {
        scaleX *= n->getScaleX();
        scaleY *= n->getScaleY();
    }
    // A mirrored node extends to the left of its origin. With width 100, scale -2 and origin 300,
    // the left edge moves to 100 and the width becomes 200.
    if (scaleX < 0) {
        origin.x = std::fma(size.width, scaleX, origin.x);
        scaleX = -scaleX;
    }
    if (scaleY < 0) {
        origin.y = std::fma(size.height, scaleY, origin.y);
        scaleY = -scaleY;
    }
    return Rect(origin, Size(scaleX * size.width, scaleY * size.height));
}

}  // namespace

Rect CCNodeUtil::getNodeRect(const Node* node) {
    return worldRect(node, node->getContentSize());
}

Rect CCNodeUtil::getViewRect(const engine::ScrollView* view) {
    return worldRect(view, view->getViewSize());
}

bool CCNodeUtil::hitTest(const Node* node, Vec2 worldPoint) {
    auto* view = dynamic_cast<const engine::ScrollView*>(node);
    return (view ? getViewRect(view) : getNodeRect(node)).containsPoint(worldPoint);
}

void CCNodeUtil::moveInto(Node* parent, Node* node, Vec2 position) {
    // Removal may drop the last reference, so one is held until the new parent has the node.
    const RefPtr<Node> kept = node;
    node->removeFromParentAndCleanup(false);
    node->setPosition(position);
    parent->addChild(node);
}

void CCNodeUtil::setCascadeOpacityEnabledRecursive(Node* node, bool enabled) {
    node->setCascadeOpacityEnabled(enabled);
    for (Node* child : node->getChildren()) setCascadeOpacityEnabledRecursive(child, enabled);
}

}  // namespace Quorvane
