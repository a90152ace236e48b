#pragma once

// The names of the values that battle messages carry, so that a slip is an error and not a silence.
namespace Battle::MessageParameter {

// Who acts, and on whom
inline constexpr const char *SkillUser = "skill_user", *Invoker = "invoker", *Attacker = "attacker",
                            *Target = "target";
// Lists of hits and heals; see DamageInfo
inline constexpr const char *DamageInfos = "damage_info", *DamageInfoLists = "damage_info_lists",
                            *InvokerList = "invoker_list";
// "damage_type": a word such as "normal"; "animation": "sequential" or "parallel"
inline constexpr const char *DamageType = "damage_type", *Animation = "animation", *Type = "type";
// Numbers
inline constexpr const char *Count = "count", *Damage = "damage", *Heal = "heal",
                            *EnemyHealActual = "enemy_heal_actual", *TotalCounts = "total_counts";
inline constexpr const char *TotalAttackPoint = "total_attack_point",
                            *TotalAttackCount = "total_attack_count", *TotalHealPoint = "total_heal_point";
// The rest
inline constexpr const char *BurstInfos = "burst_infos", *PropertyName = "propertyName", *Effect = "effect",
                            *Status = "status", *NoEffectMessage = "no_effect_msg";

}  // namespace Battle::MessageParameter
