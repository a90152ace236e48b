#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Battle {

// Adds fixed damage to its unit's skills, of one kind or of all.
class ExtraDamageStatusNode : public StatusNodeBase {
public:
    explicit ExtraDamageStatusNode(const char* type = "ExtraDamageStatusNode") : StatusNodeBase(type) {}

    long long getDamageValue() const { return std::max(1LL, std::llround(real("val"))); }
    std::string getType() const { return text("status"); }  // the kind of skill
    bool isSkillTarget() const { return isTargetAct("skill"); }
    bool isCrashSkillTarget() const { return isTargetAct("crash_skill"); }
    bool isAbilitySKillTarget() const { return isTargetAct("ability_skill"); }
    bool isExtraDamageTarget() const {
        return isSkillTarget() || isCrashSkillTarget() || isAbilitySKillTarget();
    }
    // Effect id and layout file; "" for none of its own
    std::pair<std::string, std::string> getAnimation() const {
        const std::string& id = text("animation");
        return {id, id == "brunova_damage" ? "asset/interface/effect/skl_brunova.ccbi" : ""};
    }

    void checkOverrideStatus(NodeBase* target, bool override) override {
        if (!override) return;
        for (auto* older : target->GetChildren<ExtraDamageStatusNode>()) {
            if (!older->isAbility() && older->getType() == getType()) older->deleteNodeImmediately();
        }
    }
    std::string getIconName() const override { return "ico_Exdamage.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("EXTRA_DAMAGE", showTurns, showCount);
    }

private:
    bool isTargetAct(const char* act) const {
        const std::string& acts = text("status");
        return acts == "all" || acts == act;
    }
};

}  // namespace Battle
