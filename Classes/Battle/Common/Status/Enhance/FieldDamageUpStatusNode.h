#pragma once

#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"

namespace Battle {

// All on the field whom it names deal more damage, or less.
class FieldDamageUpStatusNode : public DamageUpStatusNode, public FieldStatusNodeBase {
public:
    explicit FieldDamageUpStatusNode(const char* type = "DamageUpStatusNode") : DamageUpStatusNode(type) {}

    bool isTarget(CharacterNode* character) override { return isFieldTarget(character); }
    std::string getFieldName() const override { return text("name"); }
    void checkOverrideStatus(NodeBase* field, bool override) override {
        if (override) replaceOlder(*this, *field);
    }
};

}  // namespace Battle
