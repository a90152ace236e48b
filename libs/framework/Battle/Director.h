#pragma once

#include "libs/framework/Battle/Model/ModelFactoryLibrary.h"
#include "libs/framework/Battle/Node/NodeFactoryLibrary.h"

#include <utility>
#include <vector>

namespace Drelm::Framework::Battle {

class DefaultManager;
namespace Node {
class NodeBase;
}

// Knows which class of node belongs to which type of model. One for the process.
class Director {
public:
    static Director* GetInstance();
    virtual ~Director();

    // The libraries take the factories over. The first pair of a type is the one used.
    void AddFactoryPair(Node::INodeFactory* nodeFactory, Model::IModelFactory* modelFactory);

    Node::NodeFactoryLibrary& GetNodeFactoryLibrary() { return nodeFactories; }
    Model::ModelFactoryLibrary& GetModelFactoryLibrary() { return modelFactories; }

    // One node, without those of the model's children (DefaultManager::CreateNodeTree makes them all). Null
    // when no pair is registered for the type.
    Node::NodeBase* CreateNodeWithModel(DefaultManager* manager, Model::Model* model) const;
    // A model of the type that the text names, null when it isn't known.
    Model::Model* CreateModelFromJson(const char* text) const;  // nobody calls it yet

private:
    Director() = default;
    void InitDefaultFactories() {}  // the game registers its own

    static Director* instance_;
    Node::NodeFactoryLibrary nodeFactories;
    Model::ModelFactoryLibrary modelFactories;
    std::vector<std::pair<Node::INodeFactory*, Model::IModelFactory*>> factoryPairs;
};

}  // namespace Drelm::Framework::Battle
