/*
 * Gathers the statuses of the registered owners, and those of the field aimed at them, and reduces
 * them to distinct pairs of icon name and type, which IconRow shows. updateStatus refills both
 * lists from scratch and reloads the row only if the pairs have changed. The questions about virus
 * and counter run the same update first, then search the statuses themselves.
 */
#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Counter/EnemyCounterStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

namespace Battle {

MultiSkillIconUpdater::MultiSkillIconUpdater(engine::Node* anchor)
    : IconRow(anchor, {"asset/interface/ui/duv_SkillItem02.ccbi", {34.736843f, 30}, 0.7894737f}) {}

void MultiSkillIconUpdater::updateStatus(bool reload) {
    statuses.clear();
    if (!hasPlace()) return;
    // Abilities and statuses without an icon name are left out here, so has() doesn't find them
    // either.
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
    std::vector<StatusModel> kinds;
    for (StatusNodeBase* status : statuses) {
        const StatusModel kind{status->getIconName(), status->getStatusType()};
        // The order of first appearance is kept, and it counts in the comparison below: the same
        // kinds in another order reload the row.
        if (std::find(kinds.begin(), kinds.end(), kind) == kinds.end()) kinds.push_back(kind);
    }
    // A change seen with reload false has to be remembered, because icons is overwritten at once:
    // the next call with reload true finds equal lists and must still reload.
    isRowOld = isRowOld || kinds != icons;
    icons = std::move(kinds);
    if (!reload || !isRowOld) return;  // the same icons: their turns go on
    isRowOld = false;
    this->reload();
}

template <class Status>
bool MultiSkillIconUpdater::has() {
    updateStatus(true);
    // Searches statuses, not icons, since the icons no longer tell the class.
    return std::any_of(statuses.begin(), statuses.end(),
                       [](StatusNodeBase* status) { return dynamic_cast<Status*>(status) != nullptr; });
}

bool MultiSkillIconUpdater::hasVirus() {
    return has<TurnDamageStatusNode>();
}

bool MultiSkillIconUpdater::hasCounter() {
    return has<EnemyCounterStatusNode>();
}

void MultiSkillIconUpdater::showIcon(UILayer* layer, long icon) const {
    const StatusModel& status = icons[static_cast<std::size_t>(icon)];
    if (auto* sprite = layer->GetUIComponent<engine::Sprite>("icon")) sprite->setSpriteFrame(status.iconName);
    if (auto* ground = layer->GetUIComponent<engine::Sprite>("buf")) {
        ground->setSpriteFrame(status.statusType ? "bgi_Skillicon_Red_Infinite.png"
                                                 : "bgi_Skillicon_Blue_Infinite.png");
    }
}

}  // namespace Battle
