#include "Classes/Battle/Common/Skill/Gauge/ChangeFeverGaugeSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/ChangeFeverUiSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/ChargeSkillPointSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/EnemyFixSpeedSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/EnhanceFeverSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/FreqSkillPointSkillNode.h"
#include "Classes/Battle/Common/Skill/Gauge/SkillPointBoostSkill.h"
#include "Classes/Battle/Common/Skill/Gauge/SkillTurnDelaySkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

SkillEffectRows gaugeEffects() {
    return {
        {"enhance_fever", makeEffect<ChangeFeverGaugeSkillNode>},
        {"degrade_fever", makeEffect<ChangeFeverGaugeSkillNode>},
        {"enhance_fever_status", makeEffect<EnhanceFeverSkillNode>},
        {"change_fever_ui", makeEffect<ChangeFeverUiSkillNode>},
        {"sp_boost", makeEffect<ChargeSkillPointSkillNode>},
        {"enhance_sp_boost", makeEffect<SkillPointBoostSkill>},
        {"freq_sp_turn", makeEffect<FreqSkillPointSkillNode>},
        {"skill_turn_delay", makeEffect<SkillTurnDelaySkillNode>},
        {"fix_speed", makeEffect<EnemyFixSpeedSkillNode>},
    };
}

}  // namespace Battle
