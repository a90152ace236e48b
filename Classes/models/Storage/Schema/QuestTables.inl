// Master data of quests, their stages and what a result is worth.

// Quests and quest kinds
TABLE(createQuests, "mst.quests",
      "quest_id INTEGER, quest_type TEXT, attribute_red INTEGER, attribute_blue INTEGER, "
      "attribute_green INTEGER, attribute_yellow INTEGER, options TEXT, pay_limit_time INTEGER, "
      "lock_quest_type_id INTEGER, preview_start_date TEXT, preview_end_date TEXT, max_three_units INTEGER, "
      "help_myself INTEGER, quest_introduction_id INTEGER, mission_category_id INTEGER, tile_type TEXT, "
      "crack_limit_count_consumed INTEGER, completable_time TEXT, valid_flg INTEGER",
      "quest_id")
TABLE(createQuestsI18n, "mst.quests_i18n",
      "quest_id INTEGER, language TEXT, name TEXT, detail TEXT, web_url TEXT", "quest_id, language")
TABLE(createEventQuests, "mst.event_quests",
      "quest_id INTEGER, image_filename TEXT, stage_sort TEXT, priority INTEGER, tab_no INTEGER, "
      "store_id INTEGER, separate_type TEXT",
      "quest_id")
TABLE(createWeeklyQuests, "mst.weekly_quests",
      "quest_id INTEGER, image_filename TEXT, start_date TEXT, end_date TEXT, sun INTEGER, mon INTEGER, "
      "tue INTEGER, wed INTEGER, thu INTEGER, fri INTEGER, sat INTEGER, stage_sort TEXT, priority INTEGER",
      "quest_id")
TABLE(createGuerillaQuests, "mst.guerilla_quests",
      "guerilla_id INTEGER, quest_id INTEGER, appearance_time TEXT", "guerilla_id, quest_id")
TABLE(createNoonGuerillaTimes, "mst.noon_guerilla_times",
      "guerilla_type INTEGER, start_time TEXT, end_time TEXT", "guerilla_type")
TABLE(createNightGuerillaTimes, "mst.night_guerilla_times",
      "guerilla_type INTEGER, start_time TEXT, end_time TEXT", "guerilla_type")
TABLE(createQuestSchedules, "mst.quest_schedules",
      "quest_schedule_id INTEGER, quest_id INTEGER, start_date TEXT, end_date TEXT, "
      "open_remaining_days INTEGER",
      "quest_schedule_id")
TABLE(createStagePays, "mst.stage_pays",
      "quest_id INTEGER, stage_id INTEGER, pay_target TEXT, pay_type TEXT, pay_cost INTEGER, "
      "priority INTEGER, is_unlock_free_schedule INTEGER",
      "quest_id, stage_id, pay_target, pay_type")
TABLE(createLockQuestTypes, "mst.lock_quest_types",
      "lock_quest_type_id INTEGER, lock_quest_type TEXT, priority INTEGER, start_date TEXT, end_date TEXT",
      "lock_quest_type_id")
TABLE(createLockQuestTypesI18n, "mst.lock_quest_types_i18n",
      "lock_quest_type_id INTEGER, language TEXT, image_filename TEXT", "lock_quest_type_id, language")
TABLE(createStoryQuestGroups, "mst.story_quest_groups", "quest_id INTEGER, story_quest_chapter_id INTEGER",
      "quest_id")
TABLE(createStoryQuestChapters, "mst.story_quest_chapters",
      "story_quest_chapter_id INTEGER, display_order INTEGER, start_date TEXT, end_date TEXT",
      "story_quest_chapter_id")
TABLE(createStoryQuestChaptersI18n, "mst.story_quest_chapters_i18n",
      "story_quest_chapter_id INTEGER, language TEXT, name TEXT, image_filename TEXT, "
      "background_image_filename TEXT",
      "story_quest_chapter_id, language")
TABLE(createEventQuestInformations, "mst.event_quest_informations",
      "event_quest_information_id INTEGER, event_information_id INTEGER, start_date TEXT, end_date TEXT",
      "event_quest_information_id")
TABLE(createEventQuestInformationsI18n, "mst.event_quest_informations_i18n",
      "event_quest_information_id INTEGER, language TEXT, event_quest_banner_filename TEXT, "
      "gacha_icon_filename TEXT",
      "event_quest_information_id, language")

// Stages and floors
TABLE(createStages, "mst.stages",
      "quest_id INTEGER, stage_id INTEGER, thumbnail_character_id INTEGER, stamina INTEGER, "
      "rank_exp INTEGER, red_flg INTEGER, blue_flg INTEGER, green_flg INTEGER, yellow_flg INTEGER, "
      "heal_flg INTEGER, attack_count INTEGER, crash_panel_materials INTEGER, treasure_type TEXT, "
      "treasure_value TEXT, treasure_bug TEXT, treasure_potential_points TEXT, prev_quest_id INTEGER, "
      "prev_stage_id INTEGER, background INTEGER, bgm INTEGER, bgm_boss INTEGER, bgm_boss_last INTEGER, "
      "continue_limit INTEGER, stage_target TEXT, stage_type TEXT, completable_time TEXT, "
      "need_rank INTEGER, chat_type TEXT, stage_difficulty_id INTEGER, stage_gimmick_group_id INTEGER, "
      "stage_rule_group_id INTEGER, stage_boss_information_id INTEGER, autoplay_status INTEGER, "
      "valid_flg INTEGER, is_deleted INTEGER, help_unit_status_id INTEGER",
      "quest_id, stage_id")
