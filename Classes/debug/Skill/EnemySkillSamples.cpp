#include "Classes/debug/Skill/DebugSkillInfo.h"

namespace Battle {

std::vector<DebugSkillInfo> enemySkillSamples() {
    using Category = DebugSkillCategory;
    return {{"全体攻撃(攻撃力x1)", "[effect:spread, val:1]", Category::Attack},
            {"HP回復(50%)", "[effect:heal, target:enemy_all, val:0.5]", Category::Heal}};
}

}  // namespace Battle
