/*
 * Joins the damage of TurnDamageStatusNode with the targeting of FieldStatusNodeBase, so that one
 * status can hurt several characters. isFieldTarget() decides who is hit.
 */
#pragma once

#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"

namespace Battle {

// Damage each turn for all whom it names.
class FieldTurnDamageStatusNode : public TurnDamageStatusNode, public FieldStatusNodeBase {
public:
    explicit FieldTurnDamageStatusNode(const char* type = "FieldTurnDamageStatusNode")
        : TurnDamageStatusNode(type) {}

    // Without `override` this call leaves older statuses on the field as they are.
    void checkOverrideStatus(NodeBase* field, bool override) override {
        if (override) replaceOlder(*this, *field);
    }
    bool isTarget(CharacterNode* character) override { return isFieldTarget(character); }
    std::string getFieldName() const override { return text("name"); }
};

}  // namespace Battle
