/*
 * Numbers nodes from the topmost down in two passes: it climbs from the given nodes to their roots
 * and marks the way, then walks down from the roots along marked branches. One count runs through
 * all trees, and the marked ancestors get numbers too.
 */
#include "platform/engine/event/ServingOrder.h"

#include "platform/engine/node/Node.h"

#include <unordered_set>

namespace engine {

namespace {

struct Walk {
    std::unordered_set<const Node*> branches;  // the nodes asked for and all above them
    std::unordered_map<const Node*, std::size_t> places;

    void visit(const Node* node) {
        const Vector<Node*>& children = node->getChildren();
        // Expects the children sorted by z. With z of -1, 0 and 2 the order is 2, 0, the node
        // itself, -1.
        std::size_t behind = 0;
        while (behind < children.size() && children[behind]->getLocalZOrder() < 0) ++behind;
        for (std::size_t i = children.size(); i > behind; --i) enter(children[i - 1]);
        places.emplace(node, places.size());
        for (std::size_t i = behind; i > 0; --i) enter(children[i - 1]);
    }
    void enter(const Node* child) {
        if (branches.count(child)) visit(child);
    }
};

}  // namespace

std::unordered_map<const Node*, std::size_t> placesFromTheTop(const std::vector<const Node*>& nodes) {
    Walk walk;
    std::vector<const Node*> roots;
    for (const Node* node : nodes) {
        const Node* at = node;
        // Stops at a node that is marked already: the way above it is known, and its root is
        // listed once.
        while (at && walk.branches.insert(at).second) {
            if (!at->getParent()) roots.push_back(at);
            at = at->getParent();
        }
    }
    for (const Node* root : roots) walk.visit(root);
    return std::move(walk.places);
}

}  // namespace engine
