// Master data of screens, stories and events.

// Store texts, home banners and chat
TABLE(createPurchaseDescriptionsI18n, "mst.purchase_descriptions_i18n",
      "market TEXT, product_id TEXT, language TEXT, description TEXT, image_filename TEXT",
      "market, product_id, language")
TABLE(createMypageBanners, "mst.mypage_banners",
      "banner_no INTEGER, jump_to TEXT, image_filename TEXT, quest_schedule_id INTEGER, "
      "gacha_schedule_id INTEGER, priority INTEGER",
      "banner_no")
TABLE(createChatNgWords, "mst.chat_ng_words", "chat_ng_word_id INTEGER, value TEXT", "chat_ng_word_id")
TABLE(createChatStamps, "mst.chat_stamps",
      "chat_stamp_id INTEGER, is_default INTEGER, icon_filename TEXT, tab TEXT, type TEXT, "
      "priority INTEGER, start_date TEXT, end_date TEXT",
      "chat_stamp_id")
TABLE(createChatStampsI18n, "mst.chat_stamps_i18n",
      "chat_stamp_id INTEGER, language TEXT, se TEXT, is_deleted INTEGER", "chat_stamp_id, language")

// Bug-max effects and bug bonuses
TABLE(createBugmaxEffectLevels, "mst.bugmax_effect_levels",
      "bugmax_effect_id INTEGER, level INTEGER, ability_id INTEGER, required_max_bug_units INTEGER",
      "bugmax_effect_id, level")
TABLE(createBugmaxEffectLevelsI18n, "mst.bugmax_effect_levels_i18n",
      "bugmax_effect_id INTEGER, level INTEGER, language TEXT, name TEXT, description TEXT, "
      "image_filename TEXT",
      "bugmax_effect_id, level, language")
TABLE(createBugBonusFreeSchedules, "mst.bug_bonus_free_schedules",
      "bug_bonus_free_schedule_id INTEGER, start_date TEXT, end_date TEXT, is_all INTEGER, "
      "rank_less_than INTEGER, quest_id INTEGER",
      "bug_bonus_free_schedule_id")

// Scheduled assets, external contents and jukebox
TABLE(createAssetSchedules, "mst.asset_schedules",
      "id INTEGER, type TEXT, filename TEXT, start_date TEXT, end_date TEXT", "id")
TABLE(createExternalContents, "mst.external_contents",
      "external_content_id INTEGER, market TEXT, start_date TEXT, end_date TEXT, priority INTEGER, "
      "browser_type TEXT, is_deleted INTEGER",
      "external_content_id")
TABLE(createExternalContentsI18n, "mst.external_contents_i18n",
      "external_content_id INTEGER, language TEXT, image_filename TEXT, url TEXT",
      "external_content_id, language")
TABLE(createJukeBoxTunes, "mst.jukebox_tunes",
      "jukebox_tune_id INTEGER, tune_filename TEXT, image_filename TEXT, start_date TEXT, end_date TEXT, "
      "is_deleted INTEGER, valid_flg INTEGER",
      "jukebox_tune_id")
TABLE(createJukeBoxTunesI18n, "mst.jukebox_tunes_i18n",
      "jukebox_tune_id INTEGER, tune_title TEXT, language TEXT, valid_flg INTEGER",
      "jukebox_tune_id, language")

// Loading page
NEW_TABLE(createLoadPageCharactersI18n, "mst.loadpage_characters_i18n",
          "loadpage_character_id INTEGER, language TEXT, character_id INTEGER, priority INTEGER, "
          "introduction TEXT",
          "loadpage_character_id, language")

// Guidance
TABLE(createGuidances, "mst.guidances",
      "guidance_id INTEGER, guidance_group_id INTEGER, priority INTEGER, display_place TEXT, rank INTEGER, "
      "force_display INTEGER, start_date TEXT, end_date TEXT, is_deleted INTEGER, valid_flg INTEGER",
      "guidance_id")
TABLE(createGuidancesI18n, "mst.guidances_i18n",
      "guidance_id INTEGER, language TEXT, url TEXT, is_deleted INTEGER, valid_flg INTEGER",
      "guidance_id, language")
