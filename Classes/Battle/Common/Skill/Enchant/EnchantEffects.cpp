#include "Classes/Battle/Common/Skill/Enchant/ChargeSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

SkillEffectRows enchantEffects() {
    SkillEffectRows rows = {
        {"enhance_enemy", makeEffect<EnemyEnhanceSkillNode>},
        {"freq_turn", makeEffect<EnemyEnhanceSkillNode>},
        {"charge", makeEffect<ChargeSkillNode>},
    };
    for (const char* word : EnchantSkillNode::kWords) rows.push_back({word, makeEffect<EnchantSkillNode>});
    return rows;
}

}  // namespace Battle
