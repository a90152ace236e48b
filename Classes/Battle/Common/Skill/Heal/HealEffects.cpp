/*
 * Maps the names of the healing effects to functions that create their nodes. Three names share
 * HealSkillNode and differ only in the HealMethod; the others have a class each.
 */
#include "Classes/Battle/Common/Skill/Heal/ColorGainSkillNode.h"
#include "Classes/Battle/Common/Skill/Heal/CureBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Heal/CureSkillNode.h"
#include "Classes/Battle/Common/Skill/Heal/EnemyHealSkillNode.h"
#include "Classes/Battle/Common/Skill/Heal/EnemyResurrectionSkillNode.h"
#include "Classes/Battle/Common/Skill/Heal/HealSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"

namespace Battle {
namespace {

// The method is a template argument, so each instance is a plain function that takes a Model and
// fits into a row. HealSkillNode has no default constructor and must get its method here.
template <HealSkillNode::HealMethod method>
SkillFactorNode* makeHeal(const Model&) {
    return new HealSkillNode(method);
}

}  // namespace

SkillEffectRows healEffects() {
    return {
        {"heal_ratio", makeHeal<HealSkillNode::Ratio>},
        {"heal_fix", makeHeal<HealSkillNode::Fix>},
        {"over_heal", makeHeal<HealSkillNode::Over>},
        {"heal", makeEffect<EnemyHealSkillNode>},
        {"cure", makeEffect<CureSkillNode>},
        {"cure_block", makeEffect<CureBlockSkillNode>},
        {"enemy_resurrection", makeEffect<EnemyResurrectionSkillNode>},
        {"color_gain", makeEffect<ColorGainSkillNode>},
    };
}

}  // namespace Battle
