#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactory.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

namespace Battle {

// From now on models of the one class get nodes of the other.
template <class ModelClass, class NodeClass>
void addFactoryPair() {
    Director::GetInstance()->AddFactoryPair(new Drelm::Framework::Battle::Node::NodeFactory<NodeClass>,
                                            new Drelm::Framework::Battle::Model::ModelFactory<ModelClass>);
}

}  // namespace Battle
