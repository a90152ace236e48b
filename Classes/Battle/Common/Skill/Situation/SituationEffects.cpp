/*
 * Ties the names of the panel effects to the functions that create their nodes. Several names
 * share a class, and the node then goes by its effect name or by a constructor argument.
 */
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationEnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationFixSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationGravitySkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationHealSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {
namespace {

// makeEffect is given just a class, but the heal node also needs its method. As a template
// argument the method yields a separate function for each row, and the model is not needed.
template <PuzzleSituationHealSkillNode::HealMethod method>
SkillFactorNode* makeHeal(const Model&) {
    return new PuzzleSituationHealSkillNode(method);
}

}  // namespace

// All five "situation_enhance_", "situation_degrade_" and "situation_reduction" names make the
// same class, which itself picks out "situation_reduction" by name to make a barrier. A misspelt
// name there would fall through to the ordinary enchantment.
SkillEffectRows situationEffects() {
    return {
        {"puzzle_situation", makeEffect<PuzzleSituationSkillNode>},
        {"puzzle_situation_fix", makeEffect<PuzzleSituationFixSkillNode>},
        {"puzzle_situation_gravity", makeEffect<PuzzleSituationGravitySkillNode>},
        {"situation_enhance_unit", makeEffect<PuzzleSituationEnchantSkillNode>},
        {"situation_enhance_enemy", makeEffect<PuzzleSituationEnchantSkillNode>},
        {"situation_degrade_unit", makeEffect<PuzzleSituationEnchantSkillNode>},
        {"situation_degrade_enemy", makeEffect<PuzzleSituationEnchantSkillNode>},
        {"situation_reduction", makeEffect<PuzzleSituationEnchantSkillNode>},
        {"situation_heal_ratio", makeHeal<PuzzleSituationHealSkillNode::Ratio>},
        {"situation_heal_fix", makeHeal<PuzzleSituationHealSkillNode::Fix>},
    };
}

}  // namespace Battle
