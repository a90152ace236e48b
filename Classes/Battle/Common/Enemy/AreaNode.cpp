#include "Classes/Battle/Common/Enemy/AreaNode.h"

#include "Classes/Battle/Common/Enemy/FloorNode.h"

#include <string_view>

namespace Battle {

FloorNode* AreaNode::getCurrentFloor() const {
    if (!GetModel()) return nullptr;
    int current = GetModel()->GetValue<int>("current_floor");
    for (FloorNode* floor : GetChildren<FloorNode>()) {
        if (floor->getIndex() == current) return floor;
    }
    return nullptr;
}

bool AreaNode::hasOption(const std::string& word) const {
    if (!GetModel()) return false;
    std::string_view options = GetModel()->GetValue<std::string>("options");
    while (!options.empty()) {
        std::size_t comma = options.find(',');
        if (options.substr(0, comma) == word) return true;
        options.remove_prefix(comma == options.npos ? options.size() : comma + 1);
    }
    return false;
}

}  // namespace Battle
