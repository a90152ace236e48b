/*
 * Gives a status that strengthens its targets by broken panels. The numbered steps and the lists
 * of colors and types are packed into strings with commas, since the status takes them as single
 * values. Whether the performer is an enemy decides the name of the effect.
 */
#include "Classes/Battle/Common/Skill/Enchant/BreakCountEnchantSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

namespace {

std::string join(const std::vector<std::string>& words) {
    std::string joined;
    for (const std::string& word : words) joined += (joined.empty() ? "" : ",") + word;
    return joined;
}

}  // namespace

// Counts up from "count01" and "val01" and stops at the first number that lacks either, so both
// lists are equally long. If 03 is missing, 04 is never read. From 10 on no zero is put in front.
std::pair<std::string, std::string> BreakCountEnchantSkillNode::getCountValueStrings() const {
    std::vector<std::string> counts, vals;
    for (int number = 1;; ++number) {
        const std::string digits = (number < 10 ? "0" : "") + std::to_string(number);
        const std::string count = "count" + digits, val = "val" + digits;
        if (!has(count.c_str()) || !has(val.c_str())) return {join(counts), join(vals)};
        counts.push_back(text(count.c_str()));
        vals.push_back(text(val.c_str()));
    }
}

void BreakCountEnchantSkillNode::invoke(CharacterNode* performer) {
    const auto [counts, vals] = getCountValueStrings();
    const bool isEnemy = dynamic_cast<EnemyNode*>(performer);
    const Nodes targets = aim(text("target"));
    // The bindings are captured by initializers because C++17 doesn't let a lambda capture them by
    // name.
    give(targets, [&, &counts = counts, &vals = vals](Model& status) {
        status.SetValue("effect", isEnemy ? "break_count_enhance_enemy" : "break_count_enhance_unit");
        status.SetValue("status", text("status"));
        status.SetValue("val", real("val"));
        status.SetValue("break_check_type", text("check_type", "total"));
        status.SetValue("break_counts", counts);
        status.SetValue("break_vals", vals);
        status.SetValue("break_target_color", join(getSerialSkillParams("target_color")));
        status.SetValue("break_target_type", join(getSerialSkillParams("target_type")));
        status.SetValue("calc", text("calc", "mul"));
        status.SetValue("option", text("option"));
    });
    sendEnhanceEffectMessage(performer, targets);
}

}  // namespace Battle
