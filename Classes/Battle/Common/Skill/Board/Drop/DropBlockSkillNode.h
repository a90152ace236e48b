#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// "drop_block": for some turns, new panels of a colour may come down as panels of another kind.
class DropBlockSkillNode : public EnchantSkillNodeBase {
public:
    DropBlockSkillNode() : EnchantSkillNodeBase("DropBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    float adjustVal(BlockType type) const;  // what the panels' value is for a kind
    static std::string convertSerialParamAsString(const std::vector<std::string>& list);

private:
    std::vector<std::string> readValues() const;
    void checkText() const;
};

}  // namespace Battle
