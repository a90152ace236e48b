// Master data of what players can earn, draw and use.

// Missions
TABLE(createMissions, "mst.missions",
      "mission_id INTEGER, unlock_criterion_id TEXT, achievement_criterion_id TEXT, achievement_id TEXT, "
      "priority INTEGER, begin_date TEXT, expired_date TEXT, mission_category_id INTEGER",
      "mission_id")
// One language only: the key lacks it.
TABLE(createMissionsI18n, "mst.missions_i18n",
      "mission_id TEXT, language TEXT, image_filename TEXT, complete_image_filename TEXT", "mission_id")
TABLE(createMissionCategories, "mst.mission_categories",
      "mission_category_id INTEGER, type TEXT, start_date TEXT, end_date TEXT, min_rank INTEGER, "
      "max_rank INTEGER, priority INTEGER, is_beginner INTEGER",
      "mission_category_id")
TABLE(createMissionCategoriesI18n, "mst.mission_categories_i18n",
      "mission_category_id INTEGER, language TEXT, title TEXT, detail TEXT, image_filename TEXT",
      "mission_category_id, language")
TABLE(createDailyMissions, "mst.daily_missions",
      "daily_mission_id INTEGER, achievement_criterion_id TEXT, achievement_group_id TEXT, "
      "mission_category_id INTEGER, valid_flg INTEGER, is_deleted INTEGER",
      "daily_mission_id")
TABLE(createDailyMissionGroups, "mst.daily_mission_groups",
      "daily_mission_group_id TEXT, daily_mission_id INTEGER, priority INTEGER",
      "daily_mission_group_id, daily_mission_id")
TABLE(createDailyMissionSchedules, "mst.daily_mission_schedules",
      "daily_mission_schedule_id INTEGER, start_date TEXT, end_date TEXT, daily_mission_group_id TEXT",
      "daily_mission_schedule_id")
TABLE(createWeeklyMissions, "mst.weekly_missions",
      "weekly_mission_id INTEGER, achievement_criterion_id TEXT, achievement_id TEXT, "
      "mission_category_id INTEGER",
      "weekly_mission_id")
TABLE(createWeeklyMissionGroups, "mst.weekly_mission_groups",
      "weekly_mission_group_id TEXT, weekly_mission_id INTEGER, priority INTEGER",
      "weekly_mission_group_id, weekly_mission_id")
TABLE(createWeeklyMissionSchedules, "mst.weekly_mission_schedules",
      "weekly_mission_schedule_id INTEGER, start_date TEXT, end_date TEXT, weekly_mission_group_id TEXT",
      "weekly_mission_schedule_id")
TABLE(createMissionUnlockCriteria, "mst.mission_unlock_criteria",
      "unlock_criterion_id TEXT, unlock_criterion_type TEXT, unlock_criterion_value TEXT, "
      "unlock_criterion_count INTEGER",
      "unlock_criterion_id")
TABLE(createMissionAchievement, "mst.mission_achievement",
      "achievement_id TEXT, achievement_type TEXT, achievement_value INTEGER, achievement_count INTEGER, "
      "level INTEGER, skill_level INTEGER, hp_plus INTEGER, attack_plus INTEGER, defense_plus INTEGER, "
      "heal_plus INTEGER, bug INTEGER, potential_points INTEGER",
      "achievement_id, achievement_type")
TABLE(createMissionAchievementGroups, "mst.mission_achievement_groups",
      "id INTEGER, achievement_group_id TEXT, achievement_id TEXT, priority INTEGER", "id")
TABLE(createMissionAchievementCriteria, "mst.mission_achievement_criteria",
      "achievement_criterion_id TEXT, achievement_criterion_type TEXT, achievement_criterion_value TEXT, "
      "achievement_criterion_count INTEGER, next_id INTEGER",
      "achievement_criterion_id")
TABLE(createMissionAchievementCriteriaI18n, "mst.mission_achievement_criteria_i18n",
      "achievement_criterion_id TEXT, language TEXT, title TEXT, detail TEXT, message TEXT",
      "achievement_criterion_id, language")

// Gachas
TABLE(createGachaBadges, "mst.gacha_badges",
      "gacha_badge_id INTEGER, gacha_schedule_id INTEGER, badge_type TEXT, priority INTEGER, "
      "is_deleted INTEGER",
      "gacha_badge_id")
TABLE(createGachaBadgesI18n, "mst.gacha_badges_i18n",
      "gacha_badge_id INTEGER, language TEXT, badge_filename TEXT", "gacha_badge_id, language")
TABLE(createGachas, "mst.gachas",
      "gacha_id INTEGER, gacha_element_id TEXT, must_display INTEGER, display_group_code TEXT, "
      "display_group_priority INTEGER, image_filename TEXT, probability_display TEXT, valid_flg INTEGER",
      "")
TABLE(createGachasI18n, "mst.gachas_i18n",
      "gacha_id INTEGER, language TEXT, image_filename TEXT, title TEXT, detail TEXT, url TEXT, "
      "start_date TEXT, end_date TEXT, bgm TEXT, humpty_body_single TEXT, humpty_body_multiple TEXT, "
      "humpty_mouth_wait TEXT, humpty_mouth_close TEXT, humpty_mouth_open TEXT",
      "")
