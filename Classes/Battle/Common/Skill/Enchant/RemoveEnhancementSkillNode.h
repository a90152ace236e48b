#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

class StatusNodeBase;

// "remove_enhancement": takes off what skills have put on its targets: all that matches, or "count" draws.
class RemoveEnhancementSkillNode : public SkillFactorNode {
public:
    RemoveEnhancementSkillNode() : SkillFactorNode("RemoveEnhancementSkillNode") {}

    void invoke(CharacterNode* performer) override;
    // Of one node. The words choose by effect, by "buff" or "debuff", and by the effect's kind.
    virtual std::vector<StatusNodeBase*> findNodes(NodeBase* node, std::string targetEffect,
                                                   std::string targetType, std::string status);
    virtual bool removeStatusAtRandom(std::vector<StatusNodeBase*>& list);
    void deleteStatusNode(StatusNodeBase* status);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle
