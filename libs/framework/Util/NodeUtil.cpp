/*
 * Stops the actions of a whole tree, and tests whether a node overlaps a scroll view's window by
 * comparing two rectangles built from world position and unscaled size.
 */
#include "libs/framework/Util/NodeUtil.h"

#include "platform/engine/widget/MenuItem.h"
#include "platform/engine/widget/ScrollView.h"

namespace Drelm::Framework::Util {

namespace {

void stopActions(Node* node, bool onlyRunning) {
    if (!node) return;
    if (!node->getChildren().empty()) {
        // Stopped actions let go of what they held, which may change the tree.
        const Vector<Node*> children = node->getChildren();
        for (Node* child : children) stopActions(child, onlyRunning);
    }
    // Tested for each node by itself: one that isn't running still has its children visited.
    if (!onlyRunning || node->isRunning()) node->stopAllActions();
}

Rect worldRect(const Node* node, const Size& size) {
    // The position is where the anchor point lies, unless the node ignores it. At (100, 50) in the
    // world, with the anchor at (20, 10), the corner is (80, 40). Without a parent the position is
    // taken as it is.
    Vec2 origin = node->getPosition();
    if (node->getParent()) origin = node->getParent()->convertToWorldSpace(origin);
    if (!node->isIgnoreAnchorPointForPosition()) origin = origin - node->getAnchorPointInPoints();
    return Rect(origin, size);
}

}  // namespace

void NodeUtil::AllChildStopAction(Node* node) {
    stopActions(node, true);
}

void NodeUtil::AllChildCompelStopAction(Node* node) {
    stopActions(node, false);
}

bool NodeUtil::hitcheckOfScrollViewAndNode(const engine::ScrollView* scrollView, const Node* node) {
    if (!scrollView || !node) return false;
    return worldRect(scrollView, scrollView->getViewSize())
        .intersectsRect(worldRect(node, node->getContentSize()));
}

bool NodeUtil::hitcheckOfScrollViewAndCCMenuItem(const engine::ScrollView* scrollView,
                                                 const engine::MenuItem* item) {
    return hitcheckOfScrollViewAndNode(scrollView, item);
}

}  // namespace Drelm::Framework::Util
