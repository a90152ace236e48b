#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

std::string SkillFactorNode::getAnimationId(std::string usual) {
    if (!GetModel() || !GetModel()->GetParam("animation")) return usual;
    const std::string& own = GetModel()->GetValue<std::string>("animation");
    return own.empty() ? usual : own;
}

}  // namespace Battle
