/*
 * Holds a damage rate for one kind of attack, or for all, and shows it as a gain or a loss. The
 * rate decides between buff and debuff, which in turn picks the text. When a new one is put on
 * with override set, it takes the place of older ones for the same kind.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Its character deals more damage, or less, with one kind of attack or with all.
class DamageUpStatusNode : public StatusNodeBase {
public:
    explicit DamageUpStatusNode(const char* type = "DamageUpStatusNode") : StatusNodeBase(type) {}

    float getDamageRate() const { return real("val"); }
    std::string getType() const { return text("status"); }  // the kind of attack
    std::string getOption() const { return text("option"); }
    bool isAttackTarget() const { return isTargetAct("attack"); }
    bool isFeverAttackTarget() const { return isTargetAct("fever_attack"); }
    bool isSkillTarget() const { return isTargetAct("skill"); }
    bool isCrashSkillTarget() const { return isTargetAct("crash_skill"); }
    bool isCounterTarget() const { return isTargetAct("counter"); }
    bool isGravityTarget() const { return getType() == "gravity"; }  // "all" doesn't cover it
    bool isKiller() const { return getOption() == "killer"; }

    // A rate of exactly 1 changes nothing but still counts as a buff.
    int getStatusType() const override { return getDamageRate() < 1 ? Debuff : Buff; }
    void checkOverrideStatus(NodeBase* target, bool override) override {
        if (!override) return;
        // Only the status word is compared: a new 0.5 for "attack" removes an older 1.5 for
        // "attack", but leaves one for "all". The option isn't looked at, and abilities stay. This
        // node must not be a child of the target yet, or the loop would find it as well.
        for (auto* older : target->GetChildren<DamageUpStatusNode>()) {
            if (!older->isAbility() && older->getType() == getType()) older->deleteNode();
        }
    }
    std::string getIconName() const override { return "ico_DamageUP.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() == Debuff ? "DAMAGE_DOWN" : "DAMAGE_UP", showTurns,
                                     showCount);
    }

private:
    bool isTargetAct(const char* act) const {
        const std::string& acts = text("status");
        return acts == "all" || acts == act;
    }
};

}  // namespace Battle
