/*
 * Declares an effect that adds three overrides to its base and no fields of its own, so one object
 * can be invoked repeatedly.
 */
#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "play_animation": nothing but an animation.
class PlayAnimationSkillNode : public EnchantSkillNodeBase {
public:
    PlayAnimationSkillNode() : EnchantSkillNodeBase("PlayAnimationSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
