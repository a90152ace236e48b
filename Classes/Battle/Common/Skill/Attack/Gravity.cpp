/*
 * Chooses the targets of attacks that take a share of the remaining hit points, and later raises
 * and deals the damage records made for them. A caller runs findTargets first, has the damage
 * controller turn the result into records, and hands these to apply. Both functions tell an enemy
 * from other performers by a dynamic_cast, so a null performer is treated as not being an enemy.
 */
#include "Classes/Battle/Common/Skill/Attack/Gravity.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Counter/NewCounterStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle::Gravity {
namespace {

// Units that strike back. None unless one of them answers to hits on a single unit.
std::vector<CharacterNode*> counteringUnits() {
    // Gathers every unit with an active counter, but one counter whose "target" isn't "unit_all"
    // decides whether the list is used. With A on "unit_all" and B on another word, both are
    // returned; with A alone, none.
    std::vector<CharacterNode*> units;
    bool answersToOne = false;
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        const auto counters = activeStatuses<NewCounterStatusNode>(unit);
        if (!counters.empty()) units.push_back(unit);
        for (auto* counter : counters) {
            answersToOne |= counter->GetModel()->GetValue<std::string>("target") != "unit_all";
        }
    }
    return answersToOne ? units : std::vector<CharacterNode*>();
}

// Factors multiply: statuses of 1.5 and 2 make 3, and a record of 100 becomes 300. One killer
// status among them marks all the records.
void raiseByStatuses(CharacterNode* performer, std::vector<DamageInfo>& records) {
    float factor = 1;
    bool isKiller = false;
    auto apply = [&](const DamageUpStatusNode& status) {
        // A status that isn't meant for gravity adds neither its rate nor its killer mark.
        if (!status.isGravityTarget()) return;
        factor *= status.getDamageRate();
        isKiller |= status.isKiller();
    };
    for (auto* status : activeStatuses<DamageUpStatusNode>(performer)) apply(*status);
    for (auto* status : activeStatuses<FieldDamageUpStatusNode>(battleField())) {
        // These statuses lie on the field, not on the performer, so each has to be asked whether
        // it covers this performer.
        if (status->isTarget(performer)) apply(*status);
    }
    // A killer status with a rate of 1 must still get through, to mark the records.
    if (factor == 1 && !isKiller) return;
    for (DamageInfo& record : records) {
        record.value = Arithmetic::truncate<int>(static_cast<float>(record.value) * factor);
        record.isKiller |= isKiller;
    }
}

}  // namespace

std::vector<CharacterNode*> findTargets(CharacterNode* performer, const std::string& target) {
    const bool isEnemy = dynamic_cast<EnemyNode*>(performer);
    std::vector<CharacterNode*> found;
    // An enemy's "target" is disregarded in favour of "unit_one". Nodes that aren't characters are
    // dropped.
    for (NodeBase* node :
         TargetingStrategy::findSkillTargets(performer, isEnemy ? "unit_one" : target, true, false, false)) {
        if (auto* character = dynamic_cast<CharacterNode*>(node)) found.push_back(character);
    }
    const auto countering = isEnemy ? counteringUnits() : std::vector<CharacterNode*>();
    return countering.empty() ? found : countering;
}

void apply(DamageController& damage, CharacterNode* performer, std::vector<DamageInfo>& records) {
    raiseByStatuses(performer, records);
    if (!dynamic_cast<EnemyNode*>(performer)) return damage.AddSkillDamageToEnemy(records, true, true, false);
    // Starts at 1 to keep the first record: 300, 300, 300 becomes 300, 0, 0. The others stay in
    // the list with no damage, and an empty list is left as it is.
    for (std::size_t i = 1; i < records.size(); ++i) records[i].value = 0;
    damage.AddSkillDamageToParty(records, true, false, false, "normal", true);
}

}  // namespace Battle::Gravity
