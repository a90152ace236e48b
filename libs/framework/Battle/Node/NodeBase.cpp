/*
 * Links a node to its model, its manager and its place in the tree, and undoes these links when it
 * dies. The model points back at the node, so whichever goes first clears the other's pointer. A
 * manager is told of each node it gains or loses through setManager and the destructor.
 */
#include "libs/framework/Battle/Node/NodeBase.h"

#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cassert>
#include <utility>

namespace Drelm::Framework::Battle::Node {

NodeBase::~NodeBase() {
    leaveStates();
    if (parent) {
        std::vector<NodeBase*>& siblings = parent->childNodes;
        // Taken out directly, so OnRemoveFromParent isn't called for a node that is deleted.
        siblings.erase(std::remove(siblings.begin(), siblings.end(), this), siblings.end());
    }
    // One that was added twice is listed twice, and names its parent only the first time.
    std::vector<NodeBase*> owned;
    for (NodeBase* child : childNodes) {
        if (child->parent != this) continue;
        // Keeps the child's destructor from changing this node's list.
        child->parent = nullptr;
        owned.push_back(child);
    }
    childNodes.clear();
    for (NodeBase* child : owned) delete child;
    if (manager) manager->forget(this);
    // A later bind may have given the model another node, whose link must stay.
    if (model && model->node == this) model->node = nullptr;
}

void NodeBase::Suicide() {
    if (manager) {
        manager->PostDestroyNode(this);
    } else {
        engine::logAssertion("%s has no manager that could destroy it", GetType());
    }
}

void NodeBase::SuicideAlone() {
    // Saved first, as no member may be touched after the node has deleted itself.
    Model::Model* ownModel = model;
    delete this;
    delete ownModel;
}

void NodeBase::bind(DefaultManager* newManager, Model::Model* newModel) {
    model = newModel;
    if (model) model->node = this;
    setManager(newManager);
}

void NodeBase::setManager(DefaultManager* newManager) {
    if (manager) manager->forget(this);
    manager = newManager;
    if (manager) manager->remember(this);
}

void NodeBase::AddChild(NodeBase* child) {
    // Only the child itself gets the manager, not the nodes below it.
    if (!child->manager && manager) child->setManager(manager);
    child->parent = this;
    childNodes.push_back(child);
    child->OnAddToParent(this);
}

void NodeBase::RemoveChild(NodeBase* child) {
    // Runs while the child is still listed, so the hook can still use GetParent().
    child->OnRemoveFromParent(this);
    childNodes.erase(std::remove(childNodes.begin(), childNodes.end(), child), childNodes.end());
    child->parent = nullptr;
}

void NodeBase::setChildOrder(std::vector<NodeBase*> order) {
    assert(std::is_permutation(order.begin(), order.end(), childNodes.begin(), childNodes.end()));
    childNodes = std::move(order);
}

void NodeBase::RemoveFromParent(bool alsoModel) {
    // Goes first, so OnRemoveFromParent finds the model already detached.
    if (alsoModel && model) model->RemoveFromParent();
    if (parent) parent->RemoveChild(this);
}

NodeBase* NodeBase::GetFirstChild() {
    childCursor = 0;
    return GetNextChild();
}

NodeBase* NodeBase::GetNextChild() {
    return childCursor < childNodes.size() ? childNodes[childCursor++] : nullptr;
}

State* NodeBase::stateOf(int stateId) const {
    State* state = manager ? manager->GetState(stateId) : nullptr;
    if (!state) engine::logAssertion("%s asks for state %d, which isn't there", GetType(), stateId);
    return state;
}

}  // namespace Drelm::Framework::Battle::Node
