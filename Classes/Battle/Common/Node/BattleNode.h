#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The root of a battle's nodes.
class BattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleNode";
    BattleNode();
    ~BattleNode() override;

    // The battle that goes on, null without one.
    static BattleNode* getInstance();

    // The child of the type "PartyNode"; its children are the units and what acts on the whole party.
    NodeBase* getPartyNode() const;
};

}  // namespace Battle
