// Master data of characters: as units, as enemies, and what they can do.

// Settings and player ranks
TABLE(createSettings, "mst.settings", "setting_id INTEGER, name TEXT, value TEXT", "setting_id, name")
TABLE(createPlayerRanks, "mst.player_ranks",
      "rank INTEGER, stamina INTEGER, cost INTEGER, experience INTEGER, friend_size INTEGER", "rank")

// Characters
TABLE(createCharacters, "mst.characters",
      "character_id INTEGER, character_type_id TEXT, character_main_tribe_id TEXT, "
      "character_sub_tribe_id TEXT, color TEXT, category TEXT, rare INTEGER, valid_flg INTEGER",
      "character_id")
TABLE(createCharactersI18n, "mst.characters_i18n",
      "character_id INTEGER, language TEXT, name TEXT, flavor_text TEXT", "character_id, language")
TABLE(createCharacterTypeI18n, "mst.character_type_i18n", "character_type_id TEXT, language TEXT, name TEXT",
      "character_type_id, language")
TABLE(createCharacterTribeI18n, "mst.character_tribe_i18n",
      "character_tribe_id TEXT, language TEXT, name TEXT", "character_tribe_id, language")

// Units and unit levels
TABLE(createUnits, "mst.units",
      "character_id INTEGER, rare INTEGER, cost INTEGER, sell_ghosts INTEGER, drop_label TEXT, "
      "max_level INTEGER, max_bug INTEGER, awake_character_id INTEGER, awake_price INTEGER, "
      "unit_skill_id INTEGER, crash_skill_id INTEGER, unit_potential_group_id INTEGER, "
      "base_character_id INTEGER, bug_up_type TEXT, is_ex_awake INTEGER",
      "character_id")
TABLE(createUnitLevels, "mst.unit_levels",
      "character_id INTEGER, level INTEGER, hp INTEGER, attack INTEGER, defense INTEGER, heal INTEGER, "
      "need_exp INTEGER, sell_price INTEGER, material_exp INTEGER",
      "character_id, level")

// Skills, abilities and leader skills
TABLE(createUnitSkills, "mst.unit_skills",
      "unit_skill_id INTEGER, skill_cost INTEGER, max_level INTEGER, skill_up_pattern_id INTEGER, "
      "effect_param TEXT, valid_flg INTEGER",
      "unit_skill_id")
TABLE(createUnitSkillsI18n, "mst.unit_skills_i18n",
      "unit_skill_id INTEGER, language TEXT, name TEXT, comment TEXT", "unit_skill_id, language")
TABLE(createUnitSkillUpPatterns, "mst.unit_skill_up_patterns",
      "skill_up_pattern_id INTEGER, skill_level INTEGER, skill_up_type TEXT, skill_up_value INTEGER",
      "skill_up_pattern_id, skill_level")
TABLE(createCrashSkills, "mst.crash_skills", "crash_skill_id INTEGER, effect_param TEXT, valid_flg INTEGER",
      "crash_skill_id")
TABLE(createCrashSkillsI18n, "mst.crash_skills_i18n",
      "crash_skill_id INTEGER, language TEXT, name TEXT, comment TEXT", "crash_skill_id, language")
TABLE(createChargeGrowthUnitSkills, "mst.charge_growth_unit_skills",
      "character_id INTEGER, 'order' INTEGER, unit_skill_id INTEGER", "character_id, 'order'")
TABLE(createAbilities, "mst.abilities",
      "ability_id TEXT, ability_param TEXT, valid_flg INTEGER, potential_bug INTEGER, "
      "ability_category_id INTEGER",
      "ability_id")
TABLE(createAbilitiesI18n, "mst.abilities_i18n",
      "ability_id TEXT, language TEXT, name TEXT, comment TEXT, category TEXT, detail TEXT, category2 TEXT, "
      "category3 TEXT, category4 TEXT, category5 TEXT",
      "ability_id, language")
TABLE(createUnitAbilities, "mst.unit_abilities",
      "character_id INTEGER, ability_slot INTEGER, ability_id TEXT, unlock_type TEXT, unlock_value INTEGER",
      "character_id, ability_slot")
TABLE(createLeaderSkills, "mst.leader_skills",
      "leader_skill_id INTEGER, effect_param TEXT, valid_flg INTEGER", "leader_skill_id")
TABLE(createUnitLeaderSkills, "mst.unit_leader_skills",
      "character_id INTEGER, display_order INTEGER, leader_skill_id INTEGER", "character_id, display_order")
TABLE(createUnitLeaderSkillsI18n, "mst.unit_leader_skills_i18n",
      "character_id INTEGER, language TEXT, name TEXT, comment TEXT", "character_id, language")

// Awakening and materials
TABLE(createForkAwakeUnits, "mst.fork_awake_units",
      "character_id INTEGER, awake_character_id INTEGER, awake_cost INTEGER, awake_type TEXT",
      "character_id, awake_character_id")
