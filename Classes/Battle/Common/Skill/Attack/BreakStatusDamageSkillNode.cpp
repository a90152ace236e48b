#include "Classes/Battle/Common/Skill/Attack/BreakStatusDamageSkillNode.h"

#include "Classes/Battle/Common/Status/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/CounterStatusNodeBase.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

namespace {

template <class Status>
std::vector<StatusNodeBase*> fromSkills(const CharacterNode* target) {
    const auto found = target->getStatusListByType<Status>(StatusNodeBase::Skill);
    return {found.begin(), found.end()};
}

// Abilities' statuses hold.
std::vector<StatusNodeBase*> breakableStatuses(const CharacterNode* target, const std::string& kind) {
    if (kind == "counter") return fromSkills<CounterStatusNodeBase>(target);
    if (kind == "barrier_attack_skill") return fromSkills<AttackSkillBarrierBaseStatusNode>(target);
    return {};
}

}  // namespace

bool BreakStatusDamageSkillNode::isKillerTarget(CharacterNode* target) {
    return !breakableStatuses(target, text("status")).empty();
}

void BreakStatusDamageSkillNode::beforeBlow(const DamageList& records) {
    for (const DamageInfo& record : records) {
        for (StatusNodeBase* status : breakableStatuses(record.target, text("status"))) {
            status->deleteNodeImmediately();
        }
    }
}

}  // namespace Battle
