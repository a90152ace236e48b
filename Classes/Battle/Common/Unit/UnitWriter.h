#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <string>
#include <vector>

class AbilityModel;
class CrashSkillModel;
class SkillModel;
class UnitModel;

namespace Battle {

class SkillModelBase;

// Puts what the player's folder and the master data say of a unit into the models of a battle. The models it
// makes are the caller's.
class UnitWriter {
public:
    static void writeFigures(Model& unit, ::UnitModel& source);

    // Its skill; several to choose from; or the stages of one that grows. Also writes what their gauges need,
    // which there are for four choices and five stages.
    static std::vector<SkillModelBase*> makeSkills(Model& unit, ::UnitModel& source);
    static std::vector<SkillModelBase*> makeSkills(Model& unit, ::SkillModel* skill,
                                                   std::vector<::SkillModel*> choices,
                                                   std::vector<::SkillModel*> stages);
    static SkillModelBase* makeCrashSkill(::CrashSkillModel& skill);
    static SkillModelBase* makeAbility(::AbilityModel& ability, int index);
    static SkillModelBase* makePotential(::AbilityModel& potential, int index);
    static SkillModelBase* makeLeaderSkillAbility(const std::string& text, int index);
};

}  // namespace Battle
