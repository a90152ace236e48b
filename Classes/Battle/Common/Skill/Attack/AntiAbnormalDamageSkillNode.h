#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_abnormal": strong against those under certain statuses: "target_effect01" and on.
class AntiAbnormalDamageSkillNode : public AntiDamageSkillNodeBase {
public:
    AntiAbnormalDamageSkillNode() : AntiDamageSkillNodeBase("AntiAbnormalDamageSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;

    virtual bool hasTargetEffect(NodeBase* holder, std::vector<std::string> words);
    virtual bool isContinue(StatusNodeBase* status);  // it doesn't count, by "option"
    bool hasVirusCompiler(NodeBase* holder, const std::string& word) const;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
