/*
 * Lists the attack effects of skills: each row ties the word that names an effect to the maker of
 * the node class that carries it out. Nothing is built here, because the makers are only named and
 * not called. A new attack effect needs its header included above and a row in the table; a class
 * without a row can't be reached through this list.
 */
#include "Classes/Battle/Common/Skill/Attack/AbnormalDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AbsoluteFixedDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AbsorbDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AllAttackCommandSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiAbnormalDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiElementSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiUnitCostDamageSkill.h"
#include "Classes/Battle/Common/Skill/Attack/AntiUnitIdDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiUnitTribeDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AntiUnitTypeDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/AttributeDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/BreakStatusDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/FixedDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/HalvingSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/HealDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/HpDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/KamikazeAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/LaughterAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/PenetrationFixedDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/RushAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/SpendSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/SpreadAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Attack/SuicideSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

// Answers with a table by value, so a caller gets its own. The words have to stay unique, as they
// are now, for a lookup by word to be unambiguous, whereas a class may appear twice: "rush" and
// "critical" both make a RushAttackSkillNode. Word and class name don't always resemble each
// other, as with "damage_gravity" and HalvingSkillNode, so go by the row and not by the name.
// Changing a word here cuts off the skills that use the old one.
SkillEffectRows attackEffects() {
    return {
        {"damage", makeEffect<AttributeDamageSkillNode>},
        {"damage_fix", makeEffect<FixedDamageSkillNode>},
        {"damage_fix_pierce", makeEffect<PenetrationFixedDamageSkillNode>},
        {"damage_fix_absolute", makeEffect<AbsoluteFixedDamageSkillNode>},
        {"damage_hp", makeEffect<HpDamageSkillNode>},
        {"damage_heal", makeEffect<HealDamageSkillNode>},
        {"damage_anti_color", makeEffect<AntiElementSkillNode>},
        {"damage_anti_tribe", makeEffect<AntiUnitTribeDamageSkillNode>},
        {"damage_anti_type", makeEffect<AntiUnitTypeDamageSkillNode>},
        {"damage_anti_cost", makeEffect<AntiUnitCostDamageSkill>},
        {"damage_anti_id", makeEffect<AntiUnitIdDamageSkillNode>},
        {"damage_anti_abnormal", makeEffect<AntiAbnormalDamageSkillNode>},
        {"damage_status_break", makeEffect<BreakStatusDamageSkillNode>},
        {"attack_command", makeEffect<AllAttackCommandSkillNode>},
        {"enhance_attack_command", makeEffect<EnhanceAllAttackCommandSkillNode>},
        {"damage_abnormal", makeEffect<AbnormalDamageSkillNode>},
        {"damage_absorb", makeEffect<AbsorbDamageSkillNode>},
        {"damage_gravity", makeEffect<HalvingSkillNode>},
        {"hp_spend", makeEffect<SpendSkillNode>},
        {"rush", makeEffect<RushAttackSkillNode>},
        {"critical", makeEffect<RushAttackSkillNode>},
        {"spread", makeEffect<SpreadAttackSkillNode>},
        {"damage_anger", makeEffect<KickBackSkillNode>},
        {"damage_laughter", makeEffect<LaughterAttackSkillNode>},
        {"kamikaze", makeEffect<KamikazeAttackSkillNode>},
        {"suicide", makeEffect<SuicideSkillNode>},
    };
}

}  // namespace Battle
