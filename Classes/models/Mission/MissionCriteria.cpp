// The words that the master data have for what missions ask.

#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Storage/Words.h"

#include <algorithm>
#include <iterator>
#include <string_view>

namespace {

// Each word stands beside its value, so the order of these entries is free, unlike in the list
// below, where the position is the value. No check here demands that the table is complete: a
// criterion added to the enumeration without an entry would be read as None.
constexpr Word<UnlockCriterionType> kUnlockCriteria[] = {
    {"quest_clear", UnlockCriterionType::QuestClear},
    {"player_rank", UnlockCriterionType::PlayerRank},
    {"pictorial_book", UnlockCriterionType::PictorialBook},
    {"mission_clear", UnlockCriterionType::MissionClear},
    {"quest_clear_count", UnlockCriterionType::QuestClearCount},
    {"login_count", UnlockCriterionType::LoginCount},
    {"friend_count", UnlockCriterionType::FriendCount},
    {"multiplay_count", UnlockCriterionType::MultiplayCount},
    {"category_clear_count", UnlockCriterionType::CategoryClearCount},
};

// In the order of the enumeration, from its second value on.
// clang-format off
constexpr std::string_view kAchievementCriteria[] = {
    "specific_quest_clear", "unit_level", "unit_evolution_count", "specific_unit_aquired_count",
    "player_rank", "unit_kind_count", "login_count", "total_clear_count", "review_completed",
    "follow_completed", "friend_count", "multiplay_count", "rare_gacha_completed", "ticket_gacha_completed",
    "tutorial_completed", "unit_aquired_count", "weekdays_quest_clear", "unit_enhance_count",
    "join_community_completed", "backup_completed", "generate_passcode", "install_info_app_completed",
    "unconditional_completed", "unit_bug", "other_applications_mission_completed", "solo_clear",
    "multi_clear", "use_friend_count", "daily_all_clear", "battle_log", "total_begin_raid_quest",
    "bugmax_units_count", "client_events", "favorite_set", "helper_set", "name_changed",
    "normal_category_all_clear", "total_store_traded", "specific_unit_bug_change",
    "specific_unit_use_for_enhance", "specific_item_aquired_count", "total_bits", "total_stamina",
    "total_raid_points", "total_unit_count", "total_unit_color_count", "titles_achieved", "titles_changed",
    "unit_bug_change", "unit_converted", "total_accessor_enhanced", "total_accessor_count",
    "unit_equip_accessor_count", "total_quest_start_type", "receive_gift", "category_clear_count",
    "unit_level_per_color", "unit_level_per_character_id", "link_gacha_completed", "total_consumed_stamina",
    "daily_consumed_stamina", "nominate_gacha_completed", "one_of_quest_clear",
    "one_of_quest_clear_without_story", "call_specific_raid_boss", "specific_quest_clear_raid_host",
    "specific_quest_clear_raid_guest", "total_traversal_challenge_count",
    "total_traversal_clear_line_count", "specific_traversal_challenge_count",
    "specific_traversal_clear_line_count", "scratch_completed", "send_friend_request",
    "unit_count_by_skill_level_max", "unit_count_ge_cost_45", "unit_count_ge_cost_48",
    "unit_count_ge_cost_50", "unit_count_ge_cost_53", "unit_count_ge_cost_55", "unit_count_ge_cost_58",
    "unit_count_ge_cost_60", "unit_count_ge_cost_63", "unit_count_ge_cost_65", "unit_count_ge_cost_68",
    "unit_count_ge_limitbreak_99", "unit_count_ge_limitbreak_109", "unit_count_ge_limitbreak_198",
    "unit_count_ge_level_30", "unit_count_ge_level_80", "unit_count_ge_level_99", "total_unit_rental_count",
    "store_trade_count", "total_total_war_points", "total_war_max_damage", "total_war_corps_hp",
    "total_war_corps_attack", "total_war_corps_heal", "total_war_corps_defense",
    "defrag_ops_conditions_activated_in_one_play", "defrag_ops_points_acquired_in_one_play",
    "mission_receive_count", "daily_quest_clear_count", "unit_sell"
};
// clang-format on
static_assert(std::size(kAchievementCriteria) == static_cast<int>(AchievementCriterionType::UnitSell));

}  // namespace

// An unknown word gives None, the same as a mission that has no such criterion, so a caller can't
// tell the two apart. Some words, such as "player_rank" and "login_count", are also achievement
// criteria; there they become values of the other enumeration, with other numbers.
UnlockCriterionType MissionModel::toUnlockCriterionType(const std::string& text) {
    return valueOfWord(kUnlockCriteria, text, UnlockCriterionType::None);
}

// The value is worked out from the position of the word, so the list and the enumeration must
// change together and at the same place. The static_assert notices a word too many or too few, but
// not two that have changed places; those would silently swap their meanings.
AchievementCriterionType MissionModel::toAchievementCriterionType(const std::string& text) {
    const auto* const end = std::end(kAchievementCriteria);
    // Compares the whole word, small and capital letters included. The spelling "aquired" is thus
    // part of what is looked up: altered in the list alone, it would no longer match data that has
    // it, and those missions would get None.
    const auto* const found = std::find(std::begin(kAchievementCriteria), end, text);
    if (found == end) return AchievementCriterionType::None;
    // The added 1 skips None, which is 0 and has no word. "specific_quest_clear" is at position 0
    // and becomes 1, SpecificQuestClear; "player_rank" is at 4 and becomes 5, PlayerRank. The last
    // word, "unit_sell", gets the size of the list, which is the number the static_assert compares
    // with UnitSell.
    return static_cast<AchievementCriterionType>(found - kAchievementCriteria + 1);
}