TABLE(createStagesI18n, "mst.stages_i18n",
      "quest_id INTEGER, stage_id INTEGER, language TEXT, name TEXT, stage_character_filename TEXT",
      "quest_id, stage_id, language")
TABLE(createStageLimits, "mst.stage_limits",
      "stage_limit_id INTEGER, quest_id INTEGER, stage_id INTEGER, limit_type TEXT, operator TEXT, "
      "value TEXT, start_date TEXT, end_date TEXT, is_deleted INTEGER",
      "stage_limit_id")
TABLE(createStageSchedules, "mst.stage_schedules",
      "stage_schedules_id INTEGER, quest_id INTEGER, stage_id INTEGER, view_type INTEGER, "
      "close_start_date TEXT, close_end_date TEXT",
      "stage_schedules_id")
TABLE(createStageSchedulesI18n, "mst.stage_schedules_i18n",
      "stage_schedules_id INTEGER, language TEXT, detail TEXT", "stage_schedules_id, language")
TABLE(createFloors, "mst.floors",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, total_size_min INTEGER, total_size_max INTEGER",
      "quest_id, stage_id, floor_id")
TABLE(createEnemyHabitats, "mst.enemy_habitats",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, character_id INTEGER, level INTEGER, "
      "hp_coefficient REAL, attack_coefficient REAL, defense_correction INTEGER, skill_set_id INTEGER, "
      "fix_count INTEGER, incidence INTEGER, boss_flg INTEGER, speed INTEGER, drop_unit_id INTEGER, "
      "drop_unit_level INTEGER, drop_unit_rare INTEGER, drop_unit_rate REAL, hp_plus INTEGER, "
      "attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, bug INTEGER, drop_item_count INTEGER, "
      "drop_item_id INTEGER, drop_item_rate REAL, skill_level INTEGER, seq_no INTEGER, "
      "potential_points INTEGER",
      "quest_id, stage_id, floor_id, character_id, level")
TABLE(createEnemyHabitatStates, "mst.enemy_habitat_states",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, seq_no INTEGER, state_no INTEGER, "
      "character_id INTEGER, level INTEGER, speed INTEGER, skill_set_id INTEGER, hp_coefficient REAL, "
      "attack_coefficient REAL, defense_correction INTEGER",
      "quest_id, stage_id, floor_id, seq_no, state_no")
TABLE(createStageHints, "mst.stage_hints",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, hint_id INTEGER, base_character_id INTEGER, "
      "hint_type TEXT",
      "quest_id, stage_id, floor_id, hint_id")
TABLE(createStageHintsI18n, "mst.stage_hints_i18n",
      "hint_id INTEGER, language TEXT, hint TEXT, title TEXT, filename TEXT", "hint_id, language")

// Quest bonuses and balloons
TABLE(createQuestBonuses, "mst.quest_bonuses",
      "quest_id INTEGER, bonus_schedule_id INTEGER, start_date TEXT, end_date TEXT, bonus_type TEXT, "
      "bonus_value REAL, priority INTEGER",
      "quest_id, bonus_schedule_id")
TABLE(createAutomaticQuestBonuses, "mst.automatic_quest_bonuses",
      "quest_id INTEGER, visibility TEXT, start_time TEXT, end_time TEXT, bonus_type TEXT, "
      "bonus_value REAL, priority INTEGER",
      "quest_id, visibility, start_time")
TABLE(createQuestAdditionalBonuses, "mst.quest_additional_bonuses",
      "quest_id INTEGER, 'group' TEXT, bonus_type TEXT, bonus_value REAL, priority INTEGER, "
      "start_date TEXT, end_date TEXT",
      "quest_id, 'group', bonus_type, start_date")
TABLE(createQuestBalloonsI18n, "mst.quest_balloons_i18n",
      "quest_balloon_id INTEGER, language TEXT, quest_id INTEGER, stage_id INTEGER, message TEXT, "
      "start_date TEXT, end_date TEXT",
      "quest_balloon_id, language")
TABLE(createQuestCommonBonuses, "mst.quest_common_bonuses",
      "quest_common_bonus_id INTEGER, quest_common_bonus_quest_group_id INTEGER, "
      "quest_common_bonus_reward_group_id INTEGER, start_date TEXT, end_date TEXT",
      "quest_common_bonus_id")
TABLE(createQuestCommonBonusQuests, "mst.quest_common_bonus_quests",
      "quest_common_bonus_quest_id INTEGER, quest_common_bonus_quest_group_id INTEGER, tile_type TEXT, "
      "exclusion_quest_type TEXT, exclusion_separate_type TEXT, exclusion_quest_id INTEGER",
      "quest_common_bonus_quest_id")
