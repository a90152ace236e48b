/*
 * Collects drops as child nodes and sums up their eggs and bits afresh at each call, so no running
 * total has to be kept in step.
 */
#include "Classes/Battle/Common/Node/DropAggregateNode.h"

#include "Classes/Battle/Common/Model/DropModel.h"
#include "Classes/Battle/Common/Node/DropNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Director.h"

namespace Battle {

void DropAggregateNode::addDropData(DropNode* drop) {
    GetManager()->PostAddChild(this, drop);
}

void DropAggregateNode::addDropData(DropModel* drop) {
    // The director builds the node for the model; if the result is not a DropNode, nothing is
    // added.
    auto* node = dynamic_cast<DropNode*>(Director::GetInstance()->CreateNodeWithModel(GetManager(), drop));
    if (node) addDropData(node);
}

int DropAggregateNode::getTotalDropEgg() const {
    int eggs = 0;
    // Counts drops with an egg, not kinds: two drops with the same id make 2.
    for (const DropNode* drop : GetChildren<DropNode>()) eggs += drop->getDropEggId() != 0 ? 1 : 0;
    return eggs;
}

int DropAggregateNode::getTotalBit() const {
    int bits = 0;
    for (const DropNode* drop : GetChildren<DropNode>()) bits += drop->getDropBit();
    return bits;
}

}  // namespace Battle
