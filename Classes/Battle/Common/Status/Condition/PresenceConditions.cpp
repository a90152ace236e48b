/*
 * Decides whether a matching fighter or field status is there. The party, the enemies and the
 * field supply the candidates, and one that meets all the stated demands is enough. The answer is
 * kept in active and worked out from scratch at the events that may change it, so it also falls
 * back to false when the match has gone.
 */
#include "Classes/Battle/Common/Status/Condition/PresenceConditions.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Unit/AbilityUtility.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

using Drelm::Framework::Battle::parameterAs;

namespace Battle {

void WithCharacterConditionNode::updateIsActive() {
    const auto characters = getTargetList();
    active = std::any_of(characters.begin(), characters.end(),
                         [this](const CharacterNode* character) { return isTarget(character); });
}

// Demands left open (colour 0, an empty tribe or type, an id not above 0) are skipped; the rest
// must all fit the same fighter.
bool WithCharacterConditionNode::isTarget(const CharacterNode* character) const {
    const int color = AbilityUtility::getUnitColor(text("color"));
    if (color != 0 && color != static_cast<int>(character->getAttribute())) return false;
    const std::string tribe = AbilityUtility::getTribe(text("tribe"));
    if (!tribe.empty() && tribe != character->getTribeMainId() && tribe != character->getTribeSubId())
        return false;
    const std::string type = AbilityUtility::getType(text("type"));
    if (!type.empty() && type != character->getType()) return false;
    if (number("id", 0) > 0 && number("id") != character->getUnitId()) return false;
    if (number("base_id", 0) > 0 && number("base_id") != character->getBaseUnitId()) return false;

    // An index beyond the line-up means its last place: 5 among 3 enemies becomes 3. Less than 1
    // accepts any place.
    const int index = std::min(number("index"), getPartySize());
    if (index < 1) return true;
    auto* unit = dynamic_cast<const UnitNode*>(character);
    return index == (unit ? unit->viewIndex : character->getIndex());
}

std::vector<CharacterNode*> WithUnitConditionNode::getTargetList() const {
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return {};
    const auto units = party->getUnitList();
    return {units.begin(), units.end()};
}

bool WithUnitConditionNode::checkCondition() {
    // The first query may come before any event has filled active, so it looks for itself; from
    // then on the events keep it current.
    if (!examined) updateIsActive();
    examined = true;
    return active;
}

std::vector<CharacterNode*> WithEnemyConditionNode::getTargetList() const {
    std::vector<CharacterNode*> alive;
    for (EnemyNode* enemy : currentEnemies()) {
        if (enemy->isAlive()) alive.push_back(enemy);
    }
    return alive;
}

int WithEnemyConditionNode::getPartySize() const {
    return static_cast<int>(currentEnemies().size());
}

void WithFieldStatusConditionNode::onUpdateStatus() {
    const std::string name = text("name");
    const auto statuses =
        battleField() ? battleField()->GetChildren<StatusNodeBase>() : std::vector<StatusNodeBase*>();
    active = std::any_of(statuses.begin(), statuses.end(), [&name](const StatusNodeBase* status) {
        auto* own =
            status->GetModel() ? parameterAs<std::string>(status->GetModel()->GetParam("name")) : nullptr;
        // Without a name any status will do, yet an empty field still gives false, as any_of finds
        // nothing.
        return name.empty() || (own && own->GetValue() == name);
    });
    // The check accepts either active or the saved value, so the 0 has to be written too when the
    // status is gone.
    save("is_active", active ? 1 : 0);
}

}  // namespace Battle