TABLE(createQuestCommonBonusRewards, "mst.quest_common_bonus_rewards",
      "quest_common_bonus_reward_id INTEGER, quest_common_bonus_reward_group_id INTEGER, "
      "stage_difficulty_id INTEGER, bonus_type TEXT, bonus_value INTEGER, bonus_count INTEGER, "
      "level INTEGER, skill_level INTEGER, hp_plus INTEGER, attack_plus INTEGER, defense_plus INTEGER, "
      "heal_plus INTEGER, bug INTEGER, potential_points INTEGER, weight INTEGER",
      "quest_common_bonus_reward_id")

// Rankings and score attack
TABLE(createRankQuests, "mst.rank_quests",
      "rank INTEGER, quest_id INTEGER, stage_id INTEGER, image_filename TEXT", "rank")
TABLE(createRankingExpandedQuests, "mst.ranking_expanded_quests",
      "quest_id INTEGER, need_rank INTEGER, valid_start_date TEXT, valid_end_date TEXT", "quest_id")
TABLE(createRankingExpandedStages, "mst.ranking_expanded_stages",
      "quest_id INTEGER, stage_id INTEGER, clear_bonus INTEGER", "quest_id, stage_id")
TABLE(createRankingExpandedFloors, "mst.ranking_expanded_floors",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, param_code_damage_given TEXT, "
      "param_code_damage_received TEXT, param_code_clear_turn TEXT",
      "quest_id, stage_id, floor_id")
TABLE(createRankingParamsDamageGiven, "mst.ranking_params_damage_given",
      "param_code TEXT, x REAL, a REAL, b REAL", "param_code, x")
TABLE(createRankingParamsDamageReceived, "mst.ranking_params_damage_received",
      "param_code TEXT, x REAL, a REAL, b REAL", "param_code, x")
TABLE(createRankingParamsClearTurn, "mst.ranking_params_clear_turn",
      "param_code TEXT, x REAL, a REAL, b REAL", "param_code, x")
TABLE(createRankingQuestsI18n, "mst.ranking_quests_i18n",
      "quest_id INTEGER, language TEXT, message_term_calc TEXT, message_term_result TEXT, "
      "image_filename TEXT",
      "quest_id, language")
TABLE(createRankingStageEvaluations, "mst.ranking_stage_evaluations",
      "evaluation_id INTEGER, quest_id INTEGER, score INTEGER", "evaluation_id, quest_id")
TABLE(createRankingStageEvaluationsI18n, "mst.ranking_stage_evaluations_i18n",
      "evaluation_id INTEGER, language TEXT, evaluation TEXT, animation_file_name TEXT",
      "evaluation_id, language")
TABLE(createRankingTitles, "mst.ranking_titles",
      "ranking_title_id INTEGER, upper_ranking_point INTEGER, lower_ranking_point INTEGER",
      "ranking_title_id")
TABLE(createRankingTitlesI18n, "mst.ranking_titles_i18n",
      "ranking_title_id INTEGER, language TEXT, title TEXT, image_filename TEXT",
      "ranking_title_id, language")
TABLE(createScoreAttackExpandedStages, "mst.score_attack_expanded_stages",
      "quest_id INTEGER, stage_id INTEGER, clear_bonus INTEGER", "quest_id, stage_id")
TABLE(createScoreAttackExpandedFloors, "mst.score_attack_expanded_floors",
      "quest_id INTEGER, stage_id INTEGER, floor_id INTEGER, param_code_damage_given TEXT, "
      "param_code_heal TEXT, clear_turn_border INTEGER, clear_turn_param INTEGER, "
      "damage_given_upper_limit INTEGER, heal_upper_limit INTEGER",
      "quest_id, stage_id, floor_id")
TABLE(createScoreAttackParamsDamageGiven, "mst.score_attack_params_damage_given",
      "param_code TEXT, x REAL, a REAL, b REAL", "param_code, x")
TABLE(createScoreAttackParamsHeal, "mst.score_attack_params_heal", "param_code TEXT, x REAL, a REAL, b REAL",
      "param_code, x")
TABLE(createScoreAttackStageEvaluations, "mst.score_attack_stage_evaluations",
      "evaluation_id INTEGER, quest_id INTEGER, stage_id INTEGER, score INTEGER",
      "evaluation_id, quest_id, stage_id")
// One language only: the key lacks it.
TABLE(createScoreAttackStageEvaluationsI18n, "mst.score_attack_stage_evaluations_i18n",
      "evaluation_id INTEGER, language TEXT, evaluation TEXT, animation_file_name TEXT", "evaluation_id")
TABLE(createScoreAttackUnitBonusConditions, "mst.score_attack_unit_bonus_conditions",
      "score_attack_unit_bonus_condition_id INTEGER, quest_id INTEGER, stage_id INTEGER, bonus_type TEXT, "
      "condition TEXT, operator TEXT, param REAL, start_date TEXT, end_date TEXT",
      "score_attack_unit_bonus_condition_id")
