/*
 * Finds the counters or attack skill barriers that skills have put on a target, and deletes them
 * ahead of the blow. One lookup, driven by the "status" parameter, serves both isKillerTarget and
 * beforeBlow, so what makes a target count as a killer target is exactly what gets broken.
 */
#include "Classes/Battle/Common/Skill/Attack/BreakStatusDamageSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

namespace {

// Copies the typed list into one of base pointers, so that counters and barriers can be handled
// alike. The pointers don't own the statuses.
template <class Status>
std::vector<StatusNodeBase*> fromSkills(const CharacterNode* target) {
    const auto found = target->getStatusListByType<Status>(StatusNodeBase::Skill);
    return {found.begin(), found.end()};
}

// Abilities' statuses hold.
std::vector<StatusNodeBase*> breakableStatuses(const CharacterNode* target, const std::string& kind) {
    if (kind == "counter") return fromSkills<CounterStatusNodeBase>(target);
    if (kind == "barrier_attack_skill") return fromSkills<AttackSkillBarrierBaseStatusNode>(target);
    // Any other word finds nothing: the target is then no killer target and loses no status.
    return {};
}

}  // namespace

// Holds only while the status is still on the target, so it has to be asked before beforeBlow
// deletes it.
bool BreakStatusDamageSkillNode::isKillerTarget(CharacterNode* target) {
    return !breakableStatuses(target, text("status")).empty();
}

void BreakStatusDamageSkillNode::beforeBlow(const DamageList& records) {
    for (const DamageInfo& record : records) {
        // The statuses are gathered into a separate vector first, so deleting one doesn't disturb
        // this loop.
        for (StatusNodeBase* status : breakableStatuses(record.target, text("status"))) {
            status->deleteNodeImmediately();
        }
    }
}

BreakStatusDamageSkillNode::Parameters BreakStatusDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter(
            "target", true,
            SkillParameterDefine::without(SkillParameterDefine::getEnemyTargetParam(), {"myself"}), true),
        SelectableParameter("status", true, {"barrier_attack_skill", "counter"}),
        SelectableParameter("color", false, SkillParameterDefine::getColorParam(false, false)),
        FloatParameter("val1", true, 0), FloatParameter("val2", true, 0),
        SelectableParameter("animation", true,
                            {"damage_counter_break03", "damage_counter_break04", "damage_counter_break05"}));
}

std::string BreakStatusDamageSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    // "val1" is the factor when a status is broken and "val2" when none is. Equal factors are
    // refused too: 2 and 2 throws, 3 and 2 passes. The exception is a std::string, which a handler
    // for std::exception won't catch.
    if (real("val1") <= real("val2")) {
        throw std::string("エラー: ステータス解除時のダメージ係数が、非解除時のダメージ係数より小さい");
    }
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "にダメージ(" +
           (text("status") == "counter" ? "カウンター" : "攻撃スキルバリア") + "解除)";
}

}  // namespace Battle
