// Master tables that only a downloaded file brings: no creation set makes them. Tests and tools do.

// Read by position.
TABLE(createMultipleUnitSkills, "mst.multiple_unit_skills",
      "character_id INTEGER, sort INTEGER, unit_skill_id INTEGER", "character_id, sort")
TABLE(createUISchedules, "mst.ui_schedules",
      "id INTEGER, scene TEXT, category TEXT, filepath TEXT, param TEXT, start_date TEXT, end_date TEXT",
      "id")
TABLE(createSpineCharacters, "mst.spine_characters", "character_id INTEGER", "character_id")
TABLE(createMorningGuerillaTimes, "mst.morning_guerilla_times",
      "guerilla_type INTEGER, start_time TEXT, end_time TEXT", "guerilla_type")
TABLE(createMidnightGuerillaTimes, "mst.midnight_guerilla_times",
      "guerilla_type INTEGER, start_time TEXT, end_time TEXT", "guerilla_type")
TABLE(createHelpUnitStatus, "mst.help_unit_status",
      "help_unit_status_id INTEGER, character_id INTEGER, level INTEGER, skill_level INTEGER, "
      "limit_plus INTEGER, hp_plus INTEGER, attack_plus INTEGER, defense_plus INTEGER, heal_plus INTEGER, "
      "bug INTEGER, help_unit_link INTEGER",
      "help_unit_status_id")
TABLE(createPanelMissions, "mst.panel_missions", "panel_mission_id INTEGER, start_date TEXT, end_date TEXT",
      "panel_mission_id")
TABLE(createPanelMissionsI18n, "mst.panel_missions_i18n",
      "panel_mission_id INTEGER, language TEXT, icon_image TEXT, title_image TEXT, background_image TEXT, "
      "left_character_image TEXT, right_character_image TEXT",
      "panel_mission_id, language")
TABLE(createPanelMissionGroups, "mst.panel_mission_groups",
      "panel_mission_id INTEGER, mission_category_id INTEGER", "panel_mission_id, mission_category_id")
TABLE(createAdvertisingsConditions, "mst.advertisings_conditions",
      "country_code TEXT, valid_version TEXT, purchase INTEGER, rank INTEGER, login_day INTEGER", "")
TABLE(createAccessorDrops, "mst.accessor_drops", "accessor_drop_id INTEGER, accessor_id INTEGER",
      "accessor_drop_id, accessor_id")
TABLE(createPhotonRegions, "mst.photon_regions",
      "id INTEGER, region TEXT, host TEXT, application_id TEXT, token TEXT", "id")
