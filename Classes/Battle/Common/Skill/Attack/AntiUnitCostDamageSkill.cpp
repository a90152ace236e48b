#include "Classes/Battle/Common/Skill/Attack/AntiUnitCostDamageSkill.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

bool AntiUnitCostDamageSkill::isKillerTarget(CharacterNode* target) {
    const auto* unit = dynamic_cast<UnitNode*>(target);
    if (!unit) return false;
    const std::string type = text("cost_type");
    if (type != "unit" && type != "party") return false;
    return checkUnitCost(type == "unit" ? unit->getCost() : PartyNode::ofBattle()->getPartyCost(),
                         getCostLower(), getCostUpper());
}

bool AntiUnitCostDamageSkill::checkUnitCost(int cost, int lower, int upper) {
    constexpr int kNone = -1;
    if (lower == upper) return cost == upper;  // without bounds, nobody
    if (upper < kNone || lower < kNone) return true;
    return (lower == kNone || cost >= lower) && (upper == kNone || cost <= upper);
}

}  // namespace Battle
