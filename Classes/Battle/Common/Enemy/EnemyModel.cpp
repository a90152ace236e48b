#include "Classes/Battle/Common/Enemy/EnemyModel.h"

namespace Battle {

void EnemyModel::InitModelParams() {
    CharacterModel::InitModelParams();
    AddParams({
        {Int, "size", 0},
        {Int, "attack_count", 1},
        {Int, "regist_drop", 0},  // 1 once the drops have been handed over
        {Int, "state_index", 0},  // the current form, from 0
        {Int, "state_max", 1},    // how many forms it has
        {Int, "action_state", 0},
        {Int, "dead_type", 0},
        {Int, "gravity_damage_cut", 0},  // 1 in raids and total wars
    });
}

}  // namespace Battle