TABLE(createGachaElements, "mst.gacha_elements",
      "gacha_element_id TEXT, gacha_pattern TEXT, draw_time INTEGER, draw_count INTEGER, use_item TEXT, "
      "draw_cost INTEGER, select_table_no TEXT, bonus_table_no TEXT, settle_table_no TEXT, "
      "settle_count INTEGER, unsettle_rarity INTEGER, memo TEXT, campaign_image TEXT",
      "")
TABLE(createGachaElementsI18n, "mst.gacha_elements_i18n",
      "gacha_element_id TEXT, gacha_pattern TEXT, draw_time INTEGER, language TEXT, campaign_image TEXT, "
      "campaign_text TEXT, campaign_text_color TEXT",
      "")
TABLE(createGachaRarityBump, "mst.gacha_rarity_bump",
      "rare INTEGER, category TEXT, start_date TEXT, end_date TEXT, rate REAL", "rare, category, start_date")
TABLE(createGachaLayouts, "mst.gacha_layouts",
      "gacha_schedule_id INTEGER, gacha_id INTEGER, 'order' INTEGER, priority INTEGER",
      "gacha_schedule_id, gacha_id")
TABLE(createGachaSchedules, "mst.gacha_schedules",
      "gacha_schedule_id INTEGER, priority INTEGER, start_date TEXT, end_date TEXT", "gacha_schedule_id")
TABLE(createGachaVoiceModels, "mst.gacha_voices",
      "gacha_voice_id INTEGER, gacha_id INTEGER, character_id INTEGER, filename TEXT", "gacha_voice_id")

// Quest play limits and login bonuses
TABLE(createDailyLimitEventQuests, "mst.daily_limit_event_quests",
      "daily_limit_event_quest_id INTEGER, quest_id INTEGER, limit_count INTEGER, reset_time TEXT, "
      "start_date TEXT, end_date TEXT",
      "daily_limit_event_quest_id")
TABLE(createDailyLoginBonuses, "mst.daily_login_bonuses",
      "day INTEGER, bonus_type TEXT, bonus_value INTEGER, bonus_count INTEGER", "day, bonus_type")
TABLE(createDailyLoginBonusesI18n, "mst.daily_login_bonuses_i18n",
      "day INTEGER, bonus_type TEXT, language TEXT, title TEXT, detail TEXT, message TEXT",
      "day, bonus_type, language")
TABLE(createDailyLoginLimitedBonuses, "mst.daily_login_limited_bonuses",
      "daily_login_limited_bonus_id INTEGER, day INTEGER, bonus_type TEXT, bonus_value INTEGER, "
      "bonus_count INTEGER, small_goal INTEGER, finish INTEGER, "
      "daily_login_limited_bonus_schedule_id INTEGER",
      "daily_login_limited_bonus_id")
TABLE(createDailyLoginLimitedBonusesI18n, "mst.daily_login_limited_bonuses_i18n",
      "daily_login_limited_bonus_id INTEGER, language TEXT, title TEXT, detail TEXT, message TEXT, "
      "image_filename TEXT",
      "daily_login_limited_bonus_id, language")
TABLE(createDailyLoginLimitedBonusSchedules, "mst.daily_login_limited_bonus_schedules",
      "daily_login_limited_bonus_schedule_id INTEGER, start_date TEXT, end_date TEXT",
      "daily_login_limited_bonus_schedule_id")

// Enhancement, items and titles
TABLE(createEnhanceBonuses, "mst.enhance_bonuses",
      "bonus_id INTEGER, start_date TEXT, end_date TEXT, big_success_rate REAL, super_success_rate REAL",
      "bonus_id")
TABLE(createEnhanceCosts, "mst.enhance_costs",
      "enhance_cost_id INTEGER, base_cost INTEGER, max_cost INTEGER, start_date TEXT, end_date TEXT, "
      "priority INTEGER",
      "enhance_cost_id")
TABLE(createItems, "mst.items",
      "item_id INTEGER, item_code TEXT, passive INTEGER, rarity INTEGER, start_date TEXT, end_date TEXT, "
      "ability_count TEXT, ability_type TEXT",
      "item_id")
TABLE(createItemsI18n, "mst.items_i18n",
      "item_id INTEGER, language TEXT, item_name TEXT, image_filename TEXT, description TEXT",
      "item_id, language")
TABLE(createTitles, "mst.titles", "title_id INTEGER, arrangement TEXT, type TEXT", "title_id")
TABLE(createTitlesI18n, "mst.titles_i18n", "title_id INTEGER, language TEXT, title TEXT, detail TEXT",
      "title_id, language")

// Raids
TABLE(createRaidDiscoveries, "mst.raid_discoveries",
      "raid_id INTEGER, quest_id INTEGER, stage_id INTEGER, probability_in_percent INTEGER, "
      "rare_boss_percentage INTEGER",
      "raid_id, quest_id, stage_id")
