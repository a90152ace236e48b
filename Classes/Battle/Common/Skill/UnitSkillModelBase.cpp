#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"

namespace Battle {

void UnitSkillModelBase::InitModelParams() {
    SkillModelBase::InitModelParams();
    AddParams({
        {Int, "skill_cost", 0},
        {Int, "skill_level_up_value", 0},
    });
}

}  // namespace Battle
