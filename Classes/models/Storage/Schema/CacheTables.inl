// What the server last said of the player, in the cache file.

// Player and units
TABLE(createPlayerStatus, "usr.player_status",
      "player_id INTEGER, player_name TEXT, invitation_code TEXT, invite_count INTEGER, "
      "is_already_invited INTEGER, friend_code TEXT, rank INTEGER, experience INTEGER, stamina INTEGER, "
      "elapsed_time_sec INTEGER, recovery_speed_sec INTEGER, polygon INTEGER, polygon_addition INTEGER, "
      "polygon_handout INTEGER, polygon_reward INTEGER, bits INTEGER, links INTEGER, ghosts INTEGER, "
      "current_deck_no INTEGER, helper_unit_no_free INTEGER, helper_unit_no_red INTEGER, "
      "helper_unit_no_blue INTEGER, helper_unit_no_green INTEGER, helper_unit_no_yellow INTEGER, "
      "folder_size INTEGER, expanded_friend_size INTEGER, daily_login_count INTEGER, "
      "tutorial_progress INTEGER, inquiry_code TEXT",
      "player_id")
TABLE(createFolders, "usr.folders",
      "folder_unit_no INTEGER, character_id INTEGER, level INTEGER, experience INTEGER, "
      "skill_level INTEGER, hp_plus INTEGER, attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, "
      "plus_limit INTEGER, bug INTEGER, potential_points INTEGER, potential_bug INTEGER, "
      "favorite_flg INTEGER, auto_enhance_flg INTEGER",
      "folder_unit_no")
TABLE(createMaterialCounter, "usr.material_counter", "character_id INTEGER, quantity INTEGER", "character_id")
TABLE(createDictionary, "usr.dictionary", "character_id INTEGER", "character_id")
TABLE(createBugMaxUnits, "usr.bugmax_units", "character_id INTEGER", "character_id")
TABLE(createUnitPotentials, "usr.unit_potentials", "base_character_id INTEGER, potential_points INTEGER",
      "base_character_id")
TABLE(createDecks, "usr.decks",
      "deck_no INTEGER, folder_unit_no_1 INTEGER, folder_unit_no_2 INTEGER, folder_unit_no_3 INTEGER, "
      "name TEXT",
      "deck_no")
TABLE(createMaxRarityCache, "usr.max_rarity_cache", "base_character_id INTEGER, max_rarity INTEGER",
      "base_character_id")

// Quests
TABLE(createPlayerQuests, "usr.player_quests",
      "quest_id INTEGER, stage_id INTEGER, start_date TEXT, end_date TEXT, completed TEXT, "
      "unlocked_time INTEGER, is_reach_limit INTEGER, play_count INTEGER, limit_count INTEGER",
      "quest_id, stage_id")
TABLE(createPlayerAvailableStageCounts, "usr.player_available_stage_counts",
      "quest_id INTEGER, stage_count INTEGER", "quest_id")
TABLE(createScoreAttackQuests, "usr.score_attack_quests",
      "quest_id INTEGER, stage_id INTEGER, score_attack_quest_no INTEGER, total_score INTEGER, "
      "field_score INTEGER, clear_bonus INTEGER, unit_bonus REAL, evaluation_id INTEGER, party TEXT",
      "quest_id, stage_id, score_attack_quest_no")

// Missions and titles
TABLE(createPlayerMissions, "usr.player_missions",
      "player_mission_id INTEGER, mission_id INTEGER, begin_date TEXT, expired_date TEXT, "
      "completed_date TEXT, checked_date TEXT, received_date TEXT, receive_expired_date TEXT, "
      "visibility INTEGER, conditions REAL, required_count REAL",
      "player_mission_id")
TABLE(createPlayerSpecialMissions, "usr.player_special_missions",
      "player_mission_id INTEGER, special_mission_id INTEGER, begin_date TEXT, expired_date TEXT, "
      "completed_date TEXT, checked_date TEXT, received_date TEXT, receive_expired_date TEXT, "
      "visibility INTEGER",
      "player_mission_id")
TABLE(createPlayerDailyMissions, "usr.player_daily_missions",
      "player_mission_id INTEGER, daily_mission_id INTEGER, begin_date TEXT, expired_date TEXT, "
      "completed_date TEXT, checked_date TEXT, received_date TEXT, receive_expired_date TEXT, "
      "visibility INTEGER, conditions REAL, required_count REAL",
      "player_mission_id")
TABLE(createPlayerWeeklyMissions, "usr.player_weekly_missions",
      "player_mission_id INTEGER, weekly_mission_id INTEGER, begin_date TEXT, expired_date TEXT, "
      "completed_date TEXT, checked_date TEXT, received_date TEXT, receive_expired_date TEXT, "
      "visibility INTEGER, conditions REAL, required_count REAL",
      "player_mission_id")
TABLE(createPlayerTitles, "usr.player_titles", "title_id INTEGER", "title_id")
TABLE(createPushNotificationQuestSchedules, "usr.player_push_notification_quest_schedules",
      "quest_id INTEGER, push_status INTEGER, quest_session INTEGER, update_date TEXT", "quest_id")

// Weapons, unlocks and skins
TABLE(createUnitAccessors, "usr.unit_accessors",
      "unit_accessor_id INTEGER, folder_unit_no INTEGER, slot INTEGER, accessor_id INTEGER, "
      "experience INTEGER, probability_in_percent REAL",
      "unit_accessor_id")
TABLE(createUnitAccessorUnlocks, "usr.unit_accessor_unlocks", "folder_unit_no INTEGER, slot INTEGER",
      "folder_unit_no, slot")
TABLE(createAccessorDictionary, "usr.accessor_dictionary", "accessor_id INTEGER", "accessor_id")
TABLE(createPlayerUnlockContents, "usr.player_unlock_contents", "unlock_content_id INTEGER",
      "unlock_content_id")
TABLE(createPendingUnlockContents, "usr.pending_unlock_contents", "unlock_content_id INTEGER",
      "unlock_content_id")
TABLE(createForceTutorialStatus, "usr.force_tutorial_status", "function TEXT, completed INTEGER", "function")
TABLE(createUnitSkinReleases, "usr.unit_skin_releases", "base_character_id INTEGER, unit_skin_id INTEGER",
      "base_character_id, unit_skin_id")
TABLE(createUnitCurrentSkins, "usr.unit_current_skins", "folder_unit_no INTEGER, unit_skin_id INTEGER",
      "folder_unit_no")

// Traversal
TABLE(createTraversalUsedUnits, "usr.traversal_used_units",
      "traversal_schedule_id INTEGER, quest_id INTEGER, unit_no INTEGER, stage_id INTEGER",
      "traversal_schedule_id, quest_id, unit_no")
TABLE(createTraversalQuests, "usr.traversal_quests",
      "traversal_schedule_id INTEGER, quest_id INTEGER, stage_id INTEGER, completed TEXT",
      "traversal_schedule_id, quest_id, stage_id")
TABLE(createTraversalStatuses, "usr.traversal_statuses",
      "traversal_schedule_id INTEGER, quest_id INTEGER, line INTEGER, max_line INTEGER, in_progress INTEGER",
      "traversal_schedule_id, quest_id")
