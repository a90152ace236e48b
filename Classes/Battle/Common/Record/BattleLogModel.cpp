#include "Classes/Battle/Common/Record/BattleLogModel.h"

namespace Battle {

void BattleLogModel::InitModelParams() {
    AddParams({
        {String, "transaction_id", ""},
        {Int, "floor", 1},
        {Int, "turn", 1},        // on this floor
        {Int, "seq", 1},         // in this turn
        {String, "action", ""},  // the phase of the battle
        {String, "category", ""},
        {Int, "index", -1},  // who acts
        {Int, "chara_id", -1},
        {String, "detail", ""},
    });
}

}  // namespace Battle
