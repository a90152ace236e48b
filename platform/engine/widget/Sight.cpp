/*
 * Answers touch questions by walking up the parent chain, from the node itself for visibility and
 * from its parent for scroll views.
 */
#include "platform/engine/widget/Sight.h"

#include "platform/engine/widget/ScrollView.h"

namespace engine {

bool isVisibleToRoot(const Node* node) {
    for (; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

bool isInSight(const Node* node, Vec2 world) {
    // A scroll view asking about itself is thus judged only by those around it.
    for (const Node* above = node->getParent(); above; above = above->getParent()) {
        auto* scroll = dynamic_cast<const ScrollView*>(above);
        if (scroll && !scroll->isPointInView(world)) return false;
    }
    return true;
}

bool isBeingScrolled(const Node* node) {
    for (const Node* above = node->getParent(); above; above = above->getParent()) {
        auto* scroll = dynamic_cast<const ScrollView*>(above);
        if (scroll && scroll->isTouchMoved()) return true;
    }
    return false;
}

}  // namespace engine
