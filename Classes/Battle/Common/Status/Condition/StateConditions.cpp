/*
 * Answers conditions from the battle's state: hit points, place, quest, or a skill used this turn.
 * The first three are read anew at each query, with nothing kept; the skill condition instead
 * remembers an event, both in active and in the saved "is_active", until it is reset.
 */
#include "Classes/Battle/Common/Status/Condition/StateConditions.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <sstream>

namespace Battle {

// A bound below 0 is none.
bool HpConditionNode::checkHpRate(long long hp, long long maxHp, int lower, int upper) const {
    // Both ends are inclusive: with lower 50, upper -1 and a maximum of 1000, 500 points hold and
    // 499 don't. A bound below -1 switches the whole check off.
    if (lower < -1 || upper < -1) return true;
    const auto points = static_cast<double>(hp), all = static_cast<double>(maxHp);
    return (lower == -1 || points >= all * (lower * 0.01)) && (upper == -1 || points <= all * (upper * 0.01));
}

bool HpConditionNode::checkCondition() {
    const CharacterNode* owner = getParentCharacterNode();
    if (dynamic_cast<const UnitNode*>(owner)) {
        // Working the maximum out asks the statuses, which ask their conditions.
        const PartyNode* party = PartyNode::ofBattle();
        return !party || checkHpRate(party->getCurrentHp(), party->getMaxHpWithoutRecalculation(), getLower(),
                                     getUpper());
    }
    const auto* enemy = dynamic_cast<const EnemyNode*>(owner);
    const EnemyStateDataNode* form = enemy ? enemy->getCurrentStateData() : nullptr;
    // An owner that is neither unit nor enemy passes, as does an enemy without a form.
    return !form || checkHpRate(form->getHp(), form->getMaxHp(), getLower(), getUpper());
}

bool IndexConditionNode::checkCondition() {
    const CharacterNode* owner = getParentCharacterNode();
    const int index = getTargetIndex();
    if (auto* unit = dynamic_cast<const UnitNode*>(owner))
        return unit->viewIndex == (index == -1 ? 1 : index);
    // An enemy with "index" 3 needs getIndex() to be 2; other owners pass.
    return !dynamic_cast<const EnemyNode*>(owner) || owner->getIndex() == index - 1;
}

bool QuestIdConditionNode::checkCondition() {
    const BattleNode* battle = BattleNode::getInstance();
    const AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    if (!area) return false;
    return (getQuestId() == -1 || getQuestId() == area->getAreaId()) &&
           (getStageId() == -1 || getStageId() == area->getStageId());
}

// --- "skill_start"

std::set<int> SkillConditionNode::getConditionUnitList() const {
    std::set<int> places;
    std::istringstream words(text("invoker"));
    // "1_3" gives 1 and 3. Other words are ignored, so a text without a valid place lets no skill
    // count.
    for (std::string word; std::getline(words, word, '_');) {
        if (word == "all") places.insert({1, 2, 3, 4});
        if (word.size() == 1 && word[0] >= '1' && word[0] <= '4') places.insert(word[0] - '0');
    }
    return places;
}

void SkillConditionNode::onSkillInvoke(CharacterNode* invoker) {
    // Without this early return, a skill from an unlisted place would write 0 over a saved 1 while
    // active is still false.
    if (checkCondition() || !dynamic_cast<UnitNode*>(getParentCharacterNode())) return;
    auto* unit = dynamic_cast<UnitNode*>(invoker);
    if (unit && getConditionUnitList().count(unit->viewIndex)) active = true;
    save("is_active", active ? 1 : 0);
}

void SkillConditionNode::conditionReset() {
    // Both must be cleared, as either alone keeps the check true.
    active = false;
    save("is_active", 0);
}

}  // namespace Battle
