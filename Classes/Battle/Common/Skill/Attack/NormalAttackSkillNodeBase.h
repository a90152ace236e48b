#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// An effect that hits as the plain attacks do: whom it hits is chosen anew for each hit, whatever "target"
// says. All hits are worked out before the first one lands.
class NormalAttackSkillNodeBase : public AttackSkillBaseNode {
public:
    using AttackSkillBaseNode::AttackSkillBaseNode;

    static constexpr int kMostHits = 100;  // each is a record and a picture

    Targets onSearchAttackTarget(CharacterNode*) override { return {}; }

protected:
    enum class Reach { One, All };  // of the other side
    // An enemy's hits can be without its colour.
    void strikeOtherSide(CharacterNode* performer, const AttackFunction& attack, Reach reach, int hits,
                         bool isColorless);
    bool isColorless() const { return text("color") == "none"; }
};

}  // namespace Battle
