/*
 * Works out the healing as a base times "rate", where "option" chooses the base. If no case
 * applies or the giver isn't found, getValue() remains the base.
 */
#include "Classes/Battle/Common/Status/OverTime/RegenerateStatusNode.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

float RegenerateStatusNode::getHealValue(CharacterNode* character) {
    constexpr int kByUnit = 1;
    float base = getValue();
    if (text("option") == "hp_ratio") {
        base = static_cast<float>(character->getMaxHp());
    } else if (text("option") == "heal_ratio" && number("invoker_type") == kByUnit) {
        const PartyNode* party = PartyNode::ofBattle();
        if (UnitNode* giver = party->getUnitAtIndex(number("invoker_index"))) {
            // A giver with 900 healing in a party of 3 gives a base of 300; "rate" 0.5 makes it
            // 150.
            base = static_cast<float>(giver->getHeal()) / static_cast<float>(party->getUnitList().size());
        }
    }
    return base * real("rate");
}

}  // namespace Battle