TABLE(createGuidanceDetails, "mst.guidance_details",
      "guidance_id INTEGER, guidance_detail_id INTEGER, display_order INTEGER, is_deleted INTEGER, "
      "valid_flg INTEGER",
      "guidance_id, guidance_detail_id")
TABLE(createGuidanceDetailsI18n, "mst.guidance_details_i18n",
      "guidance_id INTEGER, guidance_detail_id INTEGER, language TEXT, title TEXT, image_filename TEXT, "
      "is_deleted INTEGER, valid_flg INTEGER",
      "guidance_id, guidance_detail_id, language")
TABLE(createGuidancePages, "mst.guidance_pages",
      "guidance_group_id INTEGER, guidance_page_id INTEGER, display_order INTEGER, is_deleted INTEGER, "
      "valid_flg INTEGER",
      "guidance_group_id, guidance_page_id")
TABLE(createGuidancePagesI18n, "mst.guidance_pages_i18n",
      "guidance_group_id INTEGER, guidance_page_id INTEGER, language TEXT, title TEXT, image_filename TEXT",
      "guidance_group_id, guidance_page_id, language")

// Stories and scratch cards
TABLE(createStoryGroups, "mst.story_groups",
      "story_group_id INTEGER, name TEXT, play_scene TEXT, play_type TEXT, start_date TEXT, end_date TEXT, "
      "valid_flg INTEGER, is_deleted INTEGER",
      "story_group_id")
TABLE(createStories, "mst.stories",
      "story_group_id INTEGER, story_id INTEGER, display_order INTEGER, character_id INTEGER, frame TEXT, "
      "emotion TEXT, bgm TEXT, volume REAL, is_deleted INTEGER",
      "story_group_id, story_id, display_order")
TABLE(createStoriesI18n, "mst.stories_i18n",
      "story_group_id INTEGER, story_id INTEGER, display_order INTEGER, language TEXT, character_name TEXT, "
      "serif TEXT, optional_image_file_name INTEGER, se TEXT, is_deleted INTEGER",
      "story_group_id, story_id, display_order, language")
TABLE(createScratches, "mst.scratches",
      "scratch_id INTEGER, scratch_image_filename TEXT, scratch_button_image_filename TEXT, "
      "scratch_title_image_filename TEXT, scratch_icon_image_filename TEXT, scratch_use_bits INTEGER",
      "scratch_id")
TABLE(createScratchSchedules, "mst.scratch_schedules",
      "scratch_id INTEGER, scratch_schedule_id INTEGER, start_date TEXT, end_date TEXT",
      "scratch_id, scratch_schedule_id")

// Stage gimmicks and rule groups
TABLE(createStageGimmickGroups, "mst.stage_gimmick_groups",
      "stage_gimmick_group_id INTEGER, stage_gimmick_id INTEGER, importance TEXT, is_deleted INTEGER",
      "stage_gimmick_group_id, stage_gimmick_id")
TABLE(createStageGimmicks, "mst.stage_gimmicks", "stage_gimmick_id INTEGER, type INTEGER, is_deleted INTEGER",
      "stage_gimmick_id")
TABLE(createStageRuleGroups, "mst.stage_rule_groups",
      "stage_rule_group_id INTEGER, stage_rule_id INTEGER, is_deleted INTEGER",
      "stage_rule_group_id, stage_rule_id")

// Stage rules, texts, bonuses and difficulties
TABLE(createStageRules, "mst.stage_rules", "stage_rule_id INTEGER, is_deleted INTEGER", "stage_rule_id")
TABLE(createStageRulesI18n, "mst.stage_rules_i18n", "stage_rule_id INTEGER, language TEXT, detail TEXT",
      "stage_rule_id, language")
TABLE(createStageBossInformationI18n, "mst.stage_boss_information_i18n",
      "stage_boss_information_id INTEGER, language TEXT, detail TEXT", "stage_boss_information_id, language")
