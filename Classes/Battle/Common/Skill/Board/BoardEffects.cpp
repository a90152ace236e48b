#include "Classes/Battle/Common/Skill/Board/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

SkillEffectRows boardEffects() {
    return {
        {"change_block", makeEffect<ChangeBlockSkillNode>},
        {"special_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_magnet", makeEffect<ChangeBlockSkillNode>},
        {"change_range_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_paint", makeEffect<ChangeBlockSkillNode>},
        {"force_change_durable", makeEffect<ChangeBlockSkillNode>},
    };
}

}  // namespace Battle
