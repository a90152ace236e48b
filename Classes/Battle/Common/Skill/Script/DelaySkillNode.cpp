/*
 * Puts off the next action of the chosen enemies by adding "val" to their turn counter.
 */
#include "Classes/Battle/Common/Skill/Script/DelaySkillNode.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"

namespace Battle {

void DelaySkillNode::invoke(CharacterNode*) {
    for (EnemyNode* enemy : StatusUtility::selectTargetFromString(text("target"), currentEnemies())) {
        // The sum is cut to a whole number: 3 turns and 1.5 give 4.
        enemy->setTurn(static_cast<int>(static_cast<float>(enemy->getTurn()) + real("val")), true);
    }
}

}  // namespace Battle
