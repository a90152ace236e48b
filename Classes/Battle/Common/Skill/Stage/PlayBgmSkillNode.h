#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

class PlayBgmStatusNode;

// "play_bgm": other music. A status on the party remembers it; an ability's plays it when its conditions come
// true. Players can switch off what units' skills play.
class PlayBgmSkillNode : public EnchantSkillNodeBase {
public:
    PlayBgmSkillNode() : EnchantSkillNodeBase("PlayBgmSkillNode") {}

    void invoke(CharacterNode* performer) override;
    void invokeAbility(CharacterNode* performer) override;  // only the status
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    PlayBgmStatusNode* giveMusic(CharacterNode* performer);
};

}  // namespace Battle
