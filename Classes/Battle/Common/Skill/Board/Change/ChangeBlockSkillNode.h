#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <utility>

namespace Battle {

// Changes panels into others. Seven words choose how: into another kind or colour, into the performer's crash
// panels ("special_block"), into paint or magnets, or only in some places of the board
// ("change_range_block"). The board does it when it gets to it; this tells it what is wanted.
//
// An ability's change waits in a status until the party rotates.
class ChangeBlockSkillNode : public SkillFactorNode, public IAbilitySkillNode {
public:
    using Kinds = std::vector<std::pair<BlockType, BlockAttribute>>;

    ChangeBlockSkillNode() : SkillFactorNode("ChangeBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    void invokeAbility(CharacterNode* performer) override;
    std::string getNoEffectMessage() const override;  // shown to those who are protected

    // Kinds of panels by their words. A colour's word means plain panels; no kind means any.
    static BlockType selectChangeType(const std::string& name);
    static Kinds getDefaultIgnoreBlocks();
    static Kinds getIgnoreBlocks(const std::vector<std::string>& names);
    std::string getAttributeAnimationId(const std::string& usual, BlockAttribute color);

    // ChangeBlockDescription.cpp
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    std::string getTargetPanel() const;
    std::string getIgnorePanels(const std::string& suffix) const;
    std::string getChangedPanel() const;

private:
    struct Change;
    Change readChange(CharacterNode* performer) const;
    void readKind(Change& change, BlockAttribute own) const;
    int readFlags(std::initializer_list<const char*> keys) const;  // one bit each, the first is 1
    void addRange(Message& message) const;
    bool is(const char* effect) const { return getEffectName() == effect; }

    void checkDamageText() const;
    std::string describeForced() const;
    std::string describeRange() const;
    std::string describePaint() const;
    std::string describeMagnet() const;
};

}  // namespace Battle
