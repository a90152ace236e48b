#include "Classes/Battle/Mediator/BattleStatistics.h"

#include <iterator>

namespace {

int number(const Battle::Model* model, const char* name) {
    return model->GetValue<int>(name);
}

}  // namespace

engine::ValueMap describeUnit(const Battle::Model* unit) {
    constexpr int kHelperPlace = 4, kOrdinaryLimit = 99;
    constexpr const char* kWeapons[] = {"weapon1_id", "weapon2_id", "weapon3_id"};
    engine::ValueVector weapons;
    for (std::size_t i = 0; i < std::size(kWeapons); ++i) {
        const int id = number(unit, kWeapons[i]);
        if (id != -1)
            weapons.push_back(engine::ValueMap{{"slot", static_cast<int>(i) + 1}, {"accessor_id", id}});
    }
    return {{"folder_unit_no", number(unit, "seq")},
            {"character_id", number(unit, "unit_id")},
            {"level", number(unit, "level")},
            {"hp_plus", number(unit, "max_hp_plus_count")},
            {"attack_plus", number(unit, "attack_plus_count")},
            {"defense_plus", number(unit, "defense_plus_count")},
            {"heal_plus", number(unit, "heal_plus_count")},
            {"limit_plus", number(unit, "plus_limit") - kOrdinaryLimit},
            {"skill_level", number(unit, "skill_level")},
            {"bug", number(unit, "bug")},
            {"potential_points", number(unit, "potential_points")},
            {"potential_bug", number(unit, "potential_bug")},
            {"skin_id", number(unit, "skin_id")},
            {"owner", number(unit, "owner_player_id")},
            {"index", number(unit, "is_helper") ? kHelperPlace : number(unit, "index")},
            {"accessors", std::move(weapons)}};
}

engine::ValueMap describeStatistic(const Battle::Model* statistic) {
    constexpr const char* kCounts[][2] = {{"continue_count", "continue_count"},
                                          {"turn_reset_count", "turn_reset_count"},
                                          {"clear_turn", "total_turn"},
                                          {"play_time", "play_time_in_sec"},
                                          {"autoplay_time", "autoplay_time_in_sec"},
                                          {"panel_break_total_in_one_game", "block_break_total"},
                                          {"panel_break_avg_in_one_game", "block_break_average"},
                                          {"panel_break_min_in_one_tap", "block_break_min"},
                                          {"panel_break_max_in_one_tap", "block_break_max"},
                                          {"panel_break_max_in_one_turn", "block_break_max_in_turn"},
                                          {"total_tap", "tap_total"},
                                          {"crash_panel_create_count_in_one_game", "bomb_generation_total"},
                                          {"fever_count", "fever_count"},
                                          {"autoplay_status", "autoplay_status"},
                                          {"battle_speed_2x", "battle_speed_2x"}};
    engine::ValueMap figures = {
        {"damage_max_in_one_turn", statistic->GetValue<long long>("attack_max_in_turn")}};
    for (const auto& [key, parameter] : kCounts) figures[key] = number(statistic, parameter);
    return figures;
}
