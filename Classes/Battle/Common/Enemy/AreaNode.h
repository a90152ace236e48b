#pragma once

#include "Classes/Battle/Common/Framework.h"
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
};

}  // namespace Battle
