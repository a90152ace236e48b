#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"

namespace Battle {

// Changes a value of all on the field whom it names.
class FieldEnhanceStatusNode : public EnhanceStatusNode, public FieldStatusNodeBase {
public:
    explicit FieldEnhanceStatusNode(const char* type = "EnhanceStatusNode") : EnhanceStatusNode(type) {}

    bool isTarget(CharacterNode* character) override { return isFieldTarget(character); }
    std::string getFieldName() const override { return text("name"); }
    void checkOverrideStatus(NodeBase* field, bool override) override {
        if (override) replaceOlder(*this, *field);
    }
};

}  // namespace Battle
