#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class FloorNode;

// The stage that is played.
class AreaNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "AreaNode";
    AreaNode() : NodeBase(kTypeName) {}

    FloorNode* getCurrentFloor() const;
    bool hasOption(const std::string& word) const;
    int getQuestType() const { return GetModel()->GetValue<int>("quest_type"); }
    int getStageType() const { return GetModel()->GetValue<int>("stage_type"); }
    int getTurnLimit() const { return GetModel()->GetValue<int>("turn_limit"); }  // 0 or less: none
};

}  // namespace Battle
