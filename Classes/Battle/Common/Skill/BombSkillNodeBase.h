#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// The skill that a unit's crash panel lets off, and that the fever ends with.
class BombSkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "BombSkillNodeBase";
    BombSkillNodeBase() : SkillNodeBase(kTypeName) {}

    virtual void invokeCrash(CharacterNode* performer, int count) {}
    virtual void invokeFever(CharacterNode* performer, int panels, int players, int units) {}
    int getLevelupValue() const override { return 0; }
};

}  // namespace Battle
