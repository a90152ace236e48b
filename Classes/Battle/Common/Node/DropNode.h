/*
 * Gives typed access to one drop's values, which live in the node's model and not in fields. The
 * accessors don't check for a model, so one must be set before they are used.
 */
#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

// What an enemy leaves behind: an egg of some kind, or money.
class DropNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "DropNode";
    DropNode() : NodeBase(kTypeName) {}

    int getDropEggId() const { return GetModel()->GetValue<int>("egg_id"); }  // 0: none
    int getDropRare() const { return GetModel()->GetValue<int>("egg_rare"); }
    std::string getDropEggType() const { return GetModel()->GetValue<std::string>("egg_type"); }
    int getDropBit() const { return GetModel()->GetValue<int>("bit"); }
    // Any id other than 0 makes DropAggregateNode count this drop as one egg, whatever its type or
    // rarity.
    void setDropEggId(int id) { GetModel()->SetValue("egg_id", id); }
    void setDropRare(int rare) { GetModel()->SetValue("egg_rare", rare); }
    void setDropEggType(const std::string& type) { GetModel()->SetValue("egg_type", type); }
    void setDropBit(int bits) { GetModel()->SetValue("bit", bits); }
};

}  // namespace Battle
