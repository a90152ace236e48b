#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Raises or lowers one value of its character: "attack", "heal", "defense" or "hp", which getStatus names.
// The character sums them up whenever it is asked for the value.
class EnhanceStatusNode : public StatusNodeBase {
public:
    explicit EnhanceStatusNode(const char* type = "EnhanceStatusNode") : StatusNodeBase(type) {}

    std::string getCalcType() const { return text("calc"); }  // "add" or "mul"
    std::string getOption() const { return text("option"); }
    // Points, or a share of the base value. Abilities that count give it as often as they have counted.
    virtual float getEnhanceVal() const;
    bool isEnhanced() const { return getEnhanceVal() >= 0; }
    bool isDegraded() const { return getEnhanceVal() < 0; }
    bool isKiller() const { return getOption() == "killer"; }

    int getStatusType() const override { return isDegraded() ? Debuff : Buff; }
    bool equals(StatusNodeBase* other) const override;  // another of the same value
    // The older one of the other sign goes. Points of the same sign that last as long become one status.
    void checkOverrideStatus(NodeBase* target, bool override) override;
    bool canMergeWith(const EnhanceStatusNode* other) const;
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;

protected:
    // All of the same value, whatever their sign.
    void replaceEquals(NodeBase* target);
};

}  // namespace Battle