TABLE(createQuestIntroductionsI18n, "mst.quest_introductions_i18n",
      "quest_introduction_id INTEGER, language TEXT, detail TEXT", "quest_introduction_id, language")
TABLE(createStageBonuses, "mst.stage_bonuses",
      "quest_id INTEGER, stage_id INTEGER, stage_target TEXT, bonus_category TEXT, bonus_id INTEGER, "
      "bonus_type TEXT, bonus_value INTEGER, bonus_count INTEGER, level INTEGER, skill_level INTEGER, "
      "hp_plus INTEGER, attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, bug INTEGER, "
      "weight INTEGER, definite_start_date TEXT, definite_end_date TEXT, potential_points INTEGER",
      "quest_id, stage_id, bonus_category, stage_target, bonus_id")
TABLE(createStageBugBonuses, "mst.stage_bug_bonuses",
      "quest_id INTEGER, stage_id INTEGER, stage_target TEXT, bonus_id INTEGER, bonus_type TEXT, "
      "bonus_value INTEGER, bonus_count INTEGER, level INTEGER, skill_level INTEGER, hp_plus INTEGER, "
      "attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, bug INTEGER, weight INTEGER, "
      "definite_start_date TEXT, definite_end_date TEXT, potential_points INTEGER",
      "quest_id, stage_id, stage_target, bonus_id")
TABLE(createStageDifficulties, "mst.stage_difficulties",
      "stage_difficulty_id INTEGER, type TEXT, frame TEXT, is_deleted INTEGER", "stage_difficulty_id")
TABLE(createStageDifficultiesI18n, "mst.stage_difficulties_i18n",
      "stage_difficulty_id INTEGER, language TEXT, title TEXT", "stage_difficulty_id, language")

// Unlockable functions
TABLE(createUnlockContents, "mst.unlock_contents",
      "unlock_content_id INTEGER, quest_id INTEGER, stage_id INTEGER, function_type TEXT, "
      "release_function TEXT, release_function_name TEXT",
      "unlock_content_id, quest_id, stage_id")

// Unit skins
TABLE(createUnitSkins, "mst.unit_skins",
      "unit_skin_id INTEGER, display_start_date TEXT, item_id INTEGER, count INTEGER", "unit_skin_id")
TABLE(createUnitSkinsI18n, "mst.unit_skins_i18n",
      "unit_skin_id INTEGER, language TEXT, unit_name TEXT, unit_skill_name TEXT, crash_skill_name TEXT",
      "unit_skin_id, language")
TABLE(createUnitSkinCharacters, "mst.unit_skin_characters", "unit_skin_id INTEGER, base_character_id INTEGER",
      "unit_skin_id, base_character_id")

// Traversal boards
TABLE(createTraversalSchedules, "mst.traversal_schedules",
      "traversal_schedule_id INTEGER, start_date TEXT, end_date TEXT", "traversal_schedule_id")
TABLE(createTraversalSchedulesI18n, "mst.traversal_schedules_i18n",
      "traversal_schedule_id INTEGER, language TEXT, banner TEXT", "traversal_schedule_id, language")
TABLE(createTraversalGroups, "mst.traversal_groups",
      "traversal_schedule_id INTEGER, quest_id INTEGER, traversal_difficulty_id INTEGER, "
      "traversal_board_group_id INTEGER, traversal_reward_group_id INTEGER",
      "traversal_schedule_id, quest_id")
TABLE(createTraversalExpandedQuests, "mst.traversal_expanded_quests",
      "quest_id INTEGER, board_type TEXT, challenge_stamina INTEGER, reset_stamina INTEGER", "quest_id")
TABLE(createTraversalExpandedStages, "mst.traversal_expanded_stages",
      "quest_id INTEGER, stage_id INTEGER, reference_quest_id INTEGER, reference_stage_id INTEGER",
      "quest_id, stage_id")
TABLE(createTraversalBoards, "mst.traversal_boards",
      "traversal_board_group_id INTEGER, quest_id INTEGER, x INTEGER, y INTEGER, stage_id INTEGER",
      "traversal_board_group_id, quest_id, x, y")
