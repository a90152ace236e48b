#pragma once

#include "libs/framework/Battle/Node/NodeBase.h"

#include <cassert>
#include <cstring>

namespace Drelm::Framework::Battle::Node {

class INodeFactory {
public:
    virtual ~INodeFactory() = default;
    virtual const char* GetType() const = 0;
    // A node with its manager and model, after Awake and Init. The caller owns it until it is attached.
    virtual NodeBase* Create(DefaultManager* manager, Model::Model* model) const = 0;
    virtual NodeBase* ImplicitCreate() const = 0;  // bare

protected:
    // What Create does with a bare node.
    static NodeBase* start(NodeBase* node, DefaultManager* manager, Model::Model* model) {
        node->bind(manager, model);
        node->Awake();
        node->Init();
        return node;
    }
};

// Makes nodes of a class T that names its type in T::kTypeName.
template <class T>
class NodeFactory : public INodeFactory {
public:
    const char* GetType() const override { return T::kTypeName; }
    NodeBase* Create(DefaultManager* manager, Model::Model* model) const override {
        return start(ImplicitCreate(), manager, model);
    }
    NodeBase* ImplicitCreate() const override {
        NodeBase* node = new T;
        assert(std::strcmp(node->GetType(), T::kTypeName) == 0 && "the class needs a kTypeName of its own");
        return node;
    }
};

}  // namespace Drelm::Framework::Battle::Node
