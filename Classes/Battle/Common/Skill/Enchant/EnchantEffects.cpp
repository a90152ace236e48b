/*
 * Builds the table that links each lasting effect's word to the function that makes its node. Most
 * rows are written out, and the words of EnchantSkillNode are added from that class's own list.
 * Several words can lead to one class, which then tells them apart by getEffectName, as
 * DamageUpSkillNode does for "field_damage_up". The words are compared as plain strings in those
 * classes and in the description tables, so a spelling changed here must be changed there as well.
 */
#include "Classes/Battle/Common/Skill/Enchant/AbilityLockSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/AttackSkillBarrierSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/BreakCountEnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ChangeAttributeSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ChangeBombRangeSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ChangePanelMaxSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ChargeSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/CounterSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/DamageBarrierSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/DamageUpSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/InvalidateChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/InvalidateDisPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/NewCounterSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ProvocationSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/RemoveEnhancementSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ToleranceDelaySkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ToleranceSkillTurnDelaySkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/ToleranceStatusSkill.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {

// Makes a new table on each call and returns it by value, so a caller may change its copy without
// touching another's.
SkillEffectRows enchantEffects() {
    // makeEffect is named here and not called, so building the table creates no nodes. A new
    // effect class needs its header above and one row for each word it answers to.
    SkillEffectRows rows = {
        {"enhance_enemy", makeEffect<EnemyEnhanceSkillNode>},
        {"freq_turn", makeEffect<EnemyEnhanceSkillNode>},
        {"charge", makeEffect<ChargeSkillNode>},
        {"barrier_attack_skill_color", makeEffect<AttackSkillBarrierSkillNode>},
        {"barrier_attack_skill_common", makeEffect<AttackSkillBarrierSkillNode>},
        {"barrier_attack_skill_tribe", makeEffect<AttackSkillBarrierSkillNode>},
        {"barrier_attack_skill_type", makeEffect<AttackSkillBarrierSkillNode>},
        {"counter", makeEffect<CounterSkillNode>},
        {"counter_new", makeEffect<NewCounterSkillNode>},
        {"enemy_counter", makeEffect<NewCounterSkillNode>},
        {"damage_up", makeEffect<DamageUpSkillNode>},
        {"field_damage_up", makeEffect<DamageUpSkillNode>},
        {"damage_barrier", makeEffect<DamageBarrierSkillNode>},
        {"break_count_enhance_unit", makeEffect<BreakCountEnchantSkillNode>},
        {"ability_lock", makeEffect<AbilityLockSkillNode>},
        {"change_attribute", makeEffect<ChangeAttributeSkillNode>},
        {"change_bomb_range", makeEffect<ChangeBombRangeSkillNode>},
        {"panel_max", makeEffect<ChangePanelMaxSkillNode>},
        {"invalidate_change_block", makeEffect<InvalidateChangeBlockSkillNode>},
        {"invalidate_dis_panel", makeEffect<InvalidateDisPanelSkillNode>},
        {"provocation", makeEffect<ProvocationSkillNode>},
        {"tolerance", makeEffect<ToleranceStatusSkill>},
        {"tolerance_delay", makeEffect<ToleranceDelaySkillNode>},
        {"tolerance_skill_turn_delay", makeEffect<ToleranceSkillTurnDelaySkillNode>},
        {"remove_enhancement", makeEffect<RemoveEnhancementSkillNode>},
    };
    // A word added to kWords gets its row here without a change to this function. These rows come
    // after the written ones, and nothing here looks for duplicates, so a word in both places
    // would appear twice, with two different makers.
    for (const char* word : EnchantSkillNode::kWords) rows.push_back({word, makeEffect<EnchantSkillNode>});
    return rows;
}

}  // namespace Battle