TABLE(createTraversalDifficulties, "mst.traversal_difficulties",
      "traversal_difficulty_id INTEGER, display_order INTEGER, type TEXT", "traversal_difficulty_id")
TABLE(createTraversalDifficultiesI18n, "mst.traversal_difficulties_i18n",
      "traversal_difficulty_id INTEGER, language TEXT, name TEXT", "traversal_difficulty_id, language")

// Tutorial materials
TABLE(createTutorialSequenceMaterials, "mst.tutorial_sequence_materials",
      "tutorial_type TEXT, seq_no INTEGER, type TEXT, value INTEGER, count INTEGER", "tutorial_type, seq_no")

// Quest top screen tiles
TABLE(createQuestTopEvents, "mst.quest_top_events",
      "quest_top_event_id INTEGER, event_information_id INTEGER, start_date TEXT, end_date TEXT",
      "quest_top_event_id")
TABLE(createQuestTopEventsI18n, "mst.quest_top_events_i18n",
      "quest_top_event_id INTEGER, language TEXT, image_filename TEXT", "quest_top_event_id, language")
TABLE(createQuestTopSpecials, "mst.quest_top_specials",
      "quest_top_special_id INTEGER, quest_type TEXT, quest_id INTEGER, start_date TEXT, end_date TEXT, "
      "display_order INTEGER",
      "quest_top_special_id")
TABLE(createQuestTopSpecialsI18n, "mst.quest_top_specials_i18n",
      "quest_top_special_id INTEGER, language TEXT, image_filename TEXT, quest_type_banner_filename TEXT",
      "quest_top_special_id, language")
TABLE(createQuestTopStories, "mst.quest_top_stories",
      "quest_top_story_id INTEGER, quest_id INTEGER, from_stage_id INTEGER, to_stage_id INTEGER, "
      "start_date TEXT, end_date TEXT",
      "quest_top_story_id")
TABLE(createQuestTopStoriesI18n, "mst.quest_top_stories_i18n",
      "quest_top_story_id INTEGER, language TEXT, name TEXT, image_filename TEXT",
      "quest_top_story_id, language")
TABLE(createQuestTopDailies, "mst.quest_top_dailies",
      "quest_top_daily_id INTEGER, start_date TEXT, end_date TEXT", "quest_top_daily_id")
TABLE(createQuestTopDailiesI18n, "mst.quest_top_dailies_i18n",
      "quest_top_daily_id INTEGER, language TEXT, image_filename TEXT", "quest_top_daily_id, language")

// Unit formation bonuses
TABLE(createUnitFormationBonuses, "mst.unit_formation_bonuses",
      "unit_formation_bonus_id INTEGER, unit_formation_bonus_unit_group_id INTEGER, bonus_type TEXT, "
      "bonus_value INTEGER, bonus_count INTEGER, level INTEGER, skill_level INTEGER, hp_plus INTEGER, "
      "attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, bug INTEGER, potential_points INTEGER, "
      "start_date TEXT, end_date TEXT",
      "unit_formation_bonus_id")
TABLE(createUnitFormationBonusStageGroups, "mst.unit_formation_bonus_stage_groups",
      "unit_formation_bonus_id INTEGER, quest_id INTEGER, stage_id INTEGER",
      "unit_formation_bonus_id, quest_id, stage_id")
TABLE(createUnitFormationBonusUnitGroups, "mst.unit_formation_bonus_unit_groups",
      "unit_formation_bonus_unit_group_id INTEGER, gacha_id INTEGER, base_character_id INTEGER",
      "unit_formation_bonus_unit_group_id, gacha_id, base_character_id")

// Total war
TABLE(createTotalWarDefeatRewardsGift, "mst.total_war_defeat_rewards_gift",
      "total_war_defeat_rewards_gift_id INTEGER, item_id INTEGER, item_count INTEGER",
      "total_war_defeat_rewards_gift_id")
