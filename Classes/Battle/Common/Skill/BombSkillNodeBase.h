#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// The skill that a unit's crash panel lets off, and that the fever ends with. Its statuses come first.
class BombSkillNodeBase : public SkillNodeBase, public ICrashSkillNode, public IFeverSkillNode {
public:
    static constexpr const char* kTypeName = "BombSkillNodeBase";
    BombSkillNodeBase() : SkillNodeBase(kTypeName) {}

    void invokeCrash(CharacterNode* performer, int panels) override;
    void invokeFever(CharacterNode* performer, int panels, int players, int units) override;
    int getLevelupValue() const override { return 0; }
    std::vector<NodeBase*> sortSkillOrder(std::vector<NodeBase*> nodes) const override;
};

}  // namespace Battle
