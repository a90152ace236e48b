#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

class EnemyNode;

// "enemy_resurrection": brings dead enemies of the floor back, each with a chance of "rate". "target" is
// "enemy_all", "enemy_one", or names them: "id_1001/index_2".
class EnemyResurrectionSkillNode : public SkillFactorNode {
public:
    EnemyResurrectionSkillNode() : SkillFactorNode("EnemyResurrectionSkillNode") {}

    void invoke(CharacterNode* performer) override;
    bool canInvokeSkill(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    static std::vector<EnemyNode*> getDeadEnemyList();
    std::vector<EnemyNode*> getResurrectionTargetList() const;  // "enemy_one" draws
};

}  // namespace Battle
