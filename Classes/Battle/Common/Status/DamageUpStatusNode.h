/*
 * Keeps one damage rate and one word for the kind of attack it applies to, both read from the
 * node's model at each call.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Its character deals more damage, or less.
class DamageUpStatusNode : public StatusNodeBase {
public:
    explicit DamageUpStatusNode(const char* type = "DamageUpStatusNode") : StatusNodeBase(type) {}

    float getDamageRate() const { return real("val"); }
    bool isAttackTarget() const { return isTargetAct("attack"); }
    bool isFeverAttackTarget() const { return isTargetAct("fever_attack"); }
    bool isSkillTarget() const { return isTargetAct("skill"); }
    bool isCrashSkillTarget() const { return isTargetAct("crash_skill"); }
    bool isCounterTarget() const { return isTargetAct("counter"); }
    bool isGravityTarget() const { return text("status") == "gravity"; }  // "all" doesn't cover it
    bool isKiller() const { return text("option") == "killer"; }

private:
    // Compares whole words, so "skill" doesn't cover "crash_skill". "all" covers the five kinds
    // asked through here.
    bool isTargetAct(const char* act) const {
        const std::string& acts = text("status");
        return acts == "all" || acts == act;
    }
};

}  // namespace Battle