TABLE(createForkAwakeMaterials, "mst.fork_awake_materials",
      "character_id INTEGER, awake_character_id INTEGER, material_character_id INTEGER, "
      "material_bug INTEGER, material_count INTEGER, priority INTEGER",
      "character_id, awake_character_id, material_character_id")
TABLE(createAwakeMaterialHabitats, "mst.awake_material_habitats",
      "character_id INTEGER, quest_id INTEGER, stage_id INTEGER", "character_id, quest_id, stage_id")
TABLE(createAwakeMaterialHabitatsI18n, "mst.awake_material_habitats_i18n",
      "character_id INTEGER, language TEXT, comment TEXT", "character_id, language")
TABLE(createLimitbreakMaterials, "mst.limitbreak_materials",
      "character_id INTEGER, target_status TEXT, value INTEGER", "character_id")
TABLE(createEnhanceBugMaterials, "mst.enhance_bug_materials",
      "material_character_id INTEGER, success_percent REAL", "material_character_id")
TABLE(createEnhanceBugMaterialTargets, "mst.enhance_bug_material_targets",
      "enhance_bug_material_target_id INTEGER, material_character_id INTEGER, target_type TEXT, "
      "operator TEXT, target_value TEXT",
      "enhance_bug_material_target_id")

// Spoken lines
TABLE(createUnitSerifs, "mst.unit_serifs",
      "character_id INTEGER, serif_id INTEGER, serif_type TEXT, frame_type TEXT",
      "character_id, serif_id, serif_type")
TABLE(createUnitSerifsI18n, "mst.unit_serifs_i18n", "serif_id INTEGER, language TEXT, serif TEXT",
      "serif_id, language")
TABLE(createUnitSkinSerifs, "mst.unit_skin_serifs",
      "unit_skin_id INTEGER, serif_id INTEGER, serif_type TEXT, frame_type TEXT",
      "unit_skin_id, serif_id, serif_type")
TABLE(createUnitSkinSerifsI18n, "mst.unit_skin_serifs_i18n", "serif_id INTEGER, language TEXT, serif TEXT",
      "serif_id, language")

// Potentials
TABLE(createUnitPotentialGroups, "mst.unit_potential_groups",
      "unit_potential_group_id INTEGER, unlock_points INTEGER, display_order INTEGER, ability_id TEXT",
      "unit_potential_group_id, unlock_points, display_order")
TABLE(createUnitPotentialToCosts, "mst.unit_potential_to_costs", "cost INTEGER, potential_points INTEGER",
      "cost")

// Enemies
TABLE(createEnemies, "mst.enemies", "character_id INTEGER, size INTEGER, skill_set_id INTEGER",
      "character_id")
TABLE(createEnemyLevels, "mst.enemy_levels",
      "character_id INTEGER, level INTEGER, hp INTEGER, attack INTEGER, defense INTEGER, drop_bits INTEGER",
      "character_id, level")
TABLE(createEnemySkillSets, "mst.enemy_skill_sets",
      "skill_set_id INTEGER, skill_id INTEGER, skill_trigger_id INTEGER, comment_id INTEGER, "
      "serif_id INTEGER, attention_type TEXT",
      "skill_set_id, skill_id")
TABLE(createEnemySkills, "mst.enemy_skills", "enemy_skill_id INTEGER, effect_param TEXT, valid_flg INTEGER",
      "enemy_skill_id")
TABLE(createEnemySkillsI18n, "mst.enemy_skills_i18n",
      "enemy_skill_id INTEGER, language TEXT, name TEXT, comment TEXT, skill_title TEXT",
      "enemy_skill_id, language")
TABLE(createEnemySkillSerifsI18n, "mst.enemy_skill_serifs_i18n",
      "serif_id INTEGER, language TEXT, serif TEXT, display_time REAL", "serif_id, language")
TABLE(createEnemySkillCommentsI18n, "mst.enemy_skill_comments_i18n",
      "comment_id INTEGER, language TEXT, comment TEXT, display_time REAL", "comment_id, language")
TABLE(createEnemySkillTriggers, "mst.enemy_skill_triggers",
      "skill_trigger_id INTEGER, first_time INTEGER, invoke_rate REAL, hp_threshold INTEGER, "
      "invoke_times INTEGER, hp_termination INTEGER, every_time_count INTEGER, neighbor_dead_id INTEGER, "
      "priority INTEGER, panel_break_condition TEXT, panel_break_attribute TEXT, panel_break_type TEXT, "
      "panel_break_status TEXT, panel_break_count INTEGER, unit_skill_trigger INTEGER, "
      "lock_panel_upper_count INTEGER, lock_panel_lower_count INTEGER",
      "skill_trigger_id")
