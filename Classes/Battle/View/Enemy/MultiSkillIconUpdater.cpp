#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/EnemyCounterStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

#include <algorithm>

namespace Battle {

void MultiSkillIconUpdater::updateStatus(bool) {
    statuses.clear();
    if (!anchor) return;
    auto add = [this](StatusNodeBase* status) {
        if (!status->isAbility() && !status->getIconName().empty()) statuses.push_back(status);
    };
    BattleNode* battle = BattleNode::getInstance();
    FieldNode* field = battle ? battle->getFieldNode() : nullptr;
    for (NodeBase* owner : owners) {
        for (StatusNodeBase* status : owner->GetChildren<StatusNodeBase>()) add(status);
        auto* character = dynamic_cast<CharacterNode*>(owner);
        if (!character || !field) continue;
        for (StatusNodeBase* status : field->GetChildren<StatusNodeBase>()) {
            auto* onField = dynamic_cast<FieldStatusNodeBase*>(status);
            if (onField && onField->isTarget(character)) add(status);
        }
    }
}

template <class Status>
bool MultiSkillIconUpdater::has() {
    updateStatus(true);
    return std::any_of(statuses.begin(), statuses.end(),
                       [](StatusNodeBase* status) { return dynamic_cast<Status*>(status) != nullptr; });
}

bool MultiSkillIconUpdater::hasVirus() {
    return has<TurnDamageStatusNode>();
}

bool MultiSkillIconUpdater::hasCounter() {
    return has<EnemyCounterStatusNode>();
}

}  // namespace Battle
