#pragma once

#include "libs/framework/Battle/FixedText.h"
#include "libs/framework/Battle/QuickCast.h"
#include "libs/framework/Battle/State.h"

#include <string>
#include <vector>

namespace Drelm::Framework::Battle {
class DefaultManager;
namespace Model {
class Model;
}
}  // namespace Drelm::Framework::Battle

namespace Drelm::Framework::Battle::Node {

// A living part of a battle, made for one model. The tree of nodes mirrors the tree of models. A node owns
// its children, not its model.
//
// A class that a factory makes names its type in a constant:
//
//     class FloorNode : public NodeBase {
//     public:
//         static constexpr const char* kTypeName = "FloorNode";
//         FloorNode() : NodeBase(kTypeName) {}
//         void Init() override;
//     };
class NodeBase : public IStateDelegate {
public:
    explicit NodeBase(const char* type) : type(type) {}
    virtual ~NodeBase();

    // The life of a node, in this order. Subscribe to states in Init.
    virtual void Awake() {}
    virtual void Init() {}              // has model and manager, no parent and no children yet
    virtual void InitWithChildren() {}  // has all its children, no parent yet
    virtual void OnAddToParent(NodeBase* newParent) {}
    virtual void OnRemoveFromParent(NodeBase* oldParent) {}

    // Asks the manager to destroy node and model, which happens when it next handles its messages.
    virtual void Suicide();
    // Destroys both at once: for a node that was made but never attached.
    virtual void SuicideAlone();

    const char* GetType() const { return type.c_str(); }
    Model::Model* GetModel() const { return model; }
    DefaultManager* GetManager() const { return manager; }
    NodeBase* GetParent() const { return parent; }

    // Factories call it before Awake.
    void bind(DefaultManager* newManager, Model::Model* newModel);

    // A child without a manager gets this node's.
    void AddChild(NodeBase* child);
    void RemoveChild(NodeBase* child);  // from now on the caller's
    void RemoveFromParent(bool alsoModel = false);

    void setChildOrder(std::vector<NodeBase*> order);  // the same children

    // Walk a copy where the loop may add or remove children.
    const std::vector<NodeBase*>& children() const { return childNodes; }
    // The children of this class, in their order.
    template <class T>
    std::vector<T*> GetChildren() const {
        std::vector<T*> found;
        for (NodeBase* child : childNodes) {
            if (T* match = quickCast<T>(child)) found.push_back(match);
        }
        return found;
    }
    // The first of them, or null.
    template <class T>
    T* GetChild() const {
        for (NodeBase* child : childNodes) {
            if (T* match = quickCast<T>(child)) return match;
        }
        return nullptr;
    }
    // One walk at a time for each node; children() has no such limit.
    NodeBase* GetFirstChild();
    NodeBase* GetNextChild();

    // AddStateBeginFunc(9, &FloorNode::onInputBegin). Needs the manager; an unknown state is logged.
    template <class T>
    void AddStateBeginFunc(int stateId, void (T::*function)()) {
        if (State* state = stateOf(stateId)) state->SetDelegator(State::PhaseBegin, this, function);
    }
    template <class T>
    void AddStateUpdateFunc(int stateId, void (T::*function)(float)) {
        if (State* state = stateOf(stateId)) state->SetDelegatorF(State::PhaseUpdate, this, function);
    }
    template <class T>
    void AddStateMessageFunc(int stateId, void (T::*function)(Message*)) {
        if (State* state = stateOf(stateId)) state->SetDelegatorM(State::PhaseMessage, this, function);
    }
    template <class T>
    void AddStateEndFunc(int stateId, void (T::*function)()) {
        if (State* state = stateOf(stateId)) state->SetDelegator(State::PhaseEnd, this, function);
    }

private:
    friend class Battle::DefaultManager;
    friend class Model::Model;
    State* stateOf(int stateId) const;
    void setManager(DefaultManager* newManager);

    FixedText<64> type;
    Model::Model* model = nullptr;  // null again once the model is gone
    DefaultManager* manager = nullptr;
    NodeBase* parent = nullptr;
    std::vector<NodeBase*> childNodes;
    std::size_t childCursor = 0;
    bool destructionPosted = false;
    bool isInQueue = false;  // a message that attaches or destroys this node was posted
};

}  // namespace Drelm::Framework::Battle::Node
