#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

// Who fights: the party's units and the enemies. The children are skills and statuses.
class CharacterNode : public NodeBase {
public:
    explicit CharacterNode(const char* type) : NodeBase(type) {}

    int getIndex() const { return GetModel()->GetValue<int>("index"); }  // in party or floor, from 1
    virtual int getUnitId() const { return GetModel()->GetValue<int>("unit_id"); }
    virtual int getBaseUnitId() const { return GetModel()->GetValue<int>("base_unit_id"); }
    virtual BlockAttribute getAttribute() const {
        return static_cast<BlockAttribute>(GetModel()->GetValue<int>("attribute"));
    }
    virtual long long getHp() const { return GetModel()->GetValue<long long>("hp"); }
    int getSkinId() const { return GetModel()->GetValue<int>("skin_id"); }  // 0: none

    template <class Status>
    std::vector<Status*> getActiveStatusList() const {
        return activeStatuses<Status>(this);
    }
};

}  // namespace Battle
