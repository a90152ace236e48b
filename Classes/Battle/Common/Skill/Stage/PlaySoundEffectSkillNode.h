#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

// "play_sound_effect": a sound, while the music steps back.
class PlaySoundEffectSkillNode : public Battle::EnchantSkillNodeBase {
public:
    PlaySoundEffectSkillNode() : EnchantSkillNodeBase("PlaySoundEffectSkillNode") {}

    void invoke(Battle::CharacterNode* performer) override;
    Parameters getParameters() const override;
};
