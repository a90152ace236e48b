/*
 * Runs the node and model trees of a battle through a message queue and a state machine. Changes
 * are posted as messages, which `Update` works off in order: a message is carried out here, shown
 * to the current state and deleted, unless it is orphaned or collapsed and so only deleted. The
 * `Now` methods do the same without the queue. A state change ends the current state when its
 * message is handled, but the switch itself waits for a later `Update`. The set `nodes`, kept by
 * `remember` and `forget`, tells which node pointers may still be followed.
 */
#include "libs/framework/Battle/DefaultManager.h"

#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cstring>

namespace Drelm::Framework::Battle {

using ModelBase = Model::Model;
using Node::NodeBase;

namespace {

using NodeParameter = Parameter<NodeBase*>;

NodeParameter* nodeParameter(const Message& message, std::size_t index) {
    const auto& parameters = message.getParameters();
    return index < parameters.size() ? parameterAs<NodeBase*>(parameters[index]) : nullptr;
}

NodeBase* nodeOf(const Message& message, std::size_t index) {
    NodeParameter* parameter = nodeParameter(message, index);
    return parameter ? parameter->GetValue() : nullptr;
}

// Handlers read the nodes by position: the node to destroy is at 0; for an added child the parent
// is at 0 and the child at 1.
Message* nodeMessage(int type, std::initializer_list<NodeBase*> nodes) {
    auto* message = new Message(type);
    for (NodeBase* node : nodes) message->AddValue(node);
    return message;
}

bool contains(const std::vector<int>& list, int value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

// The first below the node, depth first, each child before its own subtree.
template <class Matches>
NodeBase* findIn(NodeBase* node, const Matches& matches) {
    for (NodeBase* child : node->children()) {
        if (matches(child)) return child;
        if (NodeBase* found = findIn(child, matches)) return found;
    }
    return nullptr;
}

}  // namespace

DefaultManager::DefaultManager(const std::map<int, State*>& states, ModelBase* rootModel)
    : DefaultManager(states) {
    createNodes(rootModel);
}

// The manager takes over the states and deletes them through this map, so no state may stand under
// two ids.
DefaultManager::DefaultManager(const std::map<int, State*>& states) : states(states) {}

// The model now belongs to the manager, which deletes it in `tearDown` or together with the root
// node.
void DefaultManager::createNodes(ModelBase* model) {
    rootModel = model;
    rootNode = CreateNodeTree(model);
}

DefaultManager::~DefaultManager() {
    tearDown();
}

void DefaultManager::tearDown() {
    // Nodes use their models and states to the last.
    if (NodeBase* node = rootNode) DestroyNode(node);
    while (!messageQueue.empty()) {
        Message* message = messageQueue.front();
        messageQueue.pop_front();
        // A child whose message was not handled may hang in no tree, and then nothing else would
        // delete it.
        if (message->GetType() == Message::kAddChild) dropOrphan(*message);
        delete message;
    }
    for (const NodeBase* node : nodes) const_cast<NodeBase*>(node)->manager = nullptr;  // others own these
    nodes.clear();
    // The models go after the orphans, because `dropOrphan` asks this tree whether a model still
    // belongs to it.
    if (ModelBase* model = rootModel) DestroyModel(model);
    currentState = nextState = nullptr;
    for (auto& [id, state] : states) delete state;
    // Everything is empty now, so the destructor can run this again after an earlier call.
    states.clear();
}

// Takes over the message, which may already be deleted on return.
void DefaultManager::PostMessage(Message* message) {
    int type = message->GetType();
    if (type == Message::kDestroyNode) {
        if (!nodeParameter(*message, 0))
            engine::logAssertion("A message to destroy a node needs a NodeBase*");
        NodeBase* node = nodeOf(*message, 0);
        // The set is asked before the node is touched, since the pointer may be stale. The flag
        // lets a second request for the same node end here.
        if (nodes.count(node) == 0 || node->destructionPosted) {
            delete message;  // gone, or on its way
            return;
        }
        node->destructionPosted = true;
    }
    if (type == Message::kAddChild) {
        NodeBase* child = nodeOf(*message, 1);
        // Has to come before the marking below, which passes over nodes that aren't in `nodes`.
        if (child && !child->manager) child->setManager(this);
    }
    if (type == Message::kDestroyNode || type == Message::kAddChild) {
        for (std::size_t i = 0; i < message->getParameters().size(); ++i) {
            NodeBase* node = nodeOf(*message, i);
            // Spares `forget` the search through the queue for nodes that no message has named.
            if (nodes.count(node)) node->isInQueue = true;
        }
    }
    messageQueue.push_back(message);
}

void DefaultManager::Update(float deltaTime) {
    if (currentState && currentState->getPhase() == State::PhaseEnd) {
        // While the lock holds, an ended state gets no updates and the queue stands still too.
        if (transitionLockCount > 0) return;
        currentState->OnExit();
        // The switch takes up this whole update: messages that wait, and those posted by `OnExit`
        // or `OnBegin`, come in the next one.
        currentState = nextState;
        OnStateBegins();
        currentState->OnBegin();
        return;
    }
    drainQueue();
    // The phase is asked again because a message in the queue may just have ended the state.
    if (currentState && currentState->getPhase() != State::PhaseEnd) currentState->OnUpdate(deltaTime);
}

void DefaultManager::drainQueue() {
    seenTypes.clear();
    // A held state change stops all that is behind it, so the order is kept. Messages posted by a
    // handler join the end and are still reached in this run.
    while (!messageQueue.empty() && !IsMessageHeld(messageQueue.front())) {
        Message* message = messageQueue.front();
        messageQueue.pop_front();
        int type = message->GetType();
        if (isOrphaned(*message)) {
            dropOrphan(*message);
        } else if (collapsedMessageTypes.count(type) == 0 || !contains(seenTypes, type)) {
            HandleMessage(message);
            // The message has left the queue, so `forget` doesn't blank it. After a destruction
            // the state may compare the node's pointer but not follow it.
            NotifyStateOfMessage(message);
        }
        // If type 7 collapses and type 9 resets, the queue 7, 7, 9, 7 handles the first 7, skips
        // the second, and handles the last one again.
        if (collapseResetMessageTypes.count(type)) {
            seenTypes.clear();
        } else if (!contains(seenTypes, type)) {
            seenTypes.push_back(type);
        }
        delete message;
    }
}

void DefaultManager::PostDestroyNode(NodeBase* node) {
    PostMessage(nodeMessage(Message::kDestroyNode, {node}));
}

void DefaultManager::DestroyNodeNow(NodeBase* node) {
    Message* message = nodeMessage(Message::kDestroyNode, {node});
    HandleDestroyNodeMessage(message);
    NotifyStateOfMessage(message);
    delete message;
}

void DefaultManager::PostAddChild(NodeBase* parent, NodeBase* child) {
    PostMessage(nodeMessage(Message::kAddChild, {parent, child}));
}

void DefaultManager::PostCreateNode(NodeBase* parent, ModelBase* model) {
    // The tree is built at once and only attaching it waits. If the model has no node, the child
    // is null and the message is dropped as an orphan.
    PostAddChild(parent, CreateNodeTree(model));
}

void DefaultManager::AddChildNow(NodeBase* parent, NodeBase* child) {
    Message* message = nodeMessage(Message::kAddChild, {parent, child});
    HandleAddChildMessage(message);
    NotifyStateOfMessage(message);
    delete message;
}

bool DefaultManager::IsMessageHeld(Message* message) {
    return message->GetType() == Message::kChangeState && transitionLockCount > 0;
}

void DefaultManager::HandleMessage(Message* message) {
    switch (message->GetType()) {
        case Message::kDestroyNode:
            HandleDestroyNodeMessage(message);
            break;
        case Message::kAddChild:
            HandleAddChildMessage(message);
            break;
        case Message::kChangeState: {
            int id = message->GetValue<int>("state");
            if (State* state = GetState(id)) {
                beginStateChange(state);
            } else {
                engine::logAssertion("There is no state %d to change to", id);
            }
            break;
        }
    }
}

void DefaultManager::beginStateChange(State* next) {
    // If another change arrives when the state has already ended, it just replaces `nextState`:
    // the last one wins.
    if (currentState && currentState->getPhase() != State::PhaseEnd) currentState->OnEnd();
    nextState = next;
    // A state that follows itself has to end first.
    if (nextState != currentState) nextState->setPhase(State::PhaseBegin);
}

void DefaultManager::NotifyStateOfMessage(Message* message) {
    if (currentState) currentState->OnMessage(message);
    if (currentState) currentState->OnMessageConsumed(message);
}

void DefaultManager::HandleDestroyNodeMessage(Message* message) {
    NodeBase* node = nodeOf(*message, 0);
    // A node that died while the message waited has been blanked to null by `forget`, and ends
    // here as well.
    if (!ContainsNode(node)) {
        if (nodes.count(node))
            node->destructionPosted = false;  // not attached yet: it may be destroyed later
        return;
    }
    ModelBase* model = node->GetModel();
    // Found out before the node is deleted. A model outside the manager's tree is left alone.
    bool ownsModel = model && ContainsModel(model);
    DestroyNode(node);
    if (ownsModel) DestroyModel(model);
}

void DefaultManager::HandleAddChildMessage(Message* message) {
    NodeBase* parent = nodeOf(*message, 0);
    NodeBase* child = nodeOf(*message, 1);
    if (nodes.count(parent) == 0 || !child) {
        engine::logAssertion("A node can't be attached: it or its parent is gone");
        return;
    }
    // A child that is already in the tree stays where it is, even if the message names another
    // parent.
    if (!ContainsNode(child)) parent->AddChild(child);
    ModelBase* model = child->GetModel();
    // Mirrors the attachment among the models, where `HandleDestroyNodeMessage` looks to decide
    // whether the model goes with its node.
    if (model && parent->GetModel() && !ContainsModel(model)) parent->GetModel()->AddChild(model);
}

void DefaultManager::DestroyNode(NodeBase* node) {
    if (node == rootNode) {
        // Cleared before the deletion, so that a search started from a destructor doesn't walk a
        // tree that is being taken down.
        rootNode = nullptr;
    } else {
        node->RemoveFromParent();
    }
    delete node;
}

void DefaultManager::DestroyModel(ModelBase* model) {
    if (model == rootModel) {
        rootModel = nullptr;
    } else {
        model->RemoveFromParent();
    }
    delete model;
}

bool DefaultManager::ContainsNodeIn(NodeBase* node, NodeBase* sought) {
    // A stale pointer ends here, before its parent is asked for. The climb begins at the parent,
    // so a node doesn't contain itself.
    if (nodes.count(sought) == 0) return false;
    NodeBase* above = sought->GetParent();
    while (above && above != node) above = above->GetParent();
    return above;
}

bool DefaultManager::ContainsModelIn(ModelBase* model, ModelBase* sought) {
    // No set of living models exists to check against, so `sought` must be a live model and not
    // null.
    ModelBase* above = sought->GetParent();
    while (above && above != model) above = above->GetParent();
    return above;
}

bool DefaultManager::ContainsNode(NodeBase* node) {
    return rootNode && (node == rootNode || ContainsNodeIn(rootNode, node));
}

bool DefaultManager::ContainsModel(ModelBase* model) {
    return rootModel && (model == rootModel || ContainsModelIn(rootModel, model));
}

NodeBase* DefaultManager::FindNodeByModel(ModelBase* model) {
    if (!rootNode || rootNode->GetModel() == model) return rootNode;
    return FindNodeByModelIn(rootNode, model);
}

NodeBase* DefaultManager::FindNodeByModelIn(NodeBase* node, ModelBase* model) {
    return findIn(node, [model](NodeBase* child) { return child->GetModel() == model; });
}

NodeBase* DefaultManager::FindNodeByUniqueName(const std::string& name) {
    auto matches = [&name](NodeBase* node) {
        ModelBase* model = node->GetModel();
        return model && model->GetValue<std::string>("PRAM_UNIQUE_NAME") == name;
    };
    // Without a tree this returns the null root.
    return !rootNode || matches(rootNode) ? rootNode : findIn(rootNode, matches);
}

NodeBase* DefaultManager::FindNodeByType(const std::string& type) {
    return !rootNode || type == rootNode->GetType() ? rootNode : FindNodeByTypeIn(rootNode, type);
}

NodeBase* DefaultManager::FindNodeByTypeIn(NodeBase* node, const std::string& type) {
    return findIn(node, [&type](NodeBase* child) { return type == child->GetType(); });
}

NodeBase* DefaultManager::CreateNodeTree(ModelBase* model) {
    NodeBase* node = Director::GetInstance()->CreateNodeWithModel(this, model);
    if (!node) {
        engine::logAssertion("No node belongs to the model %s", model->GetType());
        return nullptr;
    }
    // A copy: a node may give its model further children.
    for (ModelBase* childModel : std::vector<ModelBase*>(model->children())) {
        // A child model without a node is logged and left out, and so are the models below it.
        if (NodeBase* child = CreateNodeTree(childModel)) node->AddChild(child);
    }
    // Runs from the leaves upward: the children are attached and have been through this call
    // themselves.
    node->InitWithChildren();
    return node;
}

State* DefaultManager::GetState(int id) const {
    auto found = states.find(id);
    return found == states.end() ? nullptr : found->second;
}

// The id is checked when the message is handled; an unknown one is logged then, and the current
// state goes on.
void DefaultManager::ChangeState(int id) {
    auto* message = new Message(Message::kChangeState);
    message->SetValue("state", id);
    PostMessage(message);
}

void DefaultManager::UnlockStateTransition() {
    // An unlock too many is ignored; a count below zero would cancel a later lock.
    if (transitionLockCount > 0) --transitionLockCount;
}

std::string DefaultManager::ConvToJsonStr() const {
    return rootModel ? rootModel->ConvToJsonStr() : std::string();
}

void DefaultManager::remember(NodeBase* node) {
    nodes.insert(node);
}

void DefaultManager::forget(NodeBase* node) {
    nodes.erase(node);
    if (!node->isInQueue) return;
    // A later node may get the same address.
    for (Message* message : messageQueue) {
        int type = message->GetType();
        if (type != Message::kDestroyNode && type != Message::kAddChild) continue;
        for (std::size_t i = 0; i < message->getParameters().size(); ++i) {
            // The message stays in the queue with a null: one that adds a child becomes an orphan,
            // one that destroys finds nothing to do.
            if (nodeOf(*message, i) == node) nodeParameter(*message, i)->SetValue(nullptr);
        }
    }
}

bool DefaultManager::isOrphaned(const Message& message) const {
    return message.GetType() == Message::kAddChild && (!nodeOf(message, 0) || !nodeOf(message, 1));
}

// If a parent dies while its new child waits in the queue, the child is deleted here, along with
// its model unless that is in the manager's tree.
void DefaultManager::dropOrphan(const Message& message) {
    NodeBase* child = nodeOf(message, 1);
    // The root, or a child that has a parent by now, belongs to a tree and is deleted with it.
    if (!child || child == rootNode || child->GetParent()) return;
    ModelBase* model = child->GetModel();
    delete child;
    if (model && !ContainsModel(model)) delete model;
}

}  // namespace Drelm::Framework::Battle
