#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Adds fixed damage to its character's skills.
class ExtraDamageStatusNode : public StatusNodeBase {
public:
    explicit ExtraDamageStatusNode(const char* type = "ExtraDamageStatusNode") : StatusNodeBase(type) {}

    long long getDamageValue() const { return static_cast<long long>(real("val")); }
    bool isSkillTarget() const { return isTargetAct("skill"); }
    bool isCrashSkillTarget() const { return isTargetAct("crash_skill"); }
    bool isAbilitySKillTarget() const { return isTargetAct("ability"); }

private:
    bool isTargetAct(const char* act) const {
        const std::string& acts = text("status");
        return acts == "all" || acts == act;
    }
};

}  // namespace Battle
