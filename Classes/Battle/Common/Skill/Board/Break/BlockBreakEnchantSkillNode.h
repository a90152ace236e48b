#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"

namespace Battle {

// "break_enchance_unit" and the like: raises or lowers a value of its targets, by "val" for each panel.
class BlockBreakEnchantSkillNode : public BlockBreakSkillNodeBase {
public:
    BlockBreakEnchantSkillNode() : BlockBreakSkillNodeBase("BlockBreakEnchantSkillNode") {}

    void onBlockBreak(CharacterNode* invoker, int count) override;
    virtual void makeEnhance(CharacterNode* performer, std::string status, int count, bool degrade);
    virtual float getEnhanceValue(int count, bool degrade);
    virtual void sendEffectMessage(int messageType, std::vector<NodeBase*> targets);
    virtual void sendEnhanceEffectMessage(NodeBase* performer, std::vector<NodeBase*> targets);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    std::string describeForUnit() const;
};

}  // namespace Battle