TABLE(createTotalWarExpandedStages, "mst.total_war_expanded_stages",
      "total_war_id INTEGER, quest_id INTEGER, stage_id INTEGER, hp REAL, attack INTEGER, defense INTEGER, "
      "chips INTEGER, points_damage REAL, total_war_defeat_rewards_gift_id INTEGER, "
      "challenge_hp_criteria REAL, auto_play_only_mode INTEGER, type TEXT",
      "total_war_id, quest_id, stage_id")
TABLE(createTotalWarSchedules, "mst.total_war_schedules",
      "total_war_schedule_id INTEGER, total_war_id INTEGER, preview_date TEXT, open_date TEXT, "
      "result_date TEXT, complete_date TEXT, store_close_date TEXT",
      "total_war_schedule_id")
TABLE(createTotalWarSettings, "mst.total_war_settings", "name TEXT, value TEXT", "name")
TABLE(createTotalWars, "mst.total_wars", "total_war_id INTEGER, simultaneous_tries INTEGER, limit_skill REAL",
      "total_war_id")
// One language only: the key lacks it.
TABLE(createTotalWarsI18n, "mst.total_wars_i18n",
      "total_war_id INTEGER, language TEXT, name TEXT, detail TEXT, story TEXT, image_filename TEXT, "
      "web_url TEXT",
      "total_war_id")

// Recommended stages
TABLE(createRecommendStages, "mst.recommend_stages",
      "recommend_stage_id INTEGER, quest_id INTEGER, stage_id INTEGER, is_deleted INTEGER, start_date TEXT, "
      "end_date TEXT",
      "recommend_stage_id")

// Point-gauge events
TABLE(createDefragOpsSchedules, "mst.defrag_ops_schedules",
      "defrag_ops_schedule_id INTEGER, start_date TEXT, end_date TEXT", "defrag_ops_schedule_id")
// One language only: the key lacks it.
TABLE(createDefragOpsSchedulesI18n, "mst.defrag_ops_schedules_i18n",
      "defrag_ops_schedule_id INTEGER, language TEXT, banner_filename TEXT", "defrag_ops_schedule_id")
TABLE(createDefragOpsGauges, "mst.defrag_ops_gauges",
      "defrag_ops_gauge_id INTEGER, defrag_ops_schedule_id INTEGER, gauge INTEGER, "
      "achievement_total_point INTEGER",
      "defrag_ops_gauge_id")
TABLE(createDefragOpsUnitSerifs, "mst.defrag_ops_unit_serifs",
      "defrag_ops_unit_serif_id INTEGER, defrag_ops_schedule_id INTEGER, from_gauge INTEGER, "
      "character_id INTEGER, display_gauge_percent INTEGER, gauge_percent_unit_serif_id INTEGER",
      "defrag_ops_unit_serif_id")
TABLE(createDefragOpsUnitSerifsI18n, "mst.defrag_ops_unit_serifs_i18n",
      "gauge_percent_unit_serif_id INTEGER, language TEXT, serif TEXT",
      "gauge_percent_unit_serif_id, language")
TABLE(createDefragOpsPointConditions, "mst.defrag_ops_point_conditions",
      "defrag_ops_point_condition_id INTEGER, defrag_ops_schedule_id INTEGER, condition TEXT, "
      "operator TEXT, threshold TEXT, point INTEGER",
      "defrag_ops_point_condition_id")

// Home screen looks
TABLE(createMypageUiSettings, "mst.mypage_ui_settings",
      "mypage_ui_setting_id INTEGER, start_date TEXT, end_date TEXT", "mypage_ui_setting_id")
TABLE(createMypageUiSettingsI18n, "mst.mypage_ui_settings_i18n",
      "mypage_ui_setting_id INTEGER, language TEXT, mypage_mission_button_filename TEXT, "
      "mypage_quest_button_filename TEXT, mypage_multi_button_filename TEXT, "
      "footer_quest_button_on_filename TEXT, footer_quest_button_off_filename TEXT, "
      "footer_gacha_button_on_filename TEXT, footer_gacha_button_off_filename TEXT, "
      "footer_store_button_on_filename TEXT, footer_store_button_off_filename TEXT",
      "mypage_ui_setting_id, language")
