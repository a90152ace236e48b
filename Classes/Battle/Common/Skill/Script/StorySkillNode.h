#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "story": the battle stops for a scene of the story.
class StorySkillNode : public SkillFactorNode {
public:
    StorySkillNode() : SkillFactorNode("StorySkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle
