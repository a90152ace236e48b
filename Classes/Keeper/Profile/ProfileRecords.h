#pragma once

// What of the profile a shared card shows, each a switch of the player's.
struct ProfileRecord {
    const char* request;  // its name for the server
    const char* setting;  // its key in the settings: false until the player wants it
};

namespace profileRecords {

enum Record { PlayerId, BugmaxUnits, CatalogUnits, MaxDamage, StoryProgress, Friends, LoginDays };

constexpr ProfileRecord kAll[] = {
    {"is_show_player_id", "PROFILE_SHOW_PLAYER_ID"},
    {"is_show_bugmax_units_count", "PROFILE_SHOW_BUGMAX_UNITS_COUNT"},
    {"is_show_catalog_units_count", "PROFILE_SHOW_CATALOG_UNITS_COUNT"},
    {"is_show_max_damage", "PROFILE_SHOW_MAX_DAMAGE"},
    {"is_show_story_progress", "PROFILE_SHOW_STORY_PROGRESS"},
    {"is_show_friends", "PROFILE_SHOW_FRIENDS"},
    {"is_show_login_days", "PROFILE_SHOW_LOGIN_DAYS"},
};

}  // namespace profileRecords
