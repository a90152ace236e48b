// What this device keeps, in the main file.

TABLE(createAccounts, "accounts", "account_id INTEGER, password TEXT", "account_id")
TABLE(createPlayers, "players", "player_id INTEGER", "player_id")
TABLE(createResourceVersions, "resource_versions", "key TEXT, value INTEGER", "key")
TABLE(createDownloadResources, "download_resources", "short_path TEXT, url TEXT, size INTEGER", "short_path")
TABLE(createDownloadResourcesHighResolution, "download_resources_high_resolution",
      "short_path TEXT, url TEXT, size INTEGER", "short_path")
TABLE(createDownloadResourceStatuses, "download_resource_statuses", "short_path TEXT, downloaded INTEGER",
      "short_path")
TABLE(createHighResolutionSettings, "high_resolution_settings",
      "short_path TEXT, use_high_resolution INTEGER", "short_path")
TABLE(createTemporaryStore, "temporary_store", "key TEXT, value BLOB", "key")
TABLE(createNotificationCheck, "notification_check", "category INTEGER, id TEXT, is_checked INTEGER",
      "category, id")
TABLE(createPlayerJukeBoxFavorites, "player_jukebox_favorites",
      "jukebox_tune_id INTEGER, is_favorite INTEGER", "jukebox_tune_id")
TABLE(createTraversalDecks, "traversal_decks",
      "quest_id INTEGER, folder_unit_no_1 INTEGER, folder_unit_no_2 INTEGER, folder_unit_no_3 INTEGER, "
      "folder_unit_no_4 INTEGER",
      "quest_id")
