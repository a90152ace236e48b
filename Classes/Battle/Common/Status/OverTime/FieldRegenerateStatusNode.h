/*
 * Joins the healing of RegenerateStatusNode with the targeting of FieldStatusNodeBase, so that one
 * status can serve several characters. isFieldTarget() decides who is healed.
 */
#pragma once

#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/OverTime/RegenerateStatusNode.h"

namespace Battle {

// Heals all whom it names each turn.
class FieldRegenerateStatusNode : public RegenerateStatusNode, public FieldStatusNodeBase {
public:
    explicit FieldRegenerateStatusNode(const char* type = "FieldRegenerateStatusNode")
        : RegenerateStatusNode(type) {}

    // Without `override` this call leaves older statuses on the field as they are.
    void checkOverrideStatus(NodeBase* field, bool override) override {
        if (override) replaceOlder(*this, *field);
    }
    bool isTarget(CharacterNode* character) override { return isFieldTarget(character); }
    std::string getFieldName() const override { return text("name"); }
};

}  // namespace Battle