TABLE(createRaidEvaluationGifts, "mst.raid_evaluation_gifts",
      "raid_evaluation_id INTEGER, gift_id INTEGER, gift_limit INTEGER", "raid_evaluation_id, gift_id")
TABLE(createRaidEvaluations, "mst.raid_evaluations",
      "raid_evaluation_id INTEGER, raid_id INTEGER, defeated_enemies INTEGER, points INTEGER",
      "raid_evaluation_id, raid_id")
TABLE(createRaidExpandedCharacters, "mst.raid_expanded_characters",
      "raid_id INTEGER, quest_id INTEGER, stage_id INTEGER, level INTEGER, red_percentage INTEGER, "
      "blue_percentage INTEGER, green_percentage INTEGER, yellow_percentage INTEGER",
      "raid_id, quest_id, stage_id, level")
TABLE(createRaidExpandedStages, "mst.raid_expanded_stages",
      "raid_id INTEGER, quest_id INTEGER, stage_id INTEGER, level INTEGER, type TEXT, hp INTEGER, "
      "attack INTEGER, defense INTEGER, open_minutes INTEGER, participants_max INTEGER, turns INTEGER, "
      "chips_mvp INTEGER, chips_semi_mvp INTEGER, chips_discovery INTEGER, chips_participation INTEGER, "
      "points_damage REAL, points_remaining_minutes INTEGER",
      "raid_id, quest_id, stage_id, level")
TABLE(createRaidSchedules, "mst.raid_schedules",
      "raid_schedule_id INTEGER, raid_id INTEGER, preview_date TEXT, open_date TEXT, result_date TEXT, "
      "complete_date TEXT, store_close_date TEXT",
      "raid_schedule_id")
TABLE(createRaids, "mst.raids",
      "raid_id INTEGER, simultaneous_tries INTEGER, boosts_max INTEGER, boost_damage_multiplier REAL, "
      "boost_chips_multiplier REAL, boost_points_multiplier REAL, tickets_max INTEGER, "
      "ticket_recovery_in_seconds INTEGER, consolation_links INTEGER, player_rank_min INTEGER, "
      "invite_player_rank_minus INTEGER, invite_player_rank_plus INTEGER, invite_raid_level_minus INTEGER, "
      "invite_raid_level_plus INTEGER, limit_attack INTEGER, limit_heal INTEGER, limit_skill REAL",
      "raid_id")
TABLE(createRaidsI18n, "mst.raids_i18n",
      "raid_id INTEGER, language TEXT, name TEXT, detail TEXT, story TEXT, image_filename TEXT, web_url TEXT",
      "raid_id, language")

// Weapons, "accessors" here, and the names of ability categories
TABLE(createAccessors, "mst.accessors",
      "accessor_id INTEGER, accessor_category_id INTEGER, ability_id TEXT, rarity INTEGER, exp_max INTEGER, "
      "exchange_item_id INTEGER, exchange_item_count INTEGER, awaked_accessor_id INTEGER",
      "accessor_id")
TABLE(createAccessorsI18n, "mst.accessors_i18n",
      "accessor_id INTEGER, language TEXT, name TEXT, image_filename TEXT, small_image_filename TEXT, "
      "is_rare INTEGER",
      "accessor_id, language")
TABLE(createUnitAccessorSlots, "mst.unit_accessor_slots",
      "base_character_id INTEGER, slot INTEGER, slot_type TEXT", "base_character_id, slot")
// One language only: the key lacks it.
TABLE(createAbilityCategoriesI18n, "mst.ability_categories_i18n",
      "ability_category_id INTEGER, language TEXT, name TEXT", "ability_category_id")
TABLE(createAccessorEnhanceBonuses, "mst.accessor_enhance_bonuses",
      "start_date TEXT, end_date TEXT, big_success_rate REAL, super_success_rate REAL", "start_date")
TABLE(createAccessorTriggerRates, "mst.accessor_trigger_rates",
      "accessor_id INTEGER, probability_in_percent REAL, weight INTEGER",
      "accessor_id, probability_in_percent")
TABLE(createAccessorGrantItems, "mst.accessor_grant_items",
      "accessor_grant_item_id INTEGER, item_id INTEGER, accessor_id INTEGER, grant_item_category_id INTEGER",
      "accessor_grant_item_id")
TABLE(createAccessorGrantItemCategories, "mst.accessor_grant_item_categories",
      "grant_item_category_id INTEGER, display_priority INTEGER", "grant_item_category_id")
TABLE(createAccessorGrantItemCategoriesI18n, "mst.accessor_grant_item_categories_i18n",
      "grant_item_category_id INTEGER, language TEXT, name TEXT", "grant_item_category_id, language")
TABLE(createStageRestrictAccessors, "mst.stage_restrict_accessors",
      "stage_restrict_accessors_id INTEGER, quest_id INTEGER, stage_id INTEGER, "
      "accessor_category_id INTEGER, is_deleted INTEGER",
      "stage_restrict_accessors_id")
