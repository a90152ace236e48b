/*
 * Adds to the inherited blow a way to look up its colour by the name of the parameter that holds
 * it.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage": a multiple of the performer's attack.
class AttributeDamageSkillNode : public AttackSkillBaseNode {
public:
    explicit AttributeDamageSkillNode(const char* type = "AttributeDamageSkillNode")
        : AttackSkillBaseNode(type) {}

    int findAttribute() const override { return findAttribute("color"); }
    // The overload without a key ends here, so overriding this one changes the colour for both.
    virtual int findAttribute(const std::string& key) const { return getSkillColor(text(key.c_str())); }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
