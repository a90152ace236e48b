#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <cmath>

namespace Battle {

DamageBarrierStatusNode* DamageBarrierStatusNode::of(const NodeBase* unit) {
    const auto active = activeStatuses<DamageBarrierStatusNode>(unit);
    if (!active.empty()) return active.front();
    const auto all = unit ? unit->GetChildren<DamageBarrierStatusNode>() : decltype(active)();
    return !all.empty() && all.front()->getIsAlwaysActivation() == 1 ? all.front() : nullptr;
}

int DamageBarrierStatusNode::getWallValue() const {
    return static_cast<int>(std::lround(real("val")));
}

void DamageBarrierStatusNode::damaged(long long points) {
    setWallValue(static_cast<int>(std::max(0LL, getWallValue() - points)));
}

// It rises when it is next reported, however often it has been.
void DamageBarrierStatusNode::setIsBarrierResurrectionEnabled(int on) {
    GetModel()->SetValue("barrierResurrectionEnabled", on);
    if (on == 1) reportedActive = false;
}

bool DamageBarrierStatusNode::checkConditionActive() {
    const bool mayReturn = getIsFloorStart() || getIsBattleStart() || getIsBarrierResurrectionEnabled();
    if (!mayReturn && (getWallValue() <= 0 || getIsAlwaysActivation() == 1)) return false;
    const bool isActive = StatusNodeBase::checkConditionActive();
    if (isActive && !reportedActive && GetManager()) {
        DamageInfo record;
        record.target = dynamic_cast<CharacterNode*>(GetParent());
        auto* message = new Message(MessageType::DamageBarrier);
        message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
        GetManager()->PostMessage(message);
    }
    return reportedActive = isActive;
}

}  // namespace Battle
