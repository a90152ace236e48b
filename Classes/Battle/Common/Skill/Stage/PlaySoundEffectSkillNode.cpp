/*
 * Plays the sound named by "file_name" and passes on a factor for the music. invoke does it all in
 * one call and ignores the performer.
 */
#include "Classes/Battle/Common/Skill/Stage/PlaySoundEffectSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Audio/AudioManager.h"

void PlaySoundEffectSkillNode::invoke(Battle::CharacterNode*) {
    constexpr int kMostAtOnce = 3;
    const std::string name = text("file_name");
    // Emptiness is tested rather than zero, so a "val" of 0 is kept and only a missing one becomes
    // 0.25.
    const float musicFactor = text("val").empty() ? 0.25f : real("val");
    Quorvane::AudioManager::getInstance()->playEffect(name.c_str(), kMostAtOnce, true, musicFactor, false, 1,
                                                      {}, false);
}

PlaySoundEffectSkillNode::Parameters PlaySoundEffectSkillNode::getParameters() const {
    using namespace Battle::SkillDescription;
    return parameters(StringParameter("file_name", true), FloatParameter("val", false, 0, 5));
}
