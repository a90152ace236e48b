#include "Classes/Battle/Common/Unit/PartyModel.h"

namespace Battle {

void PartyModel::InitModelParams() {
    AddParams({
        {LongLong, "hp", 0},  // one pool for all units
        {LongLong, "max_hp", 0},
        {Int, "current", 1},    // "index" of the unit in front
        {Int, "over_heal", 0},  // 1: "hp" may stand above the maximum
    });
}

}  // namespace Battle
