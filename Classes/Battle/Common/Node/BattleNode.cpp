#include "Classes/Battle/Common/Node/BattleNode.h"

#include <cstring>

namespace Battle {
namespace {

BattleNode* instance = nullptr;

}  // namespace

BattleNode::BattleNode() : NodeBase(kTypeName) {
    instance = this;
}

BattleNode::~BattleNode() {
    if (instance == this) instance = nullptr;
}

BattleNode* BattleNode::getInstance() {
    return instance;
}

NodeBase* BattleNode::getPartyNode() const {
    for (NodeBase* child : GetChildren<NodeBase>()) {
        if (std::strcmp(child->GetType(), "PartyNode") == 0) return child;
    }
    return nullptr;
}

}  // namespace Battle
