/*
 * Turns one parsed block of a skill's text into parameters of the model. The priority becomes a
 * number, the other values stay strings that the effect's node converts when it reads them.
 */
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"

#include "Classes/Battle/Common/Model/StoredParameters.h"

#include <cstdlib>

using Drelm::Framework::Battle::parameterAs;

namespace Battle {

void SkillFactorModel::init(SkillParserBase::Block block) {
    for (auto& [key, value] : block) {
        if (key == "priority") {
            // A word such as "high" becomes 0 here, which still counts as a priority, since only
            // -1 means none.
            SetValue("priority", std::atoi(value.c_str()));
        } else {
            AddParam(new Parameter<std::string>(key.c_str(), std::move(value)));
        }
    }
}

void SkillFactorModel::SetParamFromJsonData(const cJSON* array) {
    readStoredParameters(*this, array);
}

void SkillFactorModel::setText(const char* name, std::string text) {
    if (auto* parameter = parameterAs<std::string>(GetParam(name))) {
        parameter->SetValue(std::move(text));
    } else {
        AddParam(new Parameter<std::string>(name, std::move(text)));
    }
}

int SkillFactorModel::getConditionLogic() const {
    auto* logic = parameterAs<int>(GetParam("condition_logic"));
    // Without such a number the rule is 1, that all blocks must hold.
    return logic ? logic->GetValue() : 1;
}

std::vector<SkillParserBase::Block> SkillFactorModel::getConditionDatas() const {
    return SkillParserBase::parse(getConditionString());
}

}  // namespace Battle
