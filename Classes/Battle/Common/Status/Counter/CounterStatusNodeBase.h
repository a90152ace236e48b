#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

struct DamageInfo;

// Its character hits back.
class CounterStatusNodeBase : public StatusNodeBase {
public:
    explicit CounterStatusNodeBase(const char* type = "CounterStatusNodeBase") : StatusNodeBase(type) {}

    virtual void invokeCounter(CharacterNode* owner, CharacterNode* attacker) {}
    int getDamage(CharacterNode* performer) const;  // before the target's defence

    void checkOverrideStatus(NodeBase* target, bool override) override;  // one that a skill gave is enough
    std::string getIconName() const override { return "ico_Counter.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("COUNTER", showTurns, showCount);
    }

protected:
    using DamageList = std::vector<DamageInfo>;
    // One record for each target, and what follows from them: they aren't countered in turn.
    DamageList strike(CharacterNode* performer, const std::vector<CharacterNode*>& targets,
                      const std::string& animation) const;
    void dealToEnemies(DamageList& records) const;
    void dealToParty(DamageList& records) const;
    void show(const DamageList& records) const;
};

}  // namespace Battle
