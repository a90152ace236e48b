#include "Classes/Battle/Common/Model/DropModel.h"

namespace Battle {

void DropModel::InitModelParams() {
    AddParams({
        {Int, "egg_id", 0},        // of the unit, item or weapon; 0 for bits alone
        {Int, "egg_rare", 0},      // how it looks
        {String, "egg_type", ""},  // "unit", "item" or "weapon"
        {Int, "bit", 0},
    });
}

}  // namespace Battle
