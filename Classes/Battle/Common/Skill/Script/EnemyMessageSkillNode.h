#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "enemy_message": how an enemy presents its skill, and whether its end will count as an escape. The display
// asks before the skill is used.
class EnemyMessageSkillNode : public SkillFactorNode {
public:
    EnemyMessageSkillNode() : SkillFactorNode("EnemyMessageSkillNode") {}

    // Seconds; `usual` without a value of its own.
    float getSkillNameTime(float usual) const { return seconds("val1", usual); }
    float getSkillDescriptionTime(float usual) const { return seconds("val2", usual); }
    void setEnemyDeadType(CharacterNode* character) const;

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;

private:
    float seconds(const char* key, float usual) const;
};

}  // namespace Battle
