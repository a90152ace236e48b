#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "tolerance": keeps abnormal states of one kind, or of all, off its targets.
class ToleranceStatusSkill : public EnchantSkillNodeBase {
public:
    ToleranceStatusSkill() : EnchantSkillNodeBase("ToleranceStatusSkill") {}

    void invoke(CharacterNode* performer) override;
    // Without a target: all units, or the performer
    void setToleranceStatus(CharacterNode* performer, std::string target, const std::string& state);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    Nodes targets;  // of the current use, each once
};

}  // namespace Battle
