/*
 * Ties the names of the script effects to the functions that create their nodes. The nodes differ
 * in what they do when invoked: some give or remove statuses, others just publish a message for
 * the display. An effect that is not in this table cannot be made through it, so a new class needs
 * a row here.
 */
#include "Classes/Battle/Common/Skill/Script/DelaySkillNode.h"
#include "Classes/Battle/Common/Skill/Script/EnemyCutinSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/EnemyMessageSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/FormChangeSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/GutsCancelSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/GutsSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/HiddenObjectsSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/StorySkillNode.h"
#include "Classes/Battle/Common/Skill/Script/TransformSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

// Ten names for nine classes: "hidden_objects" and "show_objects" both make a
// HiddenObjectsSkillNode, whose invoke takes the same path for either name.
SkillEffectRows scriptEffects() {
    return {
        {"delay", makeEffect<DelaySkillNode>},
        {"enemy_message", makeEffect<EnemyMessageSkillNode>},
        {"enemy_cutin", makeEffect<EnemyCutinSkillNode>},
        {"form_change", makeEffect<FormChangeSkillNode>},
        {"hidden_objects", makeEffect<HiddenObjectsSkillNode>},
        {"show_objects", makeEffect<HiddenObjectsSkillNode>},
        {"story", makeEffect<StorySkillNode>},
        {"transform", makeEffect<TransformSkillNode>},
        {"guts", makeEffect<GutsSkillNode>},
        {"guts_cancel", makeEffect<GutsCancelSkillNode>},
    };
}

}  // namespace Battle
