#pragma once

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// One of the party.
class UnitNode : public CharacterNode {
public:
    static constexpr const char* kTypeName = "UnitNode";
    UnitNode() : CharacterNode(kTypeName) {}

    int getCurrentTapCount() const { return GetModel()->GetValue<int>("current_tap_count"); }
    void setTapCount(int count) { GetModel()->SetValue("current_tap_count", count); }
    void resetTapHackCount() { tapHackCount = 0; }

    // Ids of the animations of its skills, see EffectResourceManager
    std::vector<std::string> getNormalSkillAnimationIds() const { return {}; }
    std::vector<std::string> getCrashSkillAnimationIds() const { return {}; }

    int viewIndex = 0;     // where its panel stands on the screen
    int tapHackCount = 0;  // taps that hacking panels take at its next turn
};

}  // namespace Battle
