#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// Gives its character another colour. A new one replaces all others at once.
class ChangeAttributeStatusNode : public StatusNodeBase {
public:
    explicit ChangeAttributeStatusNode(const char* type = "ChangeAttributeStatusNode")
        : StatusNodeBase(type) {}

    BlockAttribute getChangeAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
};

}  // namespace Battle
