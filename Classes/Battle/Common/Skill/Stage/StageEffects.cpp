/*
 * Ties the names of the stage effects, as skill texts write them, to the functions that make their
 * nodes. A new stage effect needs a row here, and the functions are only listed, not called.
 */
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"
#include "Classes/Battle/Common/Skill/Stage/PlayAnimationSkillNode.h"
#include "Classes/Battle/Common/Skill/Stage/PlayBgmSkillNode.h"
#include "Classes/Battle/Common/Skill/Stage/PlaySoundEffectSkillNode.h"
#include "Classes/Battle/Common/Skill/Stage/SetBackgroundSkillNode.h"

namespace Battle {

SkillEffectRows stageEffects() {
    return {
        {"play_animation", makeEffect<PlayAnimationSkillNode>},
        {"play_bgm", makeEffect<PlayBgmSkillNode>},
        {"play_sound_effect", makeEffect<PlaySoundEffectSkillNode>},
        {"set_background", makeEffect<SetBackgroundSkillNode>},
    };
}

}  // namespace Battle
