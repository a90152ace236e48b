#pragma once

#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"

namespace Battle {

// Weakens hits of some colours on all whom it names.
class FieldAttributeBarrierStatusNode : public AttributeBarrierStatusNode, public FieldStatusNodeBase {
public:
    explicit FieldAttributeBarrierStatusNode(const char* type = "FieldAttributeBarrierStatusNode")
        : AttributeBarrierStatusNode(type) {}

    bool isTarget(CharacterNode* character) override { return isFieldTarget(character); }
    std::string getFieldName() const override { return text("name"); }
    void checkOverrideStatus(NodeBase* field, bool override) override {
        if (override) replaceOlder(*this, *field);
    }
};

}  // namespace Battle
