#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>
#include <unordered_set>
#include <vector>

namespace Drelm::Framework::Battle {

class Message;
class State;
namespace Model {
class Model;
}
namespace Node {
class NodeBase;
}

// Runs a battle: a table of states, the tree of models with the nodes made from it, and a queue of messages.
// Each frame it either switches to the next state, or hands out all messages and updates the current state.
// Owns all of them.
class DefaultManager {
public:
    // The nodes subscribe to the states while they are made, so the table must be complete.
    DefaultManager(const std::map<int, State*>& states, Model::Model* rootModel);
    // For a derived manager that the nodes use already while they are made: it calls createNodes itself.
    explicit DefaultManager(const std::map<int, State*>& states);
    virtual ~DefaultManager();
    DefaultManager(const DefaultManager&) = delete;
    DefaultManager& operator=(const DefaultManager&) = delete;

    virtual void PostMessage(Message* message);  // takes it over
    virtual void Update(float deltaTime);

    // "Post" waits for the queue, "Now" doesn't. Either way the states hear a message of it. A node goes with
    // its model and everything below both. To destroy one that is gone already is harmless.
    virtual void PostDestroyNode(Node::NodeBase* node);
    virtual void DestroyNodeNow(Node::NodeBase* node);
    // The child's model comes under the parent's. When the parent dies first, the child dies unheard.
    virtual void PostAddChild(Node::NodeBase* parent, Node::NodeBase* child);
    virtual void PostCreateNode(Node::NodeBase* parent, Model::Model* model);  // makes the nodes at once
    virtual void AddChildNow(Node::NodeBase* parent, Node::NodeBase* child);

    // Depth first, children in their order; null without one.
    virtual Node::NodeBase* FindNodeByModel(Model::Model* model);
    virtual Node::NodeBase* FindNodeByUniqueName(const std::string& name);
    virtual Node::NodeBase* FindNodeByType(const std::string& type);

protected:
    // A message that must wait holds up all behind it.
    virtual bool IsMessageHeld(Message* message);
    virtual void HandleMessage(Message* message);
    virtual void NotifyStateOfMessage(Message* message);
    virtual void HandleDestroyNodeMessage(Message* message);
    virtual void HandleAddChildMessage(Message* message);
    virtual void DestroyNode(Node::NodeBase* node);
    virtual void DestroyModel(Model::Model* model);

public:
    virtual bool ContainsNodeIn(Node::NodeBase* node, Node::NodeBase* sought);
    virtual bool ContainsModelIn(Model::Model* model, Model::Model* sought);
    virtual Node::NodeBase* FindNodeByModelIn(Node::NodeBase* node, Model::Model* model);
    virtual bool ContainsNode(Node::NodeBase* node);  // also for an address whose node is gone
    virtual bool ContainsModel(Model::Model* model);
    virtual Node::NodeBase* FindNodeByTypeIn(Node::NodeBase* node, const std::string& type);

    // The nodes for a model and everything below it. The caller owns them until they are attached.
    Node::NodeBase* CreateNodeTree(Model::Model* model);

    State* GetState(int id) const;  // null for an unknown one
    void ChangeState(int id);
    // While an animation plays, states don't change. Each lock needs its unlock.
    void LockStateTransition() { ++transitionLockCount; }
    void UnlockStateTransition();

    Model::Model* getRootModel() const { return rootModel; }
    Node::NodeBase* getRootNode() const { return rootNode; }
    std::string ConvToJsonStr() const;

protected:
    virtual void OnStateBegins() {}  // the next state is the current one, and nobody has heard of it yet
    void createNodes(Model::Model* model);
    // Destroys nodes, queued messages, models and states. A derived manager whose members the nodes use calls
    // it first thing in its destructor.
    void tearDown();
    // The current state ends, and a later Update switches. Until then a further call only changes the target.
    void beginStateChange(State* next);

    std::set<int> collapsedMessageTypes;      // only the first of each is handled in one drain of the queue
    std::set<int> collapseResetMessageTypes;  // ... until one of these has been handled
    std::map<int, State*> states;
    State* currentState = nullptr;
    State* nextState = nullptr;
    int transitionLockCount = 0;

private:
    friend class Node::NodeBase;
    void remember(Node::NodeBase* node);
    void forget(Node::NodeBase* node);
    void drainQueue();
    bool isOrphaned(const Message& message) const;
    void dropOrphan(const Message& message);

    Model::Model* rootModel = nullptr;
    Node::NodeBase* rootNode = nullptr;
    std::deque<Message*> messageQueue;
    std::vector<int> seenTypes;                       // in this drain
    std::unordered_set<const Node::NodeBase*> nodes;  // all that are alive, attached or not
};

}  // namespace Drelm::Framework::Battle
