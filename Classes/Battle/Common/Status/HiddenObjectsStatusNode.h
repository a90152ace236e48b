#pragma once

#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

// A status of the party that hides a part of the battle screen, or shows it again.
class HiddenObjectsStatusNode : public Drelm::Framework::Battle::Node::NodeBase {
public:
    HiddenObjectsStatusNode(std::string effect, std::string target)
        : NodeBase("HiddenObjectsStatusNode"), effect(std::move(effect)), target(std::move(target)) {}

    std::string getEffect() const { return effect; }  // "hidden_objects" or "show_objects"
    std::string getTarget() const { return target; }  // see HiddenObjectController

private:
    std::string effect, target;
};

}  // namespace Battle
