/*
 * Turns a unit into another while its node stays in the party. The new values go in first and the
 * old abilities are removed. Then the children of `next` are sorted: skills and crash skills go
 * through replaceSkills, and the rest become child nodes at once.
 */
#include "Classes/Battle/Common/Unit/UnitExchange.h"

#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/BombSkillModelBase.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void exchangeUnit(UnitNode& unit, std::unique_ptr<Model> next) {
    auto* battle = unit.GetManager();
    // Saved beforehand, since the values of `next` bring an index of their own and the unit must
    // keep its place.
    const int index = unit.getIndex();
    unit.GetModel()->takeValues(*next);
    unit.GetModel()->SetValue("index", index);

    for (auto* ability : unit.GetChildren<AbilitySkillNodeBase>()) battle->DestroyNodeNow(ability);
    std::vector<SkillModelBase*> skills, crashSkills;
    // Goes over a copy of the list, because RemoveChild changes the original during the loop.
    for (Model* part : std::vector<Model*>(next->children())) {
        next->RemoveChild(part);
        if (auto* skill = dynamic_cast<UnitSkillModelBase*>(part))
            skills.push_back(skill);
        else if (auto* crashSkill = dynamic_cast<BombSkillModelBase*>(part))
            crashSkills.push_back(crashSkill);
        else
            battle->AddChildNow(&unit, battle->CreateNodeTree(part));
    }
    replaceSkills<UnitSkillNodeBase>(unit, skills);
    replaceSkills<BombSkillNodeBase>(unit, crashSkills);
    unit.resetSkillPoint();
}

}  // namespace Battle
