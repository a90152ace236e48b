/*
 * Links children to their parent and deletes them with it, so a whole tree goes with its root.
 */
#include "libs/framework/Battle/NodeBase.h"

namespace Drelm::Framework::Battle::Node {

NodeBase::~NodeBase() {
    for (NodeBase* child : children) delete child;
}

// The child must have no parent yet, as each parent that lists it would delete it.
void NodeBase::AddChild(NodeBase* child) {
    child->parent = this;
    children.push_back(child);
}

}  // namespace Drelm::Framework::Battle::Node
