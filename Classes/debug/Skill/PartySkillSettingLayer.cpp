/*
 * Looks up a unit's skill or crash skill by id, and on OK swaps the opened skill for one built
 * from the entered text. Both paths start from the node that getSkill() returns, and without it
 * the lookup is empty and OK only closes the layer.
 */
#include "Classes/debug/Skill/PartySkillSettingLayer.h"

#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"

namespace Battle {
namespace {

template <class Skill>
DebugSkillInfo infoOf(const Skill* skill) {
    return skill ? DebugSkillInfo{skill->getDescription(), skill->getEffectParameter()} : DebugSkillInfo();
}

}  // namespace

DebugSkillInfo PartySkillSettingLayer::findSkill(int id) const {
    SkillNodeBase* skill = getSkill();
    if (!skill) return {};
    // The id alone doesn't tell which kind of skill is meant, so the type of the opened node picks
    // the model to load.
    return dynamic_cast<BombSkillNodeBase*>(skill) ? infoOf(CrashSkillModel::create(id))
                                                   : infoOf(SkillModel::create(static_cast<long long>(id)));
}

void PartySkillSettingLayer::ok() {
    if (SkillNodeBase* old = getSkill()) {
        const std::string text = getSkillParam();  // without one the skill does nothing
        // Reusing the old model's type keeps a crash skill a crash skill.
        SkillModelBase* skill = makeSkill(old->GetModel()->GetType(), text, getName(), text);
        skill->SetValue("skill_type", 1);
        // Children may be of other model types, so the cast lets only the factors take the value.
        for (Model* factor : skill->children()) {
            if (dynamic_cast<SkillFactorModel*>(factor)) factor->SetValue("skill_kind_type", 1);
        }
        replaceSkill(old, skill);
    }
    close();
}

}  // namespace Battle
