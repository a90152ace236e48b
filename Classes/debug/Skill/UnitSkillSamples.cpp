#include "Classes/debug/Skill/DebugSkillInfo.h"

namespace Battle {

std::vector<DebugSkillInfo> unitSkillSamples() {
    using Category = DebugSkillCategory;
    return {{"連続攻撃(5回,攻撃力x1)", "[effect:rush, count:5, val:1]", Category::Attack}};
}

}  // namespace Battle
