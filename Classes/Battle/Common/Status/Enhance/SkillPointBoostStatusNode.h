#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An ability that gives its unit skill points whenever its conditions come true, as often as they were met.
class SkillPointBoostStatusNode : public StatusNodeBase {
public:
    SkillPointBoostStatusNode() : StatusNodeBase("SkillPointBoostStatusNode") {}

    int getSkillPoint() const { return number("count"); }
    bool actsByCount() const override { return true; }
    void onInvokeAbility(NodeBase* owner, int count) override;
    int getStatusType() const override { return Buff; }
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
