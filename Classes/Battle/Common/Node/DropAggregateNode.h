#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

class DropModel;
class DropNode;

// All that the dead enemies have left behind.
class DropAggregateNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "DropAggregateNode";
    DropAggregateNode() : NodeBase(kTypeName) {}

    // They are counted once the battle's manager has handled its messages.
    void addDropData(DropNode* drop);
    void addDropData(DropModel* drop);
    int getTotalDropEgg() const;
    int getTotalBit() const;
};

}  // namespace Battle
