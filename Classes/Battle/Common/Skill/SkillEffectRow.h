#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include <vector>

namespace Battle {

// A word that skill texts may have under "effect", and what makes its node. The block is not yet the node's
// model: a constructor that needs one of its values is called by a function of the row's own.
struct SkillEffectRow {
    const char* word;
    SkillFactorNode* (*make)(const Model& block);
};
using SkillEffectRows = std::vector<SkillEffectRow>;

template <class Effect>
SkillFactorNode* makeEffect(const Model&) {
    return new Effect;
}

// Each folder of effects lists its own. A new list is called by SkillFactorNodeFactory.
SkillEffectRows attackEffects();
SkillEffectRows boardEffects();
SkillEffectRows enchantEffects();
SkillEffectRows gaugeEffects();
SkillEffectRows healEffects();
SkillEffectRows scriptEffects();
SkillEffectRows situationEffects();
SkillEffectRows stageEffects();

}  // namespace Battle
