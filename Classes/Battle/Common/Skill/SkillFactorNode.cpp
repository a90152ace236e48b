#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/framework/Battle/Model/Model.h"

#include <cstdio>
#include <cstdlib>

namespace Battle {
namespace {

const std::string* findText(const Model* model, const char* key) {
    using Drelm::Framework::Battle::parameterAs;
    const auto* parameter = model ? parameterAs<std::string>(model->GetParam(key)) : nullptr;
    return parameter ? &parameter->GetValue() : nullptr;
}

}  // namespace

std::string SkillFactorNode::getAnimationId(std::string usual) {
    if (!GetModel() || !GetModel()->GetParam("animation")) return usual;
    const std::string& own = GetModel()->GetValue<std::string>("animation");
    return own.empty() ? usual : own;
}

std::string SkillFactorNode::text(const char* key, const std::string& usual) const {
    const std::string* value = findText(GetModel(), key);
    return value ? *value : usual;
}

int SkillFactorNode::whole(const char* key, int usual) const {
    const std::string* value = findText(GetModel(), key);
    return value ? std::atoi(value->c_str()) : usual;
}

float SkillFactorNode::real(const char* key, float usual) const {
    const std::string* value = findText(GetModel(), key);
    return value ? static_cast<float>(std::atof(value->c_str())) : usual;
}

std::vector<std::string> SkillFactorNode::getSerialSkillParams(const std::string& key) const {
    std::vector<std::string> values;
    if (const std::string* value = findText(GetModel(), key.c_str())) values.push_back(*value);
    for (int number = 1;; ++number) {
        char digits[16];
        std::snprintf(digits, sizeof digits, "%02d", number);
        const std::string* value = findText(GetModel(), (key + digits).c_str());
        if (!value) return values;
        values.push_back(*value);
    }
}

std::vector<std::unique_ptr<SkillDescription::Parameter>> SkillFactorNode::getParameters() const {
    return {};
}

}  // namespace Battle
