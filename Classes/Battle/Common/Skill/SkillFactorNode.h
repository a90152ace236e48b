#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class CharacterNode;

// An effect of a skill. This one does nothing.
class SkillFactorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "SkillFactorNode";
    explicit SkillFactorNode(const char* type = kTypeName) : NodeBase(type) {}

    virtual void invoke(CharacterNode* performer) {}
    virtual bool canInvokeSkill(CharacterNode* performer) { return true; }
    virtual std::string getAnimationId(std::string usual);
    virtual bool isIgnoreAbilityLock() { return false; }
};

}  // namespace Battle
