/*
 * Serves two effects with one class, told apart by the effect name: a volley of single-target
 * hits, or one critical hit. Execution, parameters and description each ask isCritical, so a
 * change to one usually concerns the other two. The hits themselves are made by strikeOtherSide.
 */
#include "Classes/Battle/Common/Skill/Attack/RushAttackSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle {

void RushAttackSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets, AttackFunction attack) {
    // "count" is not read for a critical, which has no such parameter. The targets go unused,
    // since strikeOtherSide has them chosen for each hit.
    strikeOtherSide(performer, attack, Reach::One, isCritical() ? 1 : whole("count"), isColorless());
}

RushAttackSkillNode::Parameters RushAttackSkillNode::getParameters() const {
    using namespace SkillDescription;
    const FloatParameter val("val", true, 0);
    if (isCritical()) {
        return parameters(val, SelectableParameter("color", false, {"none"}),
                          SelectableParameter("animation", false, {"enemy_critical"}));
    }
    // The upper limit is the same constant to which strikeOtherSide cuts the count.
    return parameters(IntegerParameter("count", true, 1, kMostHits),
                      SelectableParameter("color", false, {"none"}), val);
}

std::string RushAttackSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    if (isCritical()) return "クリティカル！";
    // Hits that keep their colour get no text.
    if (!isColorless()) return "";
    return "無属性の" + SkillDescriptionEncode::encodeCount(whole("count")) + "攻撃";
}

}  // namespace Battle
