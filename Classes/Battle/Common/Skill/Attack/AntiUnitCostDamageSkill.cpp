/*
 * Makes the blow stronger against units whose own cost, or whose party's cost, lies within given
 * bounds. isKillerTarget picks the cost by "cost_type" and leaves the comparison to checkUnitCost.
 * Schema and phrase are its own, not the shared ones of the base, and the phrase is meant for
 * enemy skills.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiUnitCostDamageSkill.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

bool AntiUnitCostDamageSkill::isKillerTarget(CharacterNode* target) {
    // Anything but a unit fails the cast and is never a killer target, null included.
    const auto* unit = dynamic_cast<UnitNode*>(target);
    if (!unit) return false;
    const std::string type = text("cost_type");
    if (type != "unit" && type != "party") return false;
    // With "party" the same cost is compared for whichever unit is asked about, so either all
    // units are killer targets or none.
    return checkUnitCost(type == "unit" ? unit->getCost() : PartyNode::ofBattle()->getPartyCost(),
                         getCostLower(), getCostUpper());
}

bool AntiUnitCostDamageSkill::checkUnitCost(int cost, int lower, int upper) {
    constexpr int kNone = -1;
    // Has to come first: with both at -1, the last line would let everybody through. Equal bounds
    // such as 10 and 10 match a cost of exactly 10.
    if (lower == upper) return cost == upper;  // without bounds, nobody
    if (upper < kNone || lower < kNone) return true;
    // Bounds are inclusive, and -1 leaves its side open: 20 and -1 match 20 and above, 10 and 20
    // match both 10 and 20.
    return (lower == kNone || cost >= lower) && (upper == kNone || cost <= upper);
}

AntiUnitCostDamageSkill::Parameters AntiUnitCostDamageSkill::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    return parameters(
        SelectableParameter("target", true, Define::onlyOthers(Define::getUnitTargetParam()), true),
        IntegerParameter("lower", false, 0), IntegerParameter("upper", false, 0),
        FloatParameter("val1", true, 0), FloatParameter("val2", true, 0),
        SelectableParameter("cost_type", true, {"unit", "party"}, true));
}

std::string AntiUnitCostDamageSkill::getDescription(SkillCategory category) const {
    using Quorvane::Number;
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    std::string phrase;
    // A bound of 0 or -1 isn't mentioned. If both are left out, the phrase starts at the word for
    // unit, without the joining particle.
    if (getCostLower() > 0) phrase += "コスト" + Number::toString(getCostLower()) + "以上";
    if (getCostUpper() > 0) phrase += "コスト" + Number::toString(getCostUpper()) + "以下";
    if (!phrase.empty()) phrase += "の";
    return phrase + "ユニットにキラー" + (text("target") == "unit_one" ? "攻撃" : "全体攻撃");
}

}  // namespace Battle
