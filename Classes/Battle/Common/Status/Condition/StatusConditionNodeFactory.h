#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

namespace Battle {

// Makes the node of a condition, whose class follows the word under "condition". Null for other models.
class StatusConditionNodeFactory : public Drelm::Framework::Battle::Node::INodeFactory {
public:
    const char* GetType() const override;
    NodeBase* Create(DefaultManager* manager, Model* model) const override;
    NodeBase* ImplicitCreate() const override;
};

}  // namespace Battle
